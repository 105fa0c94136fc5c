#pragma once

#include <optional>

#include "base/Geometry.h"

namespace Corvane {

class Camera;
class Transform;

// Between points of the screen and points in an element's plane, in the element's own coordinates. The camera is that
// through which the element is seen; null where world points are screen pixels (Canvas::EventCamera).
//
// Nothing when the element is seen from its edge or has shrunk to nothing.
std::optional<Vec2> ScreenToElement(const Transform& place, Vec2 screen, const Camera* camera);
Vec2 ElementToScreen(const Transform& place, Vec2 local, const Camera* camera);

}  // namespace Corvane
