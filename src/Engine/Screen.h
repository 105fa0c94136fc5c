#pragma once

#include "base/Geometry.h"

namespace Corvane {

// The screen in pixels. Screen points go from the lower left corner, x right and y up.
class Screen {
public:
    static int Width();
    static int Height();
    static void SetSize(int width, int height);  // called by the owner of the window
    static float Dpi();                          // 0 when it isn't known
    static void SetDpi(float dpi);
};

}  // namespace Corvane
