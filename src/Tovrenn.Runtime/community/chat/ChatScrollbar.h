#pragma once

#include "Engine/Input/PointerEvent.h"
#include "base/Signal.h"

namespace Korrund {

// A scrollbar beside the chat, for the mouse. The handle's size shows how much is visible. 0 is the lower end.
class ChatScrollbar : public Component {
public:
    Ref<SceneObject> handle;
    PARTS(handle)

    Signal<float> onValueChanged;  // sent when the player drags the handle

    void Show(float value, float size);  // both from 0 to 1

    void OnPointerDown(PointerEvent& event) { OnDrag(event); }
    void OnDrag(PointerEvent& event);

private:
    float value_ = -1, size_ = 1;
};

}  // namespace Korrund
