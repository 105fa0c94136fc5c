/*
 * Breaks points, circles and spheres into straight segments and passes them to the registered
 * DebugRenderInterface, which is created on first use. No state is kept here. That component
 * buffers the lines and clears them at the end of the frame, so a lasting shape must be requested
 * again frame by frame.
 */
#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"

#include <cmath>
#include <numbers>

#include "Corvane.Runtime/foundation/debugging/DebugRenderInterface.h"

namespace Corvane {
namespace {

// The four channels must all be near zero, so opaque black (0, 0, 0, 1) stays black.
Color WhiteIfUnset(Color color) {
    constexpr float nothing = 0.00001f;
    const bool isUnset = std::abs(color.r) < nothing && std::abs(color.g) < nothing && std::abs(color.b) < nothing &&
                         std::abs(color.a) < nothing;
    return isUnset ? Color() : color;
}

// A point of a circle around the origin, in the plane of the two axes.
Vec3 OnCircle(Vec3 first, Vec3 second, float radius, int degrees) {
    const float angle = static_cast<float>(degrees) * std::numbers::pi_v<float> / 180;
    return first * (std::cos(angle) * radius) + second * (std::sin(angle) * radius);
}

constexpr Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};

}  // namespace

void DebugExtension::DebugPoint(Vec3 position, float scale, Color color) {
    DebugRenderInterface& lines = DebugRenderInterface::Registered();
    // Centred by starting half a length out: scale 2 at y = 5 gives a ray from 6 down to 4.
    for (const Vec3 axis : {up, right, forward})
        lines.DrawRay(position + axis * (scale / 2), axis * -scale, WhiteIfUnset(color));
}

void DebugExtension::DebugLine(Vec3 start, Vec3 end, Color color) {
    DebugRenderInterface::Registered().DrawLine(start, end, color);
}

void DebugExtension::DebugCircle(Vec3 position, float radius, Color color) {
    DebugRenderInterface& lines = DebugRenderInterface::Registered();
    Vec3 last = position + OnCircle(right, forward, radius, 0);
    // The pass at 0 degrees draws a line of no length; the 90 after it close the circle at 360.
    for (int degrees = 0; degrees <= 360; degrees += 4) {
        const Vec3 next = position + OnCircle(right, forward, radius, degrees);
        lines.DrawLine(last, next, WhiteIfUnset(color));
        last = next;
    }
}

void DebugExtension::DebugWireSphere(Vec3 position, float radius, Color color) {
    DebugRenderInterface& lines = DebugRenderInterface::Registered();
    constexpr Vec3 planes[][2] = {{up, forward}, {right, forward}, {right, up}};
    constexpr int step = 10;
    // 36 steps in three planes make 108 lines a sphere.
    for (int degrees = step; degrees <= 360; degrees += step)
        for (const auto& [first, second] : planes)
            lines.DrawLine(position + OnCircle(first, second, radius, degrees - step),
                           position + OnCircle(first, second, radius, degrees), color);
}

}  // namespace Corvane
