#pragma once

#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"

namespace Korrund {

// Lies over the card that was tapped, and offers what can be done with it.
class CardEdit : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> btnUpgrade, btnInfo, btnSelect, btnPurchase;
    Corvane::Ref<CardWidget> cardWidget;
    PARTS(btnUpgrade, btnInfo, btnSelect, btnPurchase, cardWidget)

    void SetCard(const MetaCard& card);  // and shows itself
    void SetIsEquipable(bool isEquipable) { btnSelect->Object().SetActive(isEquipable); }
    void PlaceOver(const Corvane::SceneObject& tile);
    void Unselect() { Object().SetActive(false); }
};

// The card that waits for its place in the deck. It flies in from its tile, and can be dragged onto a DeckSlot.
class SelectedCardWidget : public Corvane::Draggable {
public:
    Corvane::Ref<CardWidget> instanceCard;
    PARTS(instanceCard)

    Corvane::Signal<> onSelect;  // it was tapped

    void SetSelectedCard(const CardWidget& tile);
    void Stop();
    Corvane::Vec3 GetCardWorldPos() const { return instanceCard->Object().Place().Position(); }

    void OnPointerDown(Corvane::PointerEvent&) {}  // or the press would be the background's
    void OnPointerClick(Corvane::PointerEvent&) { onSelect(); }
};

}  // namespace Korrund
