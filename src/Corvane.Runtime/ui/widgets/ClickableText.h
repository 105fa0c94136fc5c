#pragma once

#include <string>

#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/Input/PointerEvent.h"
#include "base/Signal.h"

namespace Corvane {

class Label;

// Makes the links of the label on its object tappable. A text without links lets pointers pass.
class ClickableText : public RaycastTarget {
public:
    float maxClickDistance = 50;  // tolerance around a link in screen pixels

    // Sent with the point on the screen and the link's id.
    Signal<Vec3, const std::string&> onClick;

    void Created();
    bool IsHit(const SceneObject& object, Vec2 screen, Camera* camera) override;
    void OnPointerDown(PointerEvent&) {}  // takes the press: only then does OnPointerClick come here
    void OnPointerUp(PointerEvent& event);

private:
    Ref<Label> text_;
};

}  // namespace Corvane
