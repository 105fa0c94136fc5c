#pragma once

#include <optional>
#include <string_view>

#include "Engine/Drawing/Plate.h"

namespace Corvane {

// The looks that all screens share, by name. A name that isn't there gives a warning and something that nobody
// overlooks.
class Theme {
public:
    // "button.primary", "panel", "row.paper", "bar.gold", …: the table in Theme.cpp lists them.
    static const Plate& FindPlate(std::string_view name);
    // "ink", "amber-2", "rare-1", …, or a colour as "#rrggbb" or "#rrggbbaa".
    static Color FindColor(std::string_view name);
    static std::optional<Color> ReadColor(std::string_view name);  // without a warning

    // The same plate under a finger. The element itself moves its upper edge down by PressDepth(); the foot stays.
    static Plate Pressed(const Plate& plate);
    static float PressDepth(const Plate& plate);
    static constexpr Color pressedTint{0.93f, 0.93f, 0.93f, 1};  // of the plate and what stands on it
    static Plate Off(const Plate& plate);                        // the same plate in grey: it can't be used
    // The same plate with lantern light around it: the one thing to do now.
    static Plate Lit(const Plate& plate);
    // On the way from one look to another, 0 to 1.
    static Plate Between(const Plate& from, const Plate& to, float part);
};

}  // namespace Corvane
