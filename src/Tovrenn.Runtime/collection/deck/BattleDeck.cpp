/*
 * Runs the lobby's page of cards: it shows the active deck and the collection, passes the player's
 * presses on as signals, and keeps sorting, scrolling and culling in step with the contents. New
 * contents and new sorting end in OnCardsChanged(), which merely sets a flag. LateUpdate() then
 * refreshes the culling, and the next OnUpdate() announces the new layout, so several changes in
 * one frame cause one refresh. The selection is kept as a card id and looked up again when needed.
 */
#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float roomBelowTheCards = 600;

}  // namespace

void BattleDeck::OnCreated() {
    cardEdit->Unselect();
    selectCardWidget->Stop();
    wiring_ += backgroundCatcher->onPointerUpEvent.Connect([this] { Cancel(); });
    wiring_ += selectCardWidget->onSelect.Connect([this] { Cancel(); });
    // These texts are composed when they are written, so a new language needs them written again.
    wiring_ += Localisation::ListenLanguageChange([this] {
        ShowSortingRule();
        // The language can change before a deck has been set, and ShowAverageEnergy() dereferences
        // it.
        if (activeDeck_) ShowAverageEnergy();
        cardCollectionWidget->Sort();  // updates the headings
    });
    ShowSortingRule();
    ConnectButtons();

    const auto tapped = [this](ListedCard& tile) { OnCardTapped(tile); };
    wiring_ += deckCollectionWidget->onSelect.Connect(tapped);
    wiring_ += cardCollectionWidget->onSelect.Connect(tapped);
    if (const DeckComparer* rule = CurrentComparer()) cardCollectionWidget->Sort(*rule);
    wiring_ += cardCollectionWidget->onResize.Connect([this] {
        ResizeContent();
        SelectAgain();
    });
    ConnectActionBar();
}

void BattleDeck::ConnectButtons() {
    activeDeckToggles_ = deckSelector->GetAllInChildren<Toggle>();
    // The order of the toggles gives the deck numbers, from 0. Each handler keeps its own copy of
    // the number.
    for (int number = 0; Toggle * toggle : activeDeckToggles_)
        wiring_ += toggle->onValueChanged.Connect([this, toggle, deck = number++](bool on) {
            // Ignores the toggle being switched off, changes made by SetActiveDeckIndex(), and
            // toggles that aren't active.
            if (!on || !deckCallbackEnabled_ || !toggle->IsActive()) return;
            Cancel();
            // LateUpdate() plays the drop as soon as the deck's widget is active.
            doPlayDrop_ = true;
            onActiveDeck(deck);
        });
    // The portrait may come without a button, and then it doesn't react.
    if (auto* portraitButton = heroPortrait->Object().Get<PlainButton>())
        wiring_ += portraitButton->onClick.Connect([this] { onHeroInfo(); });
    wiring_ += emotesBtn->onClick.Connect([this] { onEmotes(); });
    wiring_ += towersBtn->onClick.Connect([this] { onTowers(); });
    wiring_ += heroBtn->onClick.Connect([this] { onSelectHero(); });
    wiring_ += trainingBtn->onClick.Connect([this] { onTraining(); });
    wiring_ += shareBtn->onClick.Connect([this] { onShareDeck(Utilities::GetScreenPosition(shareBtn->Object())); });
    wiring_ += sortingTypeBtn->onClick.Connect([this] {
        // Wraps around: with 3 rules, index 2 is followed by 0. Without rules it stays 0, and
        // CurrentComparer() returns null.
        if (++comparerIndex_ >= comparers.size()) comparerIndex_ = 0;
        ShowSortingRule();
        RefreshSorting();
    });
}

void BattleDeck::ConnectActionBar() {
    const auto asks = [this](Button& button, Signal<EntityId>& signal) {
        // Capturing `signal` by reference binds to the page's member, not to the parameter, so it
        // stays valid after `asks` has returned.
        wiring_ += button.onClick.Connect([this, &signal] {
            // Sent before the selection is cleared, while the id is still known. The copy keeps
            // its value if a listener changes the selection meanwhile.
            signal(EntityId{selectedCardId_});
            ClearSelection();
        });
    };
    asks(*cardEdit->btnInfo, onInfoCard);
    asks(*cardEdit->btnPurchase, onPurchaseCard);
    asks(*cardEdit->btnUpgrade, onUpgradeCard);
    wiring_ += cardEdit->btnSelect->onClick.Connect([this] { EquipCard(selectedCardId_); });
}

// --- contents

void BattleDeck::SetActiveDeck(Records cards) {
    // `cards` must not be null, because the next lines dereference it.
    activeDeck_ = std::move(cards);
    ShowAverageEnergy();
    deckCollectionWidget->SetCards(*activeDeck_);
    // A deck that arrives in the middle of editing must be put into that mode again.
    if (state_ == DeckPageState::Editing) deckCollectionWidget->StartEditing();
    OnCardsChanged();
}

void BattleDeck::SetCardCollection(Records cards) {
    cardCollection_ = std::move(cards);
    cardCollectionWidget->SetCards(*cardCollection_);
    OnCardsChanged();
}

void BattleDeck::SetActiveDeckIndex(int number) {
    const int count = static_cast<int>(activeDeckToggles_.size());
    // Keeps the toggle handlers from reporting this change as a choice of the player.
    deckCallbackEnabled_ = false;
    for (int deck = 0; Toggle * toggle : activeDeckToggles_) toggle->SetOn(deck++ == number);
    deckCallbackEnabled_ = true;
    // With 5 toggles, 7 asks for deck 4 and -1 for deck 0. Sent after the flag is back on, so a
    // listener may call this method again.
    if (count > 0 && (number < 0 || number >= count)) onActiveDeck(std::clamp(number, 0, count - 1));
}

