#pragma once

#include "Engine/Component.h"

namespace Corvane {

// Scales its first child, which was made for one size (as card faces are), to this object's width, or so that it covers
// this object.
class ScaledContent : public Component {
public:
    bool covers = false;

    void Enabled() { RectChanged(); }
    void RectChanged();
};

}  // namespace Corvane
