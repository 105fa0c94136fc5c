#pragma once

#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Tovrenn.Runtime/match/placing/GameGrid.h"

namespace Korrund {

class InGameCard;

// The part of the screen above the field. It accepts dropped cards and reports pointers.
class PlayableArea : public DropReceiver {
public:
    Ref<GameGrid> grid;
    PARTS(grid)

    Signal<PointerEvent&> onClick, onEnter, onExit, onPress, onDrag, onPotentialDrag;
    std::function<bool(InGameCard&)> onDropCard;  // returns whether the card was played

    GameGrid& Grid() const;  // aligns the grid with the arena before returning it

    void RectChanged();
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) { onClick(event); }
    void OnPointerDown(PointerEvent& event) { onPress(event); }
    void OnPossibleDrag(PointerEvent& event) { onPotentialDrag(event); }
    void OnDrag(PointerEvent& event) { onDrag(event); }

protected:
    void OnDraggableEnter(Draggable& draggable) override;
    void OnDraggableExit(Draggable& draggable) override;
    void OnDraggableDropped(Draggable& draggable) override;
};

}  // namespace Korrund
