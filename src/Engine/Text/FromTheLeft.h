#pragma once

#include <string>

#include "Engine/Text/Fonts.h"

namespace Corvane {

// Keeps the sign or point in front of a number within text that runs from right to left.
inline std::string FromTheLeft(const std::string& number) {
    return Fonts::RightToLeft() && !number.empty() ? "\u200E" + number : number;
}

}  // namespace Corvane
