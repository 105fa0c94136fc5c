/*
 * Converts between the local space of scene objects and positions or rectangles on the screen. The
 * conversions look up the outermost canvas with GetCanvas and take the camera from it, and the
 * rectangle methods fall back to the main camera when there is no canvas. A canvas may have no
 * event camera, which is a valid case and not a failure. Under a canvas, rectangles are also
 * flipped between y down and y up.
 */
#include "Corvane.Runtime/foundation/Utilities.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Canvas.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {
namespace {

// Accepts the two corners in any order, since a rotated or mirrored object can swap them: (5, 8)
// and (2, 10) give x 2, y 8, width 3 and height 2.
Rect Around(Vec3 a, Vec3 b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

}  // namespace

Canvas* Utilities::GetCanvas(const SceneObject& object) {
    Canvas* canvas = object.GetInParents<Canvas>();
    return canvas ? &canvas->Root() : nullptr;
}

Rect Utilities::ScreenSpaceToRectTransformSpace(const Rect& screenRect, const SceneObject& object) {
    Canvas* canvas = GetCanvas(object);
    const Camera* camera = canvas ? canvas->EventCamera() : Camera::Main();
    if (!canvas && !camera) return {};
    const auto height = static_cast<float>(System::ScreenHeight());
    // Flipping y also swaps the edges: on a screen 1080 high, a rectangle from y 100 to 150
    // becomes 930 to 980, so its far edge supplies the low corner.
    Vec3 low{screenRect.x, canvas ? height - screenRect.Top() : screenRect.y, 0};
    Vec3 high{screenRect.Right(), canvas ? height - screenRect.y : screenRect.Top(), 0};
    if (camera) {
        // The camera needs a depth to turn a screen point into a world point; the object's own
        // depth puts both corners level with it.
        if (canvas) low.z = high.z = camera->WorldToScreenPoint(object.Place().Position()).z;
        low = camera->ScreenToWorldPoint(low);
        high = camera->ScreenToWorldPoint(high);
    }
    return Around(object.Place().ToLocal(low), object.Place().ToLocal(high));
}

Rect Utilities::RectTransformToScreenSpace(const SceneObject& object) {
    Canvas* canvas = GetCanvas(object);
    const Camera* camera = canvas ? canvas->EventCamera() : Camera::Main();
    if (!canvas && !camera) return {};
    const Rect own = object.Place().GetRect();
    const Vec2 low = ElementToScreen(object.Place(), {own.x, own.y}, camera);
    const Vec2 high = ElementToScreen(object.Place(), {own.Right(), own.Top()}, camera);
    if (!canvas) return {low.x, low.y, high.x - low.x, high.y - low.y};
    const Vec2 size{std::abs(high.x - low.x), std::abs(high.y - low.y)};
    // Reverses the flip above: with height 1080, a lower edge at 930 and a size of 50, the result
    // is y 100.
    return {low.x, static_cast<float>(System::ScreenHeight()) - (low.y + size.y), size.x, size.y};
}

Vec2 Utilities::GetScreenPosition(const SceneObject& object) {
    if (object.Place().HasRect()) return GetScreenPosition(object, SpriteAlignment::Center);
    const Camera* camera = Camera::Main();
    return camera ? ElementToScreen(object.Place(), {}, camera) : Vec2();
}

Vec2 Utilities::GetScreenPosition(const SceneObject& object, SpriteAlignment position) {
    const Rect own = object.Place().GetRect();
    // Starts at the pivot, and each alignment below moves one coordinate only, so TopCenter keeps
    // the pivot's x.
    Vec2 local;
    if (position == SpriteAlignment::TopCenter) local.y = own.Top();
    if (position == SpriteAlignment::BottomCenter) local.y = own.y;
    if (position == SpriteAlignment::LeftCenter) local.x = own.x;
    if (position == SpriteAlignment::RightCenter) local.x = own.Right();
    Canvas* canvas = GetCanvas(object);
    return ElementToScreen(object.Place(), local, canvas ? canvas->EventCamera() : nullptr);
}

void Utilities::SetAtScreenPosition(SceneObject& object, Vec2 screenPosition) {
    Canvas* canvas = GetCanvas(object);
    if (!canvas) return;
    const Camera* camera = canvas->EventCamera();
    // Without a camera, screen coordinates serve directly as the position.
    if (!camera) {
        object.Place().SetPosition({screenPosition.x, screenPosition.y, 0});
        return;
    }
    const std::optional<Vec2> point = ScreenToElement(object.Place(), screenPosition, camera);
    // ScreenToElement answers in the object's local space, so the point goes through ToWorld
    // before the object is moved.
    object.Place().SetPosition(point ? object.Place().ToWorld({point->x, point->y, 0}) : Vec3());
}

}  // namespace Corvane
