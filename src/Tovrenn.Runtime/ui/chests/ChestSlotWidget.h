#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

ENUM(ChestSlotState, Empty, Locked, Opening, Open, Stars)

// Shows the chest in a slot and counts down its timer; it stands beside a Button. `states` has a child for each state,
// with the state's name. The templates are ChestSlot and FreeChestSlot.
class ChestSlotWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> states;
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    Corvane::Ref<Corvane::Label> chestTime;
    Corvane::Maybe<Corvane::LocalizeText> chestLeague;
    Corvane::Maybe<Corvane::Label> cooldown, fastOpenPrice, queueIndex;
    Corvane::Maybe<Corvane::SceneObject> pendingState, hintUnlock, adRewardGo;
    PARTS(states, chestAssetLoader, chestTime, chestLeague, cooldown, fastOpenPrice, queueIndex, pendingState,
          hintUnlock, adRewardGo)

    Corvane::Signal<> onClick;
    Corvane::Signal<> onDisplay;  // the displayed chest has changed to its current state

    void SetReward(const MetaReward& reward);  // shown in the next frame
    void SetPending(bool pending);             // a request for this chest is running
    void SetChestIsUnlocking(bool any);        // if none is, the slot invites him to unlock this one
    void SetAdRewardEnabled(bool enabled);

    ChestSlotState State() const { return state_; }
    Corvane::Vec2 GetChestScreenPosition() const;

    void Created();
    void Update();

protected:
    virtual ChestSlotState StateWhenUnlocked() const { return ChestSlotState::Open; }
    void MarkDirty() { dirty_ = true; }

private:
    void UpdateReward();
    void CountDown();
    void ChangeState(ChestSlotState state);
    void Pose();

    MetaReward reward_;
    ChestSlotState state_ = ChestSlotState::Empty;
    bool dirty_ = true;
    std::int64_t shownSecond_ = -1;
    std::string shownAssetId_;
    Corvane::Ref<ChestWidget> chestVisual_;
    Corvane::Subscription click_;
};

// The row with the player's four chests.
class ChestSlots : public Corvane::Component {
public:
    std::vector<Corvane::Ref<ChestSlotWidget>> slots;  // indexed by slot
    PARTS(slots)

    Corvane::Signal<int> onSelectSlot, onDisplaySlot;

    void UpdateRewards(const MetaRewardsData& rewards);
    void SetAdRewardEnabled(bool enabled);
    void DisableInteraction();
    void RestoreInteraction();

    Corvane::SceneObject* GetSlot(int index) const;       // null for an invalid index
    Corvane::Vec2 GetSlotChestPosition(int index) const;  // position on the screen; (0, 0) for an invalid index

    void Created();

private:
    Corvane::Subscriptions ofSlots_;
};

}  // namespace Korrund
