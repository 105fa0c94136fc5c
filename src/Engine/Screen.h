#pragma once

#include "base/Geometry.h"

namespace Corvane {

// The screen in pixels. Screen points go from the lower left corner, x right and y up.
class Screen {
public:
    static int Width();
    static int Height();
    static void SetSize(int width, int height);  // by whoever owns the window
    static float Dpi();                          // 0 when the device doesn't say
    static void SetDpi(float dpi);
};

}  // namespace Corvane
