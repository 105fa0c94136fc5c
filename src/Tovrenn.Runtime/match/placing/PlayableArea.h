#pragma once

#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Tovrenn.Runtime/match/placing/GameGrid.h"

namespace Korrund {

class InGameCard;

// The part of the screen above the field. It accepts dropped cards and reports pointers.
class PlayableArea : public Corvane::DropReceiver {
public:
    Corvane::Ref<GameGrid> grid;
    PARTS(grid)

    Corvane::Signal<Corvane::PointerEvent&> onClick, onEnter, onExit, onPress, onDrag, onPotentialDrag;
    std::function<bool(InGameCard&)> onDropCard;  // returns whether the card was played

    GameGrid& Grid() const;  // aligns the grid with the arena before returning it

    void RectChanged();
    void OnPointerEnter(Corvane::PointerEvent& event) override;
    void OnPointerExit(Corvane::PointerEvent& event) override;
    void OnPointerClick(Corvane::PointerEvent& event) { onClick(event); }
    void OnPointerDown(Corvane::PointerEvent& event) { onPress(event); }
    void OnPossibleDrag(Corvane::PointerEvent& event) { onPotentialDrag(event); }
    void OnDrag(Corvane::PointerEvent& event) { onDrag(event); }

protected:
    void OnDraggableEnter(Corvane::Draggable& draggable) override;
    void OnDraggableExit(Corvane::Draggable& draggable) override;
    void OnDraggableDropped(Corvane::Draggable& draggable) override;
};

}  // namespace Korrund
