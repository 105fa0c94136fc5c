#pragma once

#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Tovrenn.Runtime/match/placing/GameGrid.h"

namespace Korrund {

class InGameCard;

// The part of the screen that lies over the field: it takes dropped cards, and tells what pointers do there.
class PlayableArea : public Corvane::DropReceiver {
public:
    Corvane::Ref<GameGrid> grid;
    PARTS(grid)

    Corvane::Signal<Corvane::PointerEvent&> onClick, onEnter, onExit, onPress, onDrag, onPotentialDrag;
    std::function<bool(InGameCard&)> onDropCard;  // answers whether it was played

    GameGrid& Grid() const;  // as it lies over the arena now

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
