/*
 * Runs the opening as one routine: the chest loads and jumps in, the routine waits for the reward
 * items, and the chest opens. Then one card per item is dealt and turned, and a tap closes the
 * view. Deal needs the items, so it must come after RewardItemsKnown. Input is on only while the
 * player may turn cards and for the closing tap.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/PopupChestOpen.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"

namespace Korrund {

namespace {

constexpr float secondsBetweenCards = 0.15f;  // between two cards, both for dealing and for turning all of them

}  // namespace

void PopupChestOpen::Begin(std::string chestAssetId) {
    // Items from an earlier opening would satisfy RewardItemsKnown at once. SetRewardItems must
    // therefore be called after Begin.
    rewardItems.reset();
    paused = false;
    cards.Clear();
    for (SceneObject* part : {hint.Get(), closeHint.Get(), &flipAllButton->Object()}) part->SetActive(false);
    Play(Course(std::move(chestAssetId)));
}

Routine PopupChestOpen::Course(std::string chestAssetId) {
    co_await LoadChest(chestAssetId);
    // No chest despite an id means that loading failed. Without an id the course goes on, and
    // JumpIn and OpenChest return at once.
    if (!activeChest && !chestAssetId.empty()) co_return Close();
    co_await JumpIn(ScreenCentre());
    co_await RewardItemsKnown();
    hint->SetActive(!rewardItems->empty());
    co_await OpenChest();
    co_await Deal();
    co_await Flip();
    closeHint->SetActive(true);
    SetTakesInput(true);
    co_await Tap();
    Close();
}

Routine PopupChestOpen::Deal() {
    FitCardGrid(*cardList, rewardItems->size());
    cards.Show(*rewardItems, [this](ChestCardWidget& card, const UIRewardItem& item, Subscriptions& whileShown) {
        card.SetReward(item);
        whileShown += card.onFlip.Connect([this, id = item.id] { onCardFlip(id); });
    });
    const Vec2 source = Utilities::GetScreenPosition(chestAssetLoader->Object());
    float timer = 0;
    for (std::size_t dealt = 0; dealt < cards.Count();) {
        co_await NextFrame();
        timer += Clock::DeltaTime();
        // Card n leaves once the timer has passed n * 0.15 s, so a slow frame deals several: at
        // 0.4 s, 0.4 / 0.15 = 2.67 exceeds 0, 1 and 2, and three cards are out.
        while (dealt < cards.Count() && timer / secondsBetweenCards > static_cast<float>(dealt)) {
            cards.At(dealt++).Fly(source);
            if (activeChest) activeChest->Bump();
        }
    }
}

// The back key works like the button. WentBack isn't polled during a pause, so a press made then
// is kept and takes effect afterwards.
Routine PopupChestOpen::Flip() {
    bool all = false;
    const Subscription click = flipAllButton->onClick.Connect([&all] { all = true; });
    flipAllButton->Object().SetActive(true);
    SetTakesInput(true);
    while (paused || (!all && !WentBack() && !AllFlipped())) co_await NextFrame();
    SetTakesInput(false);
    flipAllButton->Object().SetActive(false);
    hint->SetActive(false);
    co_await FlipAll();
}

Routine PopupChestOpen::FlipAll() {
    float timer = 0, flipped = 0;
    for (std::size_t index = 0; index < cards.Count(); index++) {
        // Only cards turned here count in `flipped`, so those that the player has turned leave no
        // gap in the rhythm.
        if (!cards.At(index).IsFaceDown()) continue;
        do {
            co_await NextFrame();
            if (!paused) timer += Clock::DeltaTime();
        } while (paused || timer / secondsBetweenCards <= flipped);
        cards.At(index).Flip();
        flipped++;
    }
    while (paused || !AllFlipped()) co_await NextFrame();
}

// True without cards, so an empty chest passes Flip without any input.
bool PopupChestOpen::AllFlipped() {
    for (std::size_t index = 0; index < cards.Count(); index++)
        if (!cards.At(index).IsFlipped()) return false;
    return true;
}

Vec2 PopupChestOpen::GetWidgetScreenPos(EntityId cardId) {
    for (std::size_t index = 0; index < cards.Count(); index++)
        if (cards.At(index).Id() == cardId) return Utilities::GetScreenPosition(cards.At(index).Object());
    return {};
}

VIEW(PopupChestOpen);
FAKE_PRESENTER(PopupChestOpen, [](PopupChestOpen& view) {
    view.Begin("chest02");
    view.SetRewardItems(SampleRewardItems());
})

}  // namespace Korrund
