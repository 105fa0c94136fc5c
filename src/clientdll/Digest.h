#pragma once

#include <span>
#include <string>
#include <string_view>

namespace Korrund {

std::string Hex(std::span<const unsigned char> bytes);

// SHA-256 in hexadecimal digits.
std::string Digest(std::string_view text);

// A random secret of 64 hexadecimal digits.
std::string Secret();

}  // namespace Korrund
