#pragma once

#include <string>
#include <string_view>

#include "base/Enum.h"
#include "base/Fields.h"
#include "base/Geometry.h"

namespace Corvane {

ENUM(ScreenOrientation, Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight)

// What is taken from each edge of the screen, in pixels.
struct ScreenInset {
    float top = 0, bottom = 0, left = 0, right = 0;
    FIELDS(ScreenInset, top, bottom, left, right)

    Rect ToSafeArea() const;                               // what remains, from the upper left corner, y down
    static ScreenInset FromString(std::string_view data);  // reads JSON; nothing for any other text
    std::string ToString() const;

    static void ForgetKnown();  // for tests: discards the stored insets
};

}  // namespace Corvane
