#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Routine.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

// A view whose course is one routine, which the player moves on with a tap or the back key.
class RevealView : public Corvane::AnimatorView {
protected:
    void Play(Corvane::Routine course);  // until the view closes; it takes no input at first
    void SetTakesInput(bool takesInput);

    // Both are asked once a frame while it takes input.
    bool WentBack();
    bool WasTapped();  // anywhere; the back key counts too
    Corvane::Until Tap() {
        return Corvane::Until([this] { return WasTapped(); });
    }

    StatePtr GetOpenedState() override;
    StatePtr GetClosingState() override;

private:
    class Playing;
    class Leaving;

    Corvane::RoutineHandle course_;
    bool takesInput_ = false;
    bool wentBack_ = false;
};

// One in which rewards come out of a chest. They may be known only later, when the servers have answered.
class RewardsView : public RevealView {
public:
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(chestAssetLoader)

    void SetRewardItems(std::vector<UIRewardItem> items) { rewardItems = std::move(items); }

protected:
    Corvane::Routine LoadChest(std::string assetId);  // `activeChest` stays null when there is none
    Corvane::Routine JumpIn(Corvane::Vec2 source);    // both do nothing without a chest
    Corvane::Routine OpenChest();
    Corvane::Routine RewardItemsKnown();

    std::optional<std::vector<UIRewardItem>> rewardItems;
    Corvane::Ref<ChestWidget> activeChest;
};

}  // namespace Korrund
