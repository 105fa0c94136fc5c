#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/track/PassRewardStepData.h"

// The widgets of a RewardTrack; their templates are in track.xml.

namespace Korrund {

// The picture of a reward, without its amount: the template RewardPreview.
class RewardPreview : public Component {
public:
    Ref<RewardTile> tile;
    Ref<Image> cardFrame;
    PARTS(tile, cardFrame)

    void SetReward(const TrackReward& reward);
    void SetDimmed(bool isDimmed);  // for a reward that is locked or was collected
};

// Stands beside a Button: the reward of one lane at one step, the template TrackGift. Hidden when there is no reward.
class BattlepassReward : public Component {
public:
    enum class EState { normal, locked, locked_cosmetic, cosmetic, collectable, collected };

    Ref<StateSelector> face;  // has a child for each state
    Ref<SceneObject> content;
    Ref<RewardPreview> preview;
    Ref<Label> quantity;
    PARTS(face, content, preview, quantity)

    Signal<> onClick;

    void SetReward(const TrackReward& reward);
    void SetState(EState state);
    EState State() const { return state_; }

    void Created();

private:
    EState state_ = EState::normal;
    Subscription click_;
};

// One step of the track: the free reward, the step's number, the paid reward.
class BattlepassRewardStep : public Component {
public:
    Ref<StateSelector> stepState;
    Ref<Label> stepNumber;
    Ref<BattlepassReward> freeReward, paidReward;
    PARTS(stepState, stepNumber, freeReward, paidReward)

    void SetData(int index, const PassRewardStepData& data);
    void UpdateStates(const PassRewardStepData& data);
    BattlepassReward& Gift(bool paid) const { return paid ? *paidReward : *freeReward; }
};

// Stands beside a Button that scrolls to a step outside the view. It shows the step's number, or the special reward
// there.
class TrackShortcut : public Component {
public:
    Ref<Label> tierNumber;
    Ref<StateSelector> look;  // "tier" or "reward"
    Ref<RewardPreview> preview;
    PARTS(tierNumber, look, preview)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    int Step() const { return step_; }
    void LeadTo(int step, const TrackReward* reward);  // `step` < 0 hides it

private:
    int step_ = -1;
};

}  // namespace Korrund
