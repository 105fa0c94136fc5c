#pragma once

#include "Engine/Component.h"
#include "Engine/Parts.h"
#include "Engine/Ref.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// The buttons for spectators. A press on the field shows them, and after a while they slide out again, even while the
// match is paused. The component fills its window and needs a RaycastTarget beside it.
class CommandsPanel : public Component {
public:
    Ref<SceneObject> commands;
    PARTS(commands)
    Vec2 openPos{0, 0}, closePos{-200, 0};

    void ResetAutoHide();  // shows the buttons and restarts the timer
    void HideCommands() { timeToHide_ = 0; }
    void ToggleCommands() { timeToHide_ >= 0 ? HideCommands() : ResetAutoHide(); }
    MESSAGES(ResetAutoHide, HideCommands, ToggleCommands)

    void Enabled();
    void Update();
    void OnPointerDown(PointerEvent& event);

private:
    float timeToHide_ = -1;  // remaining seconds; negative while sliding out and afterwards
};

}  // namespace Korrund
