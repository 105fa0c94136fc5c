// Selecting a card and exchanging it with one of the deck.
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeck.h"

namespace Korrund {

// Outside Editing a tap selects the card. While a card waits for its place, a tap on a card of the
// deck requests the swap, and a tap on a card that isn't in the deck cancels it.
void BattleDeck::OnCardTapped(ListedCard& tile) {
    const EntityId id = tile.Record()->staticId;
    if (state_ != DeckPageState::Editing) {
        onCardSelected(id);
        Select(tile);
    } else if (deckCollectionWidget->GetCardById(id)) {
        RequestSwap(tile);
    } else {
        Cancel();
    }
}

void BattleDeck::Select(const ListedCard& tile) {
    const MetaCard& card = *tile.Record();
    selectedCardId_ = card.staticId;
    cardEdit->SetCard(card);
    cardEdit->SetIsEquipable(IsOwned(card) && !deckCollectionWidget->GetCardById(card.staticId));
    cardEdit->PlaceOver(tile.Object());
    Play(cardSelectedSound);
    onCardEdit(card.staticId);
    checkCenter_ = true;
}

// After a rebuild the card may have another tile, or none.
void BattleDeck::SelectAgain() {
    if (!IsSet(selectedCardId_)) return;
    const ListedCard* tile = FindTile(selectedCardId_);
    tile ? Select(*tile) : ClearSelection();
}

void BattleDeck::ClearSelection() {
    cardEdit->Unselect();
    selectedCardId_ = NoEntity;
}

// Only Editing is left here. During Validating the state stays, since Swap itself returns to Card
// when its glide has ended.
void BattleDeck::Cancel() {
    ClearSelection();
    if (state_ == DeckPageState::Editing) ChangeState(DeckPageState::Card);
}

void BattleDeck::EquipCard(EntityId id) {
    // Cancel turns Editing back into Card, so another card can be chosen while one waits. A swap
    // in progress stays in Validating and ends the call at the check below.
    Cancel();
    const ListedCard* tile = cardCollectionWidget->GetCardById(id);
    if (!tile || state_ != DeckPageState::Card) return;
    editingCardId_ = id;
    selectCardWidget->SetSelectedCard(tile->Widget());
    ChangeState(DeckPageState::Editing);
}

void BattleDeck::RequestSwap(ListedCard& deckTile) {
    ListedCard* waiting = cardCollectionWidget->GetCardById(editingCardId_);
    // The callback decides before a tile changes. If it refuses, or the waiting card has no tile
    // any more, the page returns to Card with both lists as they were.
    if (waiting && onEquipCard && onEquipCard(deckTile.Record()->slot, waiting->Record()->slot))
        StartRoutine(Swap(&deckTile, waiting));
    else
        ChangeState(DeckPageState::Card);
}

// The tiles exchange their records and stay in their lists. Each one then glides in from the place where its new card
// was shown.
Routine BattleDeck::Swap(Ref<ListedCard> deckTile, Ref<ListedCard> collectionTile) {
    // Read first, because ChangeState stops the widget that shows the waiting card when it leaves
    // Editing.
    const Vec3 waitedAt = selectCardWidget->GetCardWorldPos(), leftAt = deckTile->Object().Place().Position();
    ChangeState(DeckPageState::Validating);
    const CardRecord leaving = deckTile->Record();
    deckTile->SetRecord(collectionTile->Record());
    collectionTile->SetRecord(leaving);
    cardCollectionWidget->Sort();
    collectionTile->Object().Get<Cullable>()->ForceCulling(false);  // its new place may be out of view
    deckCollectionWidget->BringToFront(*deckTile);
    cardCollectionWidget->BringToFront(*collectionTile);
    Play(swapSound);

    // This glide isn't awaited, so both cards move at the same time. The state stays Validating,
    // without input, until the deck's card has arrived.
    StartRoutine(GlideFrom(&collectionTile->Object(), leftAt));
    co_await GlideFrom(&deckTile->Object(), waitedAt);

    TriggerLayoutChanged();
    ShowAverageEnergy();
    ChangeState(DeckPageState::Card);
}

void BattleDeck::ChangeState(DeckPageState state) {
    // The old state is kept for the steps of leaving Editing below; state_ already holds the new
    // one when the widgets are called.
    const DeckPageState left = std::exchange(state_, state);
    backgroundCatcher->Object().Get<Animator>()->Play(GenerateNameHash(EnumName(state)));
    scroll->Object().Get<ScrollArea>()->SetEnabled(state != DeckPageState::Editing);
    SetInteractable(isFullScreen && state != DeckPageState::Validating);
    if (left == DeckPageState::Editing) {
        selectCardWidget->Stop();
        deckCollectionWidget->StopEditing();
    }
    if (state == DeckPageState::Editing) {
        deckCollectionWidget->StartEditing();
        ScrollToDeck();
    }
}

void BattleDeck::Play(const SoundEventPtr& sound) {
    if (auto* audio = Object().Get<AudioController>(); audio && sound) audio->PlaySound(sound).LetPlayOut();
}

}  // namespace Korrund
