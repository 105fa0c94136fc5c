#pragma once

namespace Corvane {
class SceneObject;
}

namespace Korrund {

// In a long list on a sheet every other row is a little darker. The row has a "plate".
void Stripe(Corvane::SceneObject& row, int index);

}  // namespace Korrund
