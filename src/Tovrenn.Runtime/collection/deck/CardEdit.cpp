/*
 * Fills and places the action bar of a tapped card, and starts the flight of the card that waits
 * for a deck slot. SetCard and SetSelectedCard switch their objects on; Unselect and Stop switch
 * them off.
 */
#include "Tovrenn.Runtime/collection/deck/CardEdit.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/collection/TileMotions.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"

namespace Korrund {
namespace {

constexpr float barAboveCard = 208;  // distance from the middle of the card to the bar's pivot
constexpr float barMargin = 6;
constexpr float flightSeconds = 0.5f;

}  // namespace

void CardEdit::SetCard(const MetaCard& card) {
    Object().SetActive(true);
    // Exactly one of the upgrade and info buttons is shown, because both use the same test.
    btnUpgrade->Object().SetActive(HasCopiesForUpgrade(card));
    btnInfo->Object().SetActive(!HasCopiesForUpgrade(card));
    btnPurchase->Object().SetActive(!IsOwned(card) && card.price.Quantity > 0);
    cardWidget->SetCard(card);
}

void CardEdit::PlaceOver(const SceneObject& tile) {
    const Transform& parent = Object().Parent()->Place();
    const Vec3 at = parent.ToLocal(tile.Place().Position());
    const Rect room = parent.GetRect();
    const float half = Object().Place().GetRect().width / 2 + barMargin;  // the bar is wider than a tile of the deck
    // With a parent from x -300 to 300 and a bar 400 wide, half is 206 and x stays within -94 and
    // 94. The parent must have room for the bar and both margins, since std::clamp needs ordered
    // bounds.
    Object().Place().SetLocalPosition({std::clamp(at.x, room.x + half, room.Right() - half), at.y + barAboveCard, 0});
}

void SelectedCardWidget::SetSelectedCard(const CardWidget& tile) {
    Object().SetActive(true);
    Object().Place().SetAnchoredPosition({});
    canvasGroup_->blocksRaycasts = true;
    instanceCard->SetCard(tile.Card());
    instanceCard->Activate();
    StartRoutine(GlideFrom(&Object(), tile.Object().Place().Position(), flightSeconds));
}

void SelectedCardWidget::Stop() {
    SetIsDragging(false);
    Object().SetActive(false);
}

ELEMENT(CardEdit);
ELEMENT(SelectedCardWidget).Like("Draggable").With<CanvasGroup>();

}  // namespace Korrund
