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
class TimeLeft : public Component {
public:
    Ref<Countdown> timer;
    PARTS(timer)

    void SetEnd(Time end);
};

// One quest in a row: the template QuestRow. It turns amber when its gauge is full.
class QuestWidget : public Component {
public:
    Ref<Image> icon;
    Ref<Label> headline, description, tokens;
    Ref<LimitedCollector> progressBar;
    Ref<TimeLeft> timeGroup;
    Ref<SceneObject> newObj, tokenGroup;
    std::vector<Ref<SceneObject>> readyFaces;
    Ref<RewardTile> reward;
    Ref<Button> rewardBtn, collectRewardBtn, skipQuestBtn;
    PARTS(icon, headline, description, tokens, progressBar, timeGroup, newObj, tokenGroup, readyFaces, reward,
          rewardBtn, collectRewardBtn, skipQuestBtn)

    Signal<> onCollectReward, onShowReward, onSkipQuest;
    Signal<Vec2, const std::string&> onShowInfo;  // a link was tapped: position on the screen, and id

    const QuestRowData& Quest() const { return quest_; }
    void SetData(const QuestRowData& quest);  // an increase of the same quest's progress is counted up
    Vec2 GetRewardScreenPosition() const;
    // The reward flies to its place and the row fades out; then `collected` is called. A row with tokens has no
    // animation.
    void CollectReward(std::function<void()> collected);

    void Created();
    void Disabled();

private:
    enum class State { Active, New, Complete, Collecting };

    void UpdateState();
    void Enter(State state, std::string_view motion);
    Routine Arrive();
    Routine Leave();
    Until MotionEnds() const;
    void TellCollected();

    QuestRowData quest_;
    State state_ = State::Active;
    RoutineHandle motion_;
    std::function<void()> onCollected_;
    Subscriptions clicks_;
};

// The row that opens the star road.
class StarQuestWidget : public QuestWidget {
public:
    Ref<Button> btnStarRoad;
    PARTS_FROM(QuestWidget, btnStarRoad)

    Signal<>& OnStarRoad() const { return btnStarRoad->onClick; }
};

}  // namespace Korrund
