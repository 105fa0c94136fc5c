#include "Corvane.Runtime/ui/theme/ScaledContent.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ScaledContent::RectChanged() {
    if (!Object().ChildCount()) return;
    Transform& content = Object().Child(0).Place();
    const float width = content.GetRect().width;
    if (width <= 0) return;
    const float scale = Object().Place().GetRect().width / width;
    content.SetLocalScale({scale, scale, 1});
}

ELEMENT(ScaledContent);

}  // namespace Corvane
