#pragma once

#include <functional>

#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Tovrenn.Runtime/collection/deck/CardCollection.h"

namespace Korrund {

// The place of one card of the deck. Accepts a dropped object if Validate agrees.
class DeckSlot : public DropReceiver {
public:
    std::function<bool()> Validate;

protected:
    void OnDraggableDropped(Draggable& draggable) override;
};

// The cards of a deck, each in one of the DeckSlots below this object, in their order. A drop on a slot counts as a tap
// on its card.
class DeckCollection : public CardCollection {
protected:
    void ClearDeck() override;
    ListedCard& GetWidget() override;
    Vec2 GetLayoutPosition(int) const override { return {}; }

private:
    std::vector<DeckSlot*> deckSlots_;
    std::size_t deckSlotUsed_ = 0;
};

}  // namespace Korrund
