#pragma once

#include <string>

#include "Engine/Ref.h"

namespace Corvane {

class SceneObject;

// Adds a canvas above the whole game, for notices of the device and of other companies.
SceneObject& AddDeviceCanvas(std::string name);

// Adds an element that is placed from the upper edge down. It is as wide as the screen, less `margin` at each side.
SceneObject& AddFromTop(SceneObject& parent, std::string name, float margin, float top, float height);

}  // namespace Corvane
