#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Template.h"

namespace Corvane {

// Replaces each {blank} in a text: by the recipe's value of that name, or by a colour of the theme ("amber-2").
// `light`, `mid` and `dark` are the colours of the recipe's `look`. {mix light 72 mid} is 72 % light and 28 % mid.
// Throws an Error for an unknown name.
std::string FillBlanks(std::string_view text, const Values& values);

std::vector<std::string> Words(std::string_view text);  // splits the text at blanks and line ends

}  // namespace Corvane
