#pragma once

#include "Engine/Component.h"

namespace Korrund {

// Paints the picture at both sides of the screen in a wide window, once for each size.
class WindowSides : public Component {
public:
    void Update();

private:
    bool Paint();  // returns false while its pictures are loading

    int paintedHeight_ = 0;
    double nextTry_ = 0;
};

}  // namespace Korrund
