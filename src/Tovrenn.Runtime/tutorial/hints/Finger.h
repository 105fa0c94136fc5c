#pragma once

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"

namespace Korrund {

// Places the tip of a PointingFinger (templates/tutorial.xml) on a point of the screen. The hand comes from the lower
// right, or from another side near an edge of the screen.
inline void PlaceFinger(SceneObject& finger, Vec2 point) {
    const auto width = static_cast<float>(Screen::Width());
    const float room = width / 6;
    const Vec3 sides{point.x > width - room ? -1.0f : 1.0f, point.y < room ? -1.0f : 1.0f, 1};
    if (finger.Place().LocalScale() != sides) finger.Place().SetLocalScale(sides);
    if ((Utilities::GetScreenPosition(finger) - point).Length() > 0.1f) Utilities::SetAtScreenPosition(finger, point);
}

}  // namespace Korrund
