#pragma once

#include <optional>

#include "base/Geometry.h"

namespace Corvane {

class Camera;
class Transform;

// Convert between points of the screen and points in an element's plane, in the element's own coordinates. `camera` is
// the one that shows the element; null where world points are screen pixels (Canvas::EventCamera).
//
// Return nothing when the element is seen edge-on or has no size.
std::optional<Vec2> ScreenToElement(const Transform& place, Vec2 screen, const Camera* camera);
Vec2 ElementToScreen(const Transform& place, Vec2 local, const Camera* camera);

}  // namespace Corvane
