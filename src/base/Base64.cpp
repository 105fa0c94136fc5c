/*
 * Converts bytes to Base64 text and back, with the standard digits and = as padding.
 */
#include "base/Base64.h"

namespace Corvane {
namespace {

constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

std::string EncodeBase64(std::span<const std::uint8_t> bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t group = 0;
        for (std::size_t j = 0; j < 3; j++) group = group << 8 | (i + j < bytes.size() ? bytes[i + j] : 0u);
        // With one byte left over, i + j <= size holds for j = 0 and 1, which gives two digits and
        // two =. With two bytes left over it gives three digits and one =.
        for (std::size_t j = 0; j < 4; j++) text += i + j <= bytes.size() ? Digits[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::optional<std::vector<std::uint8_t>> DecodeBase64(std::string_view text) {
    if (text.size() % 4) return {};
    for (int i = 0; i < 2 && text.ends_with('='); i++) text.remove_suffix(1);
    std::vector<std::uint8_t> bytes;
    std::uint32_t bits = 0;
    int held = 0;
    for (const char c : text) {
        const std::size_t digit = Digits.find(c);
        if (digit == std::string_view::npos) return {};
        bits = bits << 6 | static_cast<std::uint32_t>(digit);
        held += 6;
        // Bits that don't fill a byte at the end are dropped: two digits hold 12 bits and give one
        // byte.
        if (held < 8) continue;
        held -= 8;
        bytes.push_back(static_cast<std::uint8_t>(bits >> held));
    }
    return bytes;
}

}  // namespace Corvane
