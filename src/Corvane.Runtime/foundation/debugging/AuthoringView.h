#pragma once

#include <span>

#include "base/Geometry.h"

namespace Corvane {

// A component that draws aids for designers of scenes.
class IAuthored {
public:
    virtual ~IAuthored() = default;
    virtual void DrawAuthoringAids() = 0;  // called each frame; draws with DebugExtension
};

// Draws the aids of all active components over the game: `./play --authoring`. Costs nothing while it is off.
class AuthoringView {
public:
    static void SwitchOn();
    static bool IsOn();

    static void Outline(std::span<const Vec3> corners, Color color);  // closed
    static void Box(Vec3 centre, Vec3 size, Color color);
};

}  // namespace Corvane