void BattleDeck::ShowAverageEnergy() {
    averageEnergyCost->SetText(Format("{0:N1}", AverageEnergy(*activeDeck_)));
}

void BattleDeck::OnCardsChanged() {
    TriggerLayoutChanged();
    // The two lists arrive separately, and the count needs both.
    if (!activeDeck_ || !cardCollection_) return;
    // Cards in the deck count as owned, and its hero is left out. With 8 of them and 22 owned
    // among 40 others, the label reads 30/48.
    const auto inDeck = std::ranges::count_if(*activeDeck_, [](const CardRecord& card) { return !IsHero(*card); });
    const auto owned = std::ranges::count_if(*cardCollection_, [](const CardRecord& card) { return IsOwned(*card); });
    collectionSize->SetText(Format("{0}/{1}", inDeck + owned, inDeck + std::ssize(*cardCollection_)));
}

void BattleDeck::RefreshCard(EntityId id) {
    ListedCard* tile = FindTile(id);
    if (!tile) return;
    tile->Refresh();
    // The action bar shows the same card, so it must follow the change.
    if (id == selectedCardId_) cardEdit->SetCard(*tile->Record());
}

ListedCard* BattleDeck::FindTile(EntityId id) const {
    ListedCard* tile = cardCollectionWidget->GetCardById(id);
    return tile ? tile : deckCollectionWidget->GetCardById(id);
}

// Null if no tile has this id or if its widget isn't activated, so callers must check.
CardWidget* BattleDeck::GetWidgetById(EntityId id) const {
    const ListedCard* tile = FindTile(id);
    return tile && tile->Widget().Activated() ? &tile->Widget() : nullptr;
}

// --- sorting

const DeckComparer* BattleDeck::CurrentComparer() const {
    return comparerIndex_ < comparers.size() ? comparers[comparerIndex_].Get() : nullptr;
}

void BattleDeck::ShowSortingRule() {
    const DeckComparer* rule = CurrentComparer();
    if (!rule) return;
    filterName->SetText(rule->GetName());
    filterPicture->SetSprite(rule->buttonSprite);
}

void BattleDeck::RefreshSorting() {
    ClearSelection();
    // Otherwise a routine from an earlier press would switch culling on again too soon for this
    // sorting.
    cullingRestore_.Stop();
    // Stays off while the cards take their new places. RestoreCulling() switches it on two frames
    // later.
    Culler().DisableCulling();
    if (const DeckComparer* rule = CurrentComparer()) cardCollectionWidget->Sort(*rule);
    cardCollectionWidget->Drop();
    cullingRestore_ = StartRoutine(RestoreCulling());
    OnCardsChanged();  // sorts again if a card was won
}

// Waits until the layout has placed the cards.
Routine BattleDeck::RestoreCulling() {
    co_await NextFrame();
    co_await NextFrame();
    Culler().MarkDirty();
    Culler().EnableCulling();
    // Announced only now, when listeners can read the final positions.
    onDeckLayoutChanged();
}

void BattleDeck::RefreshCulling() {
    // RestoreCulling() is still waiting for the layout and will mark the culling dirty itself.
    if (cullingRestore_.Running()) return;
    Culler().MarkDirty();
    Culler().ForceRefresh();
}

// --- scrolling

void BattleDeck::ResizeContent() {
    const SceneObject& grid = cardCollectionWidget->Object();
    // Adds the grid's offset, the heights of grid and deck, and the room below: an offset of -900
    // with heights of 2000 and 700 gives 900 + 2000 + 700 + 600 = 4200.
    const float height = std::abs(grid.Parent()->Place().LocalPosition().y) + grid.Place().GetRect().height +
                         deckCollectionWidget->Object().Place().GetRect().height + roomBelowTheCards;
    Transform& content = backgroundCatcher->Object().Place();
    content.SetSize({content.GetRect().width, height});
    if (state_ != DeckPageState::Editing) scroll->Stop();  // while editing, he couldn't scroll on himself
}

// Returns false without scrolling if the card has no widget on show.
bool BattleDeck::ScrollOnCard(EntityId id) {
    const CardWidget* widget = GetWidgetById(id);
    if (!widget || !widget->Object().IsActive()) return false;
    scroll->CenterScrollOnTransform(widget->Object());
    return true;
}

void BattleDeck::OnEnterScreen() {
    BasePage::OnEnterScreen();
    scroll->JumpToTop();
    // Comes after the jump, which changes the part of the content that is visible.
    RefreshCulling();
}

// --- each frame

void BattleDeck::OnUpdate() {
    // The flag was set by an earlier LateUpdate(), so listeners hear of the layout after the
    // culling has been refreshed.
    if (std::exchange(triggerLayoutUpdate_, false)) onDeckLayoutChanged();
    onUpdate();
}

void BattleDeck::LateUpdate() {
    if (std::exchange(triggerLayoutChanged_, false)) {
        triggerLayoutUpdate_ = true;
        RefreshCulling();
    }
    // A request in checkCenter_ passes through checkOnNextFrame_ and is carried out one call
    // later. The test must stay above the line that moves the flag on, or the delay is lost.
    if (checkOnNextFrame_ && cardEdit->IsActive()) scroll->CenterScrollOnTransform(cardEdit->Object());
    checkOnNextFrame_ = std::exchange(checkCenter_, false);
    // The request is kept while the deck is hidden and played once it is active.
    if (doPlayDrop_ && deckCollectionWidget->Object().IsActive()) {
        deckCollectionWidget->Drop();
        doPlayDrop_ = false;
    }
}

}  // namespace Korrund
