#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Template.h"

namespace Corvane {

// Replaces each {blank} of a text: by the recipe's value of that name; by a colour of the theme ("amber-2"); `light`,
// `mid` and `dark` are those of the recipe's `look`; {mix light 72 mid} is 72 % light with the rest mid.
// Throws an Error for a name that nobody knows.
std::string FillBlanks(std::string_view text, const Values& values);

std::vector<std::string> Words(std::string_view text);  // what blanks and line ends separate

}  // namespace Corvane
