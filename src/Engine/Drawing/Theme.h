#pragma once

#include <optional>
#include <string_view>

#include "Engine/Drawing/Plate.h"

namespace Corvane {

// The looks that all screens share, by name. A missing name gives a warning and a conspicuous stand-in.
class Theme {
public:
    // "button.primary", "panel", "row.paper", "bar.gold", …: the table in Theme.cpp lists them.
    static const Plate& FindPlate(std::string_view name);
    // "ink", "amber-2", "rare-1", …, or a colour as "#rrggbb" or "#rrggbbaa".
    static Color FindColor(std::string_view name);
    static std::optional<Color> ReadColor(std::string_view name);  // without a warning

    // The plate's look while it is pressed. The element itself moves its upper edge down by PressDepth(); the foot
    // stays.
    static Plate Pressed(const Plate& plate);
    static float PressDepth(const Plate& plate);
    static constexpr Color pressedTint{0.93f, 0.93f, 0.93f, 1};  // tint of a pressed plate and of its contents
    static Plate Off(const Plate& plate);                        // the plate's look while it is disabled
    // The plate with a glow around it, for the one button that matters now.
    static Plate Lit(const Plate& plate);
    // Interpolates between two looks; `part` is 0 to 1.
    static Plate Between(const Plate& from, const Plate& to, float part);
};

}  // namespace Corvane
