#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

// A chip with the time that is left, the template TimeLeft. It is gone while there is no time.
class TimeLeft : public Corvane::Component {
public:
    Corvane::Ref<Countdown> timer;
    PARTS(timer)

    void SetEnd(Corvane::Time end);
};

// One quest as a row, the template QuestRow. It turns amber when its bar has filled.
class QuestWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Image> icon;
    Corvane::Ref<Corvane::Label> headline, description, tokens;
    Corvane::Ref<Corvane::LimitedCollector> progressBar;
    Corvane::Ref<TimeLeft> timeGroup;
    Corvane::Ref<Corvane::SceneObject> newObj, tokenGroup;
    std::vector<Corvane::Ref<Corvane::SceneObject>> readyFaces;
    Corvane::Ref<RewardTile> reward;
    Corvane::Ref<Corvane::Button> rewardBtn, collectRewardBtn, skipQuestBtn;
    PARTS(icon, headline, description, tokens, progressBar, timeGroup, newObj, tokenGroup, readyFaces, reward, rewardBtn,
          collectRewardBtn, skipQuestBtn)

    Corvane::Signal<> onCollectReward, onShowReward, onSkipQuest;
    Corvane::Signal<Corvane::Vec2, const std::string&> onShowInfo;  // a link: where on the screen, and its id

    const QuestRowData& Quest() const { return quest_; }
    void SetData(const QuestRowData& quest);  // more progress of the same quest is counted up
    Corvane::Vec2 GetRewardScreenPosition() const;
    // Its reward goes to its place, and the row fades. A row of tokens just answers.
    void CollectReward(std::function<void()> collected);

    void Created();
    void Disabled();

private:
    enum class State { Active, New, Complete, Collecting };

    void UpdateState();
    void Enter(State state, std::string_view motion);
    Corvane::Routine Arrive();
    Corvane::Routine Leave();
    Corvane::Until MotionEnds() const;
    void TellCollected();

    QuestRowData quest_;
    State state_ = State::Active;
    Corvane::RoutineHandle motion_;
    std::function<void()> onCollected_;
    Corvane::Subscriptions clicks_;
};

// A row that leads to the star road.
class StarQuestWidget : public QuestWidget {
public:
    Corvane::Ref<Corvane::Button> btnStarRoad;
    PARTS_FROM(QuestWidget, btnStarRoad)

    Corvane::Signal<>& OnStarRoad() const { return btnStarRoad->onClick; }
};

}  // namespace Korrund
