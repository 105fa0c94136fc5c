#pragma once

#include <string>

namespace Korrund {

// Formats the links in a text as links.
std::string StyleLinks(std::string text);

}  // namespace Korrund
