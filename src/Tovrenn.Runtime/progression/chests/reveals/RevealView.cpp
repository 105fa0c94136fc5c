/*
 * Keeps one routine per view and turns taps and the back key into answers that the routine polls.
 * The opened state notes a back press in wentBack_, WentBack takes it, and the closing state stops
 * the routine. RewardsView adds steps that wait for the chest's callbacks through a Reply.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

#include "Engine/Input/Input.h"
#include "Engine/Reply.h"

namespace Korrund {

class RevealView::Playing : public OpenedState {
    void Begin() override {
        OpenedState::Begin();
        // Applies the routine's latest choice again, as it may have been made before the view was
        // opened.
        View<RevealView>().SetTakesInput(View<RevealView>().takesInput_);
    }
    void Back() override { View<RevealView>().wentBack_ = true; }
};

class RevealView::Leaving : public ClosingState {
    void Begin() override {
        View<RevealView>().course_.Stop();
        ClosingState::Begin();
    }
};

RevealView::StatePtr RevealView::GetOpenedState() {
    return std::make_unique<Playing>();
}

RevealView::StatePtr RevealView::GetClosingState() {
    return std::make_unique<Leaving>();
}

void RevealView::Play(Routine course) {
    course_.Stop();
    // A press left over from the previous course must not continue the new one.
    wentBack_ = false;
    SetTakesInput(false);
    course_ = StartRoutine(std::move(course));
}

void RevealView::SetTakesInput(bool takesInput) {
    takesInput_ = takesInput;
    SetInteractable(takesInput);
}

bool RevealView::WentBack() {
    // Reading clears the press, so it continues only one wait.
    return std::exchange(wentBack_, false);
}

bool RevealView::WasTapped() {
    // The back key counts even while input is off; a tap doesn't.
    return WentBack() || (Interactable() && Input::WasPressed());
}

// --- with a chest

Routine RewardsView::LoadChest(std::string assetId) {
    activeChest = nullptr;
    Reply<ChestWidget*> loaded;
    chestAssetLoader->LoadAsset(assetId, loaded.Success());
    activeChest = co_await loaded;
}

Routine RewardsView::JumpIn(Vec2 source) {
    if (!activeChest) co_return;
    Reply<> landed;
    activeChest->sourcePos = source;
    activeChest->Jump(landed.Success());
    co_await landed;
}

Routine RewardsView::OpenChest() {
    if (!activeChest) co_return;
    Reply<> opened;
    activeChest->Open(opened.Success());
    co_await opened;
}

Routine RewardsView::RewardItemsKnown() {
    // Waits at least one frame, even if the items are there. An empty list also counts as known.
    do co_await NextFrame();
    while (!rewardItems);
}

}  // namespace Korrund
