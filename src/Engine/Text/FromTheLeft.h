#pragma once

#include <string>

#include "Engine/Text/Fonts.h"

namespace Corvane {

// A number whose sign or point has to lead, and would else stand behind it where text runs from the right.
inline std::string FromTheLeft(const std::string& number) {
    return Fonts::RightToLeft() && !number.empty() ? "\u200E" + number : number;
}

}  // namespace Corvane
