/*
 * Creates the canvases that lie above the game, and the elements that hang from their upper edge.
 */
#include "FirebaseWrapper.Runtime/device/DeviceCanvas.h"

#include "Engine/Canvas.h"
#include "Engine/Layout/ScreenScaler.h"
#include "Engine/Scenes.h"

namespace Corvane {

SceneObject& AddDeviceCanvas(std::string name) {
    SceneObject& root = Scenes::Persistent().AddObject(std::move(name));
    auto& canvas = root.Add<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingOrder = 30000;
    root.Add<ScreenScaler>();
    canvas.FitToScreen();
    return root;
}

SceneObject& AddFromTop(SceneObject& parent, std::string name, float margin, float top, float height) {
    SceneObject& object = parent.AddChild(std::move(name));
    object.Place().SetAnchors({0, 1}, {1, 1});
    // Offsets count upwards from the parent's upper edge: top 700 and height 90 span from -790 to
    // -700.
    object.Place().SetOffsets({margin, -top - height}, {-margin, -top});
    return object;
}

}  // namespace Corvane
