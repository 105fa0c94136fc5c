#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

// A view that runs a single routine. The player continues it with a tap or the back key.
class RevealView : public AnimatorView {
protected:
    void Play(Routine course);  // runs until the view closes; input is disabled at first
    void SetTakesInput(bool takesInput);

    // Both must be polled once a frame while input is enabled.
    bool WentBack();
    bool WasTapped();  // a tap anywhere, or the back key
    Until Tap() {
        return Until([this] { return WasTapped(); });
    }

    StatePtr GetOpenedState() override;
    StatePtr GetClosingState() override;

private:
    class Playing;
    class Leaving;

    RoutineHandle course_;
    bool takesInput_ = false;
    bool wentBack_ = false;
};

// Base of views in which rewards come out of a chest. The rewards may be set later, when the servers have responded.
class RewardsView : public RevealView {
public:
    Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(chestAssetLoader)

    void SetRewardItems(std::vector<UIRewardItem> items) { rewardItems = std::move(items); }

protected:
    Routine LoadChest(std::string assetId);  // `activeChest` stays null if the chest can't be loaded
    Routine JumpIn(Vec2 source);             // both do nothing without a chest
    Routine OpenChest();
    Routine RewardItemsKnown();

    std::optional<std::vector<UIRewardItem>> rewardItems;
    Ref<ChestWidget> activeChest;
};

}  // namespace Korrund
