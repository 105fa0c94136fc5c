#pragma once

#include "Engine/SceneObject.h"

namespace Korrund {

struct FigureKit;

constexpr float towerShadowRadius = 88;

// Adds a disc under the object that only the shadow map shows: it darkens the floor and nothing else, and overlapping
// shadows don't add up. The radius is in pixels of the designed screen. Returns the disc's object, which may be scaled.
SceneObject& AddGroundShadow(SceneObject& object, const FigureKit& kit, float radius);

}  // namespace Korrund
