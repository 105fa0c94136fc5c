/*
 * Passes pointer and drag events from the screen area above the field to its listeners and to the
 * dragged card, and keeps the grid aligned.
 */
#include "Tovrenn.Runtime/match/placing/PlayableArea.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/match/hand/InGameCardDraggable.h"

namespace Korrund {

GameGrid& PlayableArea::Grid() const {
    grid->UpdateGrid();
    return *grid;
}

void PlayableArea::RectChanged() {
    if (grid) grid->UpdateGrid();
}

void PlayableArea::OnPointerEnter(PointerEvent& event) {
    DropReceiver::OnPointerEnter(event);
    onEnter(event);
}

void PlayableArea::OnPointerExit(PointerEvent& event) {
    DropReceiver::OnPointerExit(event);
    onExit(event);
}

void PlayableArea::OnDraggableEnter(Draggable& draggable) {
    DropReceiver::OnDraggableEnter(draggable);
    if (auto* card = dynamic_cast<InGameCardDraggable*>(&draggable)) card->OnEnterPlayfield();
}

void PlayableArea::OnDraggableExit(Draggable& draggable) {
    DropReceiver::OnDraggableExit(draggable);
    if (auto* card = dynamic_cast<InGameCardDraggable*>(&draggable)) card->OnExitPlayfield();
}

void PlayableArea::OnDraggableDropped(Draggable& draggable) {
    // A drop also ends the hover, whether or not the card gets played.
    OnDraggableExit(draggable);
    auto* card = dynamic_cast<InGameCardDraggable*>(&draggable);
    // onDropCard plays the card, so it is asked last and only for a card still being dragged;
    // Accept follows only if it returns true.
    if (card && card->IsDragging() && onDropCard && onDropCard(card->Card())) card->Accept();
}

ELEMENT(PlayableArea);

}  // namespace Korrund
