#pragma once

#include "Engine/Input/PointerEvent.h"
#include "base/Signal.h"

namespace Korrund {

// Beside the chat, for a mouse: its handle shows how much is in view, and is dragged. 0 is the lower end.
class ChatScrollbar : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> handle;
    PARTS(handle)

    Corvane::Signal<float> onValueChanged;  // by the player

    void Show(float value, float size);  // both from 0 to 1

    void OnPointerDown(Corvane::PointerEvent& event) { OnDrag(event); }
    void OnDrag(Corvane::PointerEvent& event);

private:
    float value_ = -1, size_ = 1;
};

}  // namespace Korrund
