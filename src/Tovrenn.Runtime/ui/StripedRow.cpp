#include "Tovrenn.Runtime/ui/StripedRow.h"

#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"

namespace Korrund {

void Stripe(SceneObject& row, int index) {
    constexpr Color colorA{1, 1, 1, 1}, colorB{1, 0.965f, 0.89f, 1};
    row.FindBelow("plate")->Get<Graphic>()->SetColor(index % 2 == 0 ? colorA : colorB);
}

}  // namespace Korrund
