#pragma once

#include "Engine/Component.h"
#include "Engine/Parts.h"
#include "Engine/Ref.h"
#include "Engine/SceneObject.h"

namespace Korrund {

// The buttons of who only looks on. A press on the field calls them, and after a while they slide away again, also
// while the match stands still. It fills its window and needs a RaycastTarget beside it.
class CommandsPanel : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> commands;
    PARTS(commands)
    Corvane::Vec2 openPos{0, 0}, closePos{-200, 0};

    void ResetAutoHide();  // shows them
    void HideCommands() { timeToHide_ = 0; }
    void ToggleCommands() { timeToHide_ >= 0 ? HideCommands() : ResetAutoHide(); }
    MESSAGES(ResetAutoHide, HideCommands, ToggleCommands)

    void Enabled();
    void Update();
    void OnPointerDown(Corvane::PointerEvent& event);

private:
    float timeToHide_ = -1;  // seconds
};

}  // namespace Korrund
