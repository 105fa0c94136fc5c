/*
 * Converts through one matrix from element to screen: forwards by applying it, backwards by
 * solving its x and y part for the point.
 */
#include "Engine/ScreenPoint.h"

#include "Engine/Camera.h"
#include "Engine/Transform.h"

namespace Corvane {
namespace {

Matrix ToScreen(const Transform& place, const Camera* camera) {
    return camera ? camera->WorldToScreen() * place.World() : place.World();
}

}  // namespace

std::optional<Vec2> ScreenToElement(const Transform& place, Vec2 screen, const Camera* camera) {
    const Matrix to = ToScreen(place, camera);
    const float area = to.x.x * to.y.y - to.x.y * to.y.x;
    if (area == 0) return std::nullopt;
    const Vec2 way{screen.x - to.origin.x, screen.y - to.origin.y};
    // Cramer's rule. For an element at (100, 50) with scale 2, the screen point (140, 90) gives
    // way = (40, 40), area = 4 and the result (80 / 4, 80 / 4) = (20, 20).
    return Vec2{(way.x * to.y.y - way.y * to.y.x) / area, (way.y * to.x.x - way.x * to.x.y) / area};
}

Vec2 ElementToScreen(const Transform& place, Vec2 local, const Camera* camera) {
    const Vec3 point = ToScreen(place, camera).Point({local.x, local.y, 0});
    return {point.x, point.y};
}

}  // namespace Corvane
