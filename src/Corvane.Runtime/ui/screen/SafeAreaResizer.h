#pragma once

#include "Corvane.Runtime/foundation/ScreenInset.h"
#include "Engine/Platform.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// Moves an element's edges into the safe area of the screen. Edges that are inside stay where they are.
class SafeAreaResizer : public Component {
public:
    void ApplySafeArea();
    // Makes the element cover `target`. The safe area is applied again when the device is turned.
    void DisplayIntoRectangle(const SceneObject& target);

    void Created();
    void Started() { ApplySafeArea(); }
    void Update();

private:
    ScreenOrientation orientation_{};  // orientation at the last fit
    Vec2 offsetMin_, offsetMax_;       // offsets before any fit
};

// Its object exists on one platform only.
class EnableForPlatform : public Component {
public:
    RuntimePlatform platform = RuntimePlatform::Android;

    void Created() { Object().SetActive(platform == Platform::Facts().platform); }
};

}  // namespace Corvane
