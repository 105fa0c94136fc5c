#pragma once

#include "base/Namespaces.h"

namespace Corvane {
class SceneObject;
}

namespace Korrund {

// Makes every other row of a long list a little darker. The row needs a child named "plate".
void Stripe(SceneObject& row, int index);

}  // namespace Korrund
