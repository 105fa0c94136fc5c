#pragma once

#include "Engine/SceneObject.h"

namespace Korrund {

struct FigureKit;

constexpr float towerShadowRadius = 88;

// A disc under the object that only the shadow map sees: it darkens the floor and nothing else, and no more where it
// meets another one. The radius is in pixels of the designed screen. Answers the disc's object, which may be scaled.
Corvane::SceneObject& AddGroundShadow(Corvane::SceneObject& object, const FigureKit& kit, float radius);

}  // namespace Korrund
