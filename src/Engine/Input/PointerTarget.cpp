/*
 * Tests a screen point against the element's own rectangle; a point that can't be mapped onto the
 * element is a miss.
 */
#include "Engine/Input/PointerTarget.h"

#include "Engine/SceneObject.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {

bool PointerTarget::IsHit(const SceneObject& object, Vec2 screen, Camera* camera) {
    const std::optional<Vec2> point = ScreenToElement(object.Place(), screen, camera);
    return point && object.Place().GetRect().Contains(*point);
}

}  // namespace Corvane
