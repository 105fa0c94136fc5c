/*
 * Puts each tile of a deck into the next DeckSlot below this object and makes a drop on that slot
 * select the tile. ClearDeck must run before a refill, since deckSlotUsed_ grows with each tile.
 */
#include "Tovrenn.Runtime/collection/deck/DeckCollection.h"

#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void DeckSlot::OnDraggableDropped(Draggable& draggable) {
    if (Validate && Validate()) DropReceiver::OnDraggableDropped(draggable);
    OnDraggableExit(draggable);
}

void DeckCollection::ClearDeck() {
    CardCollection::ClearDeck();
    // The functions refer to tiles, so they go when the tiles do.
    for (DeckSlot* slot : deckSlots_) slot->Validate = nullptr;
    deckSlotUsed_ = 0;
}

ListedCard& DeckCollection::GetWidget() {
    if (deckSlots_.empty()) deckSlots_ = Object().GetAllInChildren<DeckSlot>();
    // Throws std::out_of_range if there are more cards than slots.
    DeckSlot& slot = *deckSlots_.at(deckSlotUsed_++);
    ListedCard& tile = CardCollection::GetWidget();
    if (tile.Object().Parent() != &slot.Object()) tile.Object().SetParent(&slot.Object());
    tile.Object().Place().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    tile.Object().Place().SetAnchoredPosition({});
    slot.Validate = [this, &tile] {
        onSelect(tile);
        return true;
    };
    return tile;
}

ELEMENT(DeckSlot).With<RaycastTarget>();
ELEMENT(DeckCollection).Like("CardCollection");

}  // namespace Korrund
