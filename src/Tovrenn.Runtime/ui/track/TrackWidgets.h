#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/track/PassRewardStepData.h"

// What a RewardTrack is made of; their templates are in track.xml.

namespace Korrund {

// The picture of a reward, without its amount: the template RewardPreview.
class RewardPreview : public Corvane::Component {
public:
    Corvane::Ref<RewardTile> tile;
    Corvane::Ref<Corvane::Image> cardFrame;
    PARTS(tile, cardFrame)

    void SetReward(const TrackReward& reward);
    void SetDimmed(bool isDimmed);  // it is locked, or was collected
};

// Beside a Button: one lane's gift at one step, the template TrackGift. Hidden when there is none.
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

// One row: the free gift, the number of the step, the paid gift.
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

// Beside a Button: leads to a step that is out of sight, and shows its number with what is special about it.
class TrackShortcut : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> tierNumber;
    Corvane::Ref<Corvane::StateSelector> look;  // "tier" or "reward"
    Corvane::Ref<RewardPreview> preview;
    PARTS(tierNumber, look, preview)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    int Step() const { return step_; }
    void LeadTo(int step, const TrackReward* reward);  // below 0 it is hidden

private:
    int step_ = -1;
};

}  // namespace Korrund
