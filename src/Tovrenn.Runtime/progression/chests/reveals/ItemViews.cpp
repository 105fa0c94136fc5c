/*
 * Runs the reveal of items as coroutines that wait for the contents, the chest's assets and the
 * player's taps. Begin clears the view and starts the course, and the items may be set later, as
 * the course waits for them. Both popups draw items one at a time and can end with a grid of all
 * of them, but loose items report to a callback while the fortune chest closes itself.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/ItemViews.h"

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void ItemsView::Clear() {
    // Without this, the next course would take the old items for the new ones instead of waiting.
    rewardItems.reset();
    items.Clear();
    chestAssetLoader->Unload();
    for (SceneObject* part : {&drawWidget->Object(), &itemName->Object(), hint.Get(), newCard.Get()})
        part->SetActive(false);
}

Routine ItemsView::Draw(UIRewardItem item) {
    drawWidget->Object().SetActive(true);
    drawWidget->SetReward(item);
    drawWidget->ShowReward();
    ShowItemName(*itemName, item.id);
    newCard->SetActive(item.isNewCard);
    if (activeChest) activeChest->Bump();
    SetTakesInput(true);
    while (!drawWidget->IsRewarded()) {
        co_await NextFrame();
        // A tap during the animation only skips to its end. Going on takes another tap, so the
        // player can't miss an item by accident.
        if (WasTapped()) drawWidget->Skip();
    }
    hint->SetActive(true);
    co_await Tap();
    for (SceneObject* part : {&drawWidget->Object(), &itemName->Object(), hint.Get(), newCard.Get()})
        part->SetActive(false);
}

Routine ItemsView::SumUp() {
    FitCardGrid(*overview, rewardItems->size());
    items.Show(*rewardItems, [](RewardItemWidget& widget, const UIRewardItem& item) {
        widget.SetReward(item);
        // Puts the widgets in their final state, since these items were already revealed or need
        // no reveal of their own.
        widget.Skip();
    });
    SetTakesInput(true);
    co_await Tap();
}

// --- loose items

void PopupRewardSequence::Begin(std::string chestAssetId, std::function<void()> onComplete) {
    Clear();
    Play(Course(std::move(chestAssetId), std::move(onComplete)));
}

Routine PopupRewardSequence::Course(std::string chestAssetId, std::function<void()> onComplete) {
    co_await RewardItemsKnown();
    co_await LoadChest(chestAssetId);
    co_await OpenChest();
    for (std::size_t index = 0; index < rewardItems->size(); index++) co_await Draw((*rewardItems)[index]);

    // Gold, gems and HToken don't count as things. Gold with one card gives 1 and no summary, two
    // cards give 2 and the grid, which then includes the gold.
    const auto things = std::ranges::count_if(*rewardItems, [](const UIRewardItem& item) {
        return item.id != StaticDataManager::GoldId && item.id != StaticDataManager::GemsId &&
               item.id != StaticDataManager::HTokenId;
    });
    if (things >= 2) co_await SumUp();
    Clear();
    SetTakesInput(false);
    // Comes last, after the view is cleared and takes no input, because the callback may hide or
    // close it.
    onComplete();
}

VIEW(PopupRewardSequence);
FAKE_PRESENTER(PopupRewardSequence, [](PopupRewardSequence& view) {
    view.Begin("crate01", [&view] { view.Close(); });
    view.SetRewardItems(SampleRewardItems());
})

// --- fortune chest

void PopupFortuneChestOpen::Begin(std::string chestAssetId, Vec2 sourcePos) {
    Clear();
    Play(Course(std::move(chestAssetId), sourcePos));
}

Routine PopupFortuneChestOpen::Course(std::string chestAssetId, Vec2 sourcePos) {
    co_await LoadChest(chestAssetId);
    // Without the chest's object nothing can jump in or open, so the popup closes without waiting
    // for the items.
    if (!activeChest) co_return Close();
    co_await JumpIn(sourcePos);
    co_await RewardItemsKnown();
    co_await OpenChest();
    // Only cards are drawn singly. Everything else appears for the first time in the summary,
    // which is therefore shown even for one item.
    for (std::size_t index = 0; index < rewardItems->size(); index++)
        if (IsCard((*rewardItems)[index].id)) co_await Draw((*rewardItems)[index]);
    co_await SumUp();
    Close();
}

VIEW(PopupFortuneChestOpen);
FAKE_PRESENTER(PopupFortuneChestOpen, [](PopupFortuneChestOpen& view) {
    view.Begin("chest05", {});
    view.SetRewardItems(SampleRewardItems());
})

}  // namespace Korrund
