/*
 * Decides whether a screen point hits an invisible area, and makes small areas easier to hit.
 * IsHit() brings the point into the object's coordinates and tests it against the rectangle, which
 * Enlarge() may first grow to a minimum measured in pixels. TargetRaycaster limits hits to such
 * areas and can list those under a point.
 */
#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Screen.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {
namespace {

// Shared by all targets; 0 means not computed yet. A later change of the screen size has no effect
// until SetMinSize(0).
int minSize = 0;

}  // namespace

int RaycastTarget::MinSize() {
    if (minSize == 0) {
        const float part = static_cast<float>(std::min(Screen::Width(), Screen::Height())) / 6;
        // The smaller value wins: 320 dpi on a screen of 1080 by 1920 gives min(112, 180) = 112.
        // With a dpi of 0 the result is 180.
        minSize = static_cast<int>(std::nearbyint(std::min(Screen::Dpi() * 0.35f, part)));
        // the device doesn't tell its dpi: a part of the screen's size is used
        if (minSize == 0) minSize = static_cast<int>(std::nearbyint(part));
    }
    return minSize;
}

void RaycastTarget::SetMinSize(int pixels) {
    minSize = pixels;
}

Rect RaycastTarget::Enlarge(const SceneObject& object, const Rect& area, const Camera* camera) {
    const Vec2 low = ElementToScreen(object.Place(), {area.x, area.y}, camera);
    const Vec2 high = ElementToScreen(object.Place(), {area.Right(), area.Top()}, camera);
    const float width = std::abs(high.x - low.x), height = std::abs(high.y - low.y);
    // Written as a negation so that NaN is turned away along with 0, before the divisions.
    if (!(width > 0 && height > 0)) return area;
    const auto least = static_cast<float>(MinSize());
    // Each axis grows by itself and never shrinks. If 50 by 200 units cover 25 by 100 pixels and
    // the minimum is 100, the factors are 4 and 1, which gives 200 by 200.
    const Vec2 size = area.Size() * Vec2{std::max(least / width, 1.0f), std::max(least / height, 1.0f)};
    return {area.Center().x - size.x / 2, area.Center().y - size.y / 2, size.x, size.y};
}

bool RaycastTarget::IsHit(const SceneObject& object, Vec2 screen, Camera* camera) {
    const std::optional<Vec2> point = ScreenToElement(object.Place(), screen, camera);
    if (!point) return false;
    const Rect area = object.Place().GetRect();
    Canvas* canvas = object.GetInParents<Canvas>();
    // The root canvas decides the mode; without a canvas the area isn't enlarged.
    const bool grows = ensureMinSize && canvas && canvas->Root().mode != Canvas::Mode::World;
    return (grows ? Enlarge(object, area, camera) : area).Contains(*point);
}

bool TargetRaycaster::Accepts(const PointerTarget& target) const {
    return dynamic_cast<const RaycastTarget*>(&target);
}

std::vector<RaycastTarget*> TargetRaycaster::Raycast(Vec2 screen) const {
    std::vector<PointerHit> hits;
    Pointers::FindHits(screen, hits);
    std::vector<RaycastTarget*> targets;
    // Keeps the order of the hits and leaves out targets whose parent lookup yields another
    // raycaster.
    for (const PointerHit& hit : hits)
        if (RaycastTarget* target = hit.object->Get<RaycastTarget>();
            target && target->Object().GetInParents<TargetRaycaster>() == this)
            targets.push_back(target);
    return targets;
}

ELEMENT(RaycastTarget)
    .Value("ensureMinSize", &RaycastTarget::ensureMinSize)
    .Value("raycastTarget", &RaycastTarget::raycastTarget);
ELEMENT(TargetRaycaster);

}  // namespace Corvane
