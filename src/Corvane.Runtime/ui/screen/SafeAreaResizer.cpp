/*
 * Fits an element into the safe area by changing its offsets. Every fit starts from the stored
 * unfitted offsets, so repeated fits don't add up. Update() fits again when the orientation
 * differs from that of the last fit.
 */
#include "Corvane.Runtime/ui/screen/SafeAreaResizer.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SafeAreaResizer::Created() {
    offsetMin_ = Object().Place().OffsetMin();
    offsetMax_ = Object().Place().OffsetMax();
}

void SafeAreaResizer::Update() {
    if (System::GetOrientation() != orientation_) ApplySafeArea();
}

void SafeAreaResizer::ApplySafeArea() {
    Transform& place = Object().Place();
    // Restored before measuring, or `own` would already contain the previous fit.
    place.SetOffsets(offsetMin_, offsetMax_);
    const Rect safe = Utilities::ScreenSpaceToRectTransformSpace(System::GetScreenSafeArea(), Object());
    const Rect own = place.GetRect();
    orientation_ = System::GetOrientation();
    // Low edges move only inwards: with safe.x at 40, an edge at 0 moves by 40, while one at 50
    // gives -10 and stays. High edges mirror this.
    const Vec2 low{std::max(safe.x - own.x, 0.0f), std::max(safe.y - own.y, 0.0f)};
    const Vec2 high{std::min(safe.Right() - own.Right(), 0.0f), std::min(safe.Top() - own.Top(), 0.0f)};
    place.SetOffsets(offsetMin_ + low, offsetMax_ + high);
}

void SafeAreaResizer::DisplayIntoRectangle(const SceneObject& target) {
    Transform& place = Object().Place();
    const Rect area = target.Place().GetRect(), own = place.GetRect();
    const Vec3 low = place.ToLocal(target.Place().ToWorld({area.x, area.y, 0}));
    const Vec3 high = place.ToLocal(target.Place().ToWorld({area.Right(), area.Top(), 0}));
    // The result becomes the new unfitted position, so the next fit starts from the target's
    // rectangle.
    offsetMin_ = place.OffsetMin() + Vec2{low.x - own.x, low.y - own.y};
    offsetMax_ = place.OffsetMax() + Vec2{high.x - own.Right(), high.y - own.Top()};
    place.SetOffsets(offsetMin_, offsetMax_);
}

ELEMENT(SafeAreaResizer);
ELEMENT(EnableForPlatform).Value("platform", &EnableForPlatform::platform);

}  // namespace Corvane
