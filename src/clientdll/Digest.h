#pragma once

#include <string>
#include <string_view>

namespace Korrund {

// SHA-256 in hexadecimal digits.
std::string Digest(std::string_view text);

// 64 hexadecimal digits that nobody can guess.
std::string Secret();

}  // namespace Korrund
