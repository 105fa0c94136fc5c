#pragma once

#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"

namespace Korrund {

// The action bar that lies over the tapped card and offers its actions.
class CardEdit : public Component {
public:
    Ref<Button> btnUpgrade, btnInfo, btnSelect, btnPurchase;
    Ref<CardWidget> cardWidget;
    PARTS(btnUpgrade, btnInfo, btnSelect, btnPurchase, cardWidget)

    void SetCard(const MetaCard& card);  // sets the card and shows the bar
    void SetIsEquipable(bool isEquipable) { btnSelect->Object().SetActive(isEquipable); }
    void PlaceOver(const SceneObject& tile);
    void Unselect() { Object().SetActive(false); }
};

// The card that is waiting for its place in the deck. It flies in from its tile and can be dragged onto a DeckSlot.
class SelectedCardWidget : public Draggable {
public:
    Ref<CardWidget> instanceCard;
    PARTS(instanceCard)

    Signal<> onSelect;  // sent when it is tapped

    void SetSelectedCard(const CardWidget& tile);
    void Stop();
    Vec3 GetCardWorldPos() const { return instanceCard->Object().Place().Position(); }

    void OnPointerDown(PointerEvent&) {}  // without this handler the background would get the press
    void OnPointerClick(PointerEvent&) { onSelect(); }
};

}  // namespace Korrund
