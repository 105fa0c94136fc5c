#pragma once

#include "base/Geometry.h"

namespace Corvane {

// Shapes made of lines, for the current frame. Points, circles and spheres stand around their position; where it says
// so, a colour of zeros counts as white.
class DebugExtension {
public:
    static void DebugPoint(Vec3 position, float scale, Color color);  // a cross; zeros: white
    static void DebugLine(Vec3 start, Vec3 end, Color color);
    static void DebugCircle(Vec3 position, float radius, Color color);  // lies flat, around the y axis; zeros: white
    static void DebugWireSphere(Vec3 position, float radius, Color color);
};

}  // namespace Corvane
