#pragma once

#include <string>

#include "Engine/Ref.h"

namespace Corvane {

class SceneObject;

// A canvas above everything that the game draws, for what the device or another company shows.
SceneObject& AddDeviceCanvas(std::string name);

// A part of it, placed from the upper edge down: as wide as the screen but for the margin at each side.
SceneObject& AddFromTop(SceneObject& parent, std::string name, float margin, float top, float height);

}  // namespace Corvane
