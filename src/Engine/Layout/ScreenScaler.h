#pragma once

#include "Engine/Component.h"
#include "base/Geometry.h"

namespace Corvane {

// On a root canvas: makes the interface larger or smaller with the screen.
class ScreenScaler : public Component {
public:
    Vec2 referenceResolution{1080, 1920};  // units; what the interface was drawn for
    float match = 0;                       // 0: its width fills the screen; 1: its height does

    void Enabled() { Apply(); }
    void LateUpdate() { Apply(); }

protected:
    virtual float ScaleFactor(Vec2 screen) const;  // pixels for a unit

private:
    void Apply();
};

}  // namespace Corvane
