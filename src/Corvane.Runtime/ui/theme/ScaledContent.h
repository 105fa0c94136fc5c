#pragma once

#include "Engine/Component.h"

namespace Corvane {

// Its first child was made for one size, as card faces are, and is shown as wide as this object; or so large that it
// covers all of it.
class ScaledContent : public Component {
public:
    bool covers = false;

    void Enabled() { RectChanged(); }
    void RectChanged();
};

}  // namespace Corvane
