#pragma once

namespace Corvane {
class SceneObject;
}

namespace Korrund {

// Makes every other row of a long list a little darker. The row needs a child named "plate".
void Stripe(Corvane::SceneObject& row, int index);

}  // namespace Korrund
