/*
 * Finds the link nearest to a released pointer and sends its id. Created stops the label from
 * taking pointers itself, so IsHit decides for the object, using the enlarged bounds of the whole
 * text. OnPointerUp then measures the single link areas in screen pixels, which keeps the
 * tolerance independent of the text's scale.
 */
#include "Corvane.Runtime/ui/widgets/ClickableText.h"

#include <algorithm>
#include <cmath>

#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"
#include "Engine/Text/Label.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

// The point's distance from the area, the larger of the horizontal and the vertical one; 0 within.
float Distance(Vec2 point, Vec2 low, Vec2 high) {
    // For an area from (10, 0) to (30, 10), the point (5, 20) is 5 away across and 10 away
    // upwards, so the result is 10.
    return std::max({low.x - point.x, point.x - high.x, low.y - point.y, point.y - high.y, 0.f});
}

}  // namespace

void ClickableText::Created() {
    text_ = Object().Get<Label>();
    if (text_) text_->raycastTarget = false;
}

bool ClickableText::IsHit(const SceneObject& object, Vec2 screen, Camera* camera) {
    if (!text_ || text_->Picture().links.empty()) return false;
    const std::optional<Vec2> point = ScreenToElement(object.Place(), screen, camera);
    return point && Enlarge(object, text_->Picture().bounds, camera).Contains(*point);
}

void ClickableText::OnPointerUp(PointerEvent& event) {
    // A drag is no tap, and neither is a release whose press began on another object.
    if (event.dragging || !text_ || !(event.pressHit.object == &Object())) return;
    const Camera* camera = event.pressHit.camera.Get();
    const TextPicture::Link* nearest = nullptr;
    float least = INFINITY;
    for (const TextPicture::Link& link : text_->Picture().links)
        for (const Rect& area : link.areas) {
            const Vec2 low = ElementToScreen(Object().Place(), {area.x, area.y}, camera);
            const Vec2 high = ElementToScreen(Object().Place(), {area.Right(), area.Top()}, camera);
            const float distance = Distance(event.position, low, high);
            // Of two links at the same distance, such as 0 where areas overlap, the earlier one
            // stays.
            if (distance < least) nearest = &link, least = distance;
        }
    if (!nearest || least > maxClickDistance) return;
    const std::string id = nearest->id;  // a copy: a handler may change the text
    onClick({event.position.x, event.position.y, 0}, id);
    LOG("Clicked on: " + id);
}

ELEMENT(ClickableText).With<Label>().Value("maxClickDistance", &ClickableText::maxClickDistance);

}  // namespace Corvane
