#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/track/PassRewardStepData.h"

// The widgets of a RewardTrack; their templates are in track.xml.

namespace Korrund {

// The picture of a reward, without its amount: the template RewardPreview.
class RewardPreview : public Corvane::Component {
public:
    Corvane::Ref<RewardTile> tile;
    Corvane::Ref<Corvane::Image> cardFrame;
    PARTS(tile, cardFrame)

    void SetReward(const TrackReward& reward);
    void SetDimmed(bool isDimmed);  // for a reward that is locked or was collected
};

// Stands beside a Button: the reward of one lane at one step, the template TrackGift. Hidden when there is no reward.
class BattlepassReward : public Corvane::Component {
public:
    enum class EState { normal, locked, locked_cosmetic, cosmetic, collectable, collected };

    Corvane::Ref<Corvane::StateSelector> face;  // has a child for each state
    Corvane::Ref<Corvane::SceneObject> content;
    Corvane::Ref<RewardPreview> preview;
    Corvane::Ref<Corvane::Label> quantity;
    PARTS(face, content, preview, quantity)

    Corvane::Signal<> onClick;

    void SetReward(const TrackReward& reward);
    void SetState(EState state);
    EState State() const { return state_; }

    void Created();

private:
    EState state_ = EState::normal;
    Corvane::Subscription click_;
};

// One step of the track: the free reward, the step's number, the paid reward.
class BattlepassRewardStep : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> stepState;
    Corvane::Ref<Corvane::Label> stepNumber;
    Corvane::Ref<BattlepassReward> freeReward, paidReward;
    PARTS(stepState, stepNumber, freeReward, paidReward)

    void SetData(int index, const PassRewardStepData& data);
    void UpdateStates(const PassRewardStepData& data);
    BattlepassReward& Gift(bool paid) const { return paid ? *paidReward : *freeReward; }
};

// Stands beside a Button that scrolls to a step outside the view. It shows the step's number, or the special reward
// there.
class TrackShortcut : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> tierNumber;
    Corvane::Ref<Corvane::StateSelector> look;  // "tier" or "reward"
    Corvane::Ref<RewardPreview> preview;
    PARTS(tierNumber, look, preview)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    int Step() const { return step_; }
    void LeadTo(int step, const TrackReward* reward);  // `step` < 0 hides it

private:
    int step_ = -1;
};

}  // namespace Korrund
