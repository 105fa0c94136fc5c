#pragma once

#include "Engine/Component.h"

namespace Corvane {

// Its first child was made for one size, as card faces are, and is shown as wide as this object.
class ScaledContent : public Component {
public:
    void Enabled() { RectChanged(); }
    void RectChanged();
};

}  // namespace Corvane
