/*
 * Lets scene components draw their design aids through one painter object in the persistent scene.
 * Each frame the painter gathers the IAuthored components of all open scenes and calls the active
 * ones, which can use Outline and Box to draw lines.
 */
#include "Corvane.Runtime/foundation/debugging/AuthoringView.h"

#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class AidPainter : public Component {
public:
    void LateUpdate() {
        std::vector<IAuthored*> all;
        for (const auto& scene : Scenes::Open())
            for (const auto& root : scene->Roots()) root->CollectInChildren(all);
        for (IAuthored* one : all)
            if (dynamic_cast<Component&>(*one).IsActive()) one->DrawAuthoringAids();
    }
};

Ref<AidPainter> aidPainter;

}  // namespace

void AuthoringView::SwitchOn() {
    // A second call changes nothing, so aids are never drawn twice.
    if (!aidPainter) aidPainter = &Scenes::Persistent().AddObject("AuthoringView").Add<AidPainter>();
}

bool AuthoringView::IsOn() {
    return static_cast<bool>(aidPainter);
}

void AuthoringView::Outline(std::span<const Vec3> corners, Color color) {
    // The remainder closes the shape: with 4 corners, the last line joins 3 to 0.
    for (std::size_t i = 0; i < corners.size(); i++)
        DebugExtension::DebugLine(corners[i], corners[(i + 1) % corners.size()], color);
}

void AuthoringView::Box(Vec3 centre, Vec3 size, Color color) {
    // Bits 1, 2 and 4 choose the positive side in x, y and z. Corner 5 lies at +x, -y, +z.
    const auto corner = [&](int bits) {
        const auto half = [bits](int bit, float length) { return (bits & bit ? length : -length) / 2; };
        return centre + Vec3{half(1, size.x), half(2, size.y), half(4, size.z)};
    };
    // Draws from the negative to the positive side only, which gives each of the 12 edges once.
    for (int from = 0; from < 8; from++)
        for (const int axis : {1, 2, 4})
            if (!(from & axis)) DebugExtension::DebugLine(corner(from), corner(from | axis), color);
}

}  // namespace Corvane
