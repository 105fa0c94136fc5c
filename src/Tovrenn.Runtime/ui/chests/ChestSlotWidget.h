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
class ChestSlotWidget : public Component {
public:
    Ref<StateSelector> states;
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<Label> chestTime;
    Maybe<LocalizeText> chestLeague;
    Maybe<Label> cooldown, fastOpenPrice, queueIndex;
    Maybe<SceneObject> pendingState, hintUnlock, adRewardGo;
    PARTS(states, chestAssetLoader, chestTime, chestLeague, cooldown, fastOpenPrice, queueIndex, pendingState,
          hintUnlock, adRewardGo)

    Signal<> onClick;
    Signal<> onDisplay;  // the displayed chest has changed to its current state

    void SetReward(const MetaReward& reward);  // shown in the next frame
    void SetPending(bool pending);             // a request for this chest is running
    void SetChestIsUnlocking(bool any);        // if none is, the slot invites him to unlock this one
    void SetAdRewardEnabled(bool enabled);

    ChestSlotState State() const { return state_; }
    Vec2 GetChestScreenPosition() const;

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
    Ref<ChestWidget> chestVisual_;
    Subscription click_;
};

// The row with the player's four chests.
class ChestSlots : public Component {
public:
    std::vector<Ref<ChestSlotWidget>> slots;  // indexed by slot
    PARTS(slots)

    Signal<int> onSelectSlot, onDisplaySlot;

    void UpdateRewards(const MetaRewardsData& rewards);
    void SetAdRewardEnabled(bool enabled);
    void DisableInteraction();
    void RestoreInteraction();

    SceneObject* GetSlot(int index) const;       // null for an invalid index
    Vec2 GetSlotChestPosition(int index) const;  // position on the screen; (0, 0) for an invalid index

    void Created();

private:
    Subscriptions ofSlots_;
};

}  // namespace Korrund
