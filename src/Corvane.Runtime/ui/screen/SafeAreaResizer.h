#pragma once

#include "Corvane.Runtime/foundation/ScreenInset.h"
#include "Engine/SceneObject.h"
#include "Engine/Platform.h"

namespace Corvane {

// Draws an element's edges into the part of the screen that nothing covers. Edges that are inside stay where they are.
class SafeAreaResizer : public Component {
public:
    void ApplySafeArea();
    // Covers that element from now on; the safe area is seen to at the next turn of the device.
    void DisplayIntoRectangle(const SceneObject& target);

    void Created();
    void Started() { ApplySafeArea(); }
    void Update();

private:
    ScreenOrientation orientation_{};  // at the last fit
    Vec2 offsetMin_, offsetMax_;       // before any fit
};

// Its object is there on one platform only.
class EnableForPlatform : public Component {
public:
    RuntimePlatform platform = RuntimePlatform::Android;

    void Created() { Object().SetActive(platform == Platform::Facts().platform); }
};

}  // namespace Corvane
