#pragma once

#include "Engine/Component.h"

namespace Korrund {

// Paints the valley that a wide window shows at both sides of the screen, once for each size.
class WindowSides : public Corvane::Component {
public:
    void Update();

private:
    bool Paint();  // false while pictures are still on their way

    int paintedHeight_ = 0;
    double nextTry_ = 0;
};

}  // namespace Korrund
