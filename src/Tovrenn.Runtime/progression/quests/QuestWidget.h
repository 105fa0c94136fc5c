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

// Shows the remaining time: the template TimeLeft. Hidden when no time is set.
class TimeLeft : public Corvane::Component {
public:
    Corvane::Ref<Countdown> timer;
    PARTS(timer)

    void SetEnd(Corvane::Time end);
};

// One quest in a row: the template QuestRow. It turns amber when its gauge is full.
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
    PARTS(icon, headline, description, tokens, progressBar, timeGroup, newObj, tokenGroup, readyFaces, reward,
          rewardBtn, collectRewardBtn, skipQuestBtn)

    Corvane::Signal<> onCollectReward, onShowReward, onSkipQuest;
    Corvane::Signal<Corvane::Vec2, const std::string&> onShowInfo;  // a link was tapped: position on the screen, and id

    const QuestRowData& Quest() const { return quest_; }
    void SetData(const QuestRowData& quest);  // an increase of the same quest's progress is counted up
    Corvane::Vec2 GetRewardScreenPosition() const;
    // The reward flies to its place and the row fades out; then `collected` is called. A row with tokens has no
    // animation.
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

// The row that opens the star road.
class StarQuestWidget : public QuestWidget {
public:
    Corvane::Ref<Corvane::Button> btnStarRoad;
    PARTS_FROM(QuestWidget, btnStarRoad)

    Corvane::Signal<>& OnStarRoad() const { return btnStarRoad->onClick; }
};

}  // namespace Korrund
