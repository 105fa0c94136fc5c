/*
 * Fits the first child by its local scale alone, so the child's own layout size stays as it was
 * made.
 */
#include "Corvane.Runtime/ui/theme/ScaledContent.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ScaledContent::RectChanged() {
    if (!Object().ChildCount()) return;
    Transform& content = Object().Child(0).Place();
    const Vec2 size = content.GetRect().Size(), room = Object().Place().GetRect().Size();
    if (size.x <= 0 || size.y <= 0) return;
    // A child of 100 by 200 in a room of 50 by 150 gets 0.5 by width, or 0.75 to cover.
    const float scale = covers ? std::max(room.x / size.x, room.y / size.y) : room.x / size.x;
    content.SetLocalScale({scale, scale, 1});
}

ELEMENT(ScaledContent).Value("covers", &ScaledContent::covers);

}  // namespace Corvane
