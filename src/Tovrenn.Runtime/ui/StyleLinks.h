#pragma once

#include <string>

namespace Korrund {

// The links of a text in the look of links.
std::string StyleLinks(std::string text);

}  // namespace Korrund
