#pragma once

#include <map>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/SceneEvent.h"

namespace Corvane {

class Draggable;

ENUM(DropReceiverState, Normal, Over)

// An area that accepts draggables. Its state tells whether one hovers over it; a drop alone doesn't change that.
class DropReceiver : public Component, public IStateMachineDriver, public IVisualEventEmitter {
public:
    SceneEvent onDropEvent;  // after an accepted drop, and before the visual event "DropReceiver.onDrop"

    EnumStateMachine<DropReceiverState>* StateMachine() override { return &stateMachine_; }
    std::vector<std::string> GetEventNames() const override;

    virtual void OnPointerEnter(PointerEvent& event);
    virtual void OnPointerExit(PointerEvent& event);
    virtual void OnDrop(PointerEvent& event);
    void TryRegisterDraggable(PointerEvent& event);
    void TryDeregisterDraggable(PointerEvent& event);

protected:
    virtual void OnDraggableEnter(Draggable& draggable);
    virtual void OnDraggableExit(Draggable& draggable);
    virtual void OnDraggableDropped(Draggable& draggable);

    const std::vector<Ref<Draggable>>& OverObjects() const { return overObjects_; }  // in order of entry

private:
    Ref<Draggable> Take(int pointer);

    EnumStateMachine<DropReceiverState> stateMachine_{"DropReceiver", true, DropReceiverState::Normal};
    std::vector<Ref<Draggable>> overObjects_;
    std::map<int, Ref<Draggable>> draggables_;  // by the id of the pointer that drags them
};

}  // namespace Corvane
