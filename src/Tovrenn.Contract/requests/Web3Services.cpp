/*
 * Translates between token numbers, which the services write in decimal, and the hexadecimal call
 * data of a burning transaction. BurnCall and BurntToken share Rewrite, which works on digits
 * because 256 bits exceed the built-in integers. Invalid input gives nullopt.
 */
#include "Tovrenn.Contract/requests/Web3Services.h"

#include <algorithm>

#include "base/Json.h"

namespace Korrund {

RECORD(Token)
RECORD(PlayerTrack)
RECORD(TokenResponse)
RECORD(AvatarInventoryResponse)
RECORD(VNTRPriceResponse)
RECORD(ChainItemAttribute)
RECORD(ChainItem)
RECORD(ChainPageEnd)
RECORD(ChainPage)
RECORD(WalletLogin)
RECORD(WalletSession)
RECORD(WalletAccess)
RECORD(WalletMessage)
RECORD(WalletTransaction)

namespace {

constexpr std::string_view hexadecimal = "0123456789abcdef", decimal = hexadecimal.substr(0, 10);
constexpr std::string_view burn = "0x42966c68";  // selector of the contracts' function burn(uint256)
constexpr std::size_t digitsOfNumber = 64;       // hexadecimal ones, of 256 bits

// Converts a whole number to other digits, without leading zeros; nothing for an invalid number.
std::optional<std::string> Rewrite(std::string_view number, std::string_view from, std::string_view to) {
    // Each new digit multiplies the number so far by the old base and adds itself. "255" to
    // hexadecimal: {2}, then 25 as {9, 1}, then 255 as {15, 15}, written "ff".
    std::vector<std::size_t> places;  // the lowest first
    for (const char c : number) {
        std::size_t carry = from.find(c);
        if (carry == from.npos) return std::nullopt;
        for (std::size_t& place : places) {
            carry += place * from.size();
            place = carry % to.size();
            carry /= to.size();
        }
        // Zero adds no place, so leading zeros vanish and the number 0 becomes an empty text.
        for (; carry > 0; carry /= to.size()) places.push_back(carry % to.size());
    }
    std::string written;
    for (auto place = places.rbegin(); place != places.rend(); ++place) written += to[*place];
    return written;
}

}  // namespace

std::optional<std::string> BurnCall(std::string_view tokenId) {
    // 2^256 has 78 decimal digits. Larger numbers of that length are caught after the conversion.
    constexpr std::size_t longest = 78;
    if (tokenId.empty() || tokenId.size() > longest) return std::nullopt;
    const auto digits = Rewrite(tokenId, decimal, hexadecimal);
    if (!digits || digits->size() > digitsOfNumber) return std::nullopt;
    // Token "255" gives the selector, 62 zeros and "ff".
    return std::string(burn) + std::string(digitsOfNumber - digits->size(), '0') + *digits;
}

std::optional<std::string> BurntToken(std::string_view callData) {
    if (!callData.starts_with(burn) || callData.size() != burn.size() + digitsOfNumber) return std::nullopt;
    const auto tokenId = Rewrite(callData.substr(burn.size()), hexadecimal, decimal);
    // Zero comes back from Rewrite as an empty text; nullopt differs from "" and is passed on.
    return tokenId == "" ? "0" : tokenId;
}

std::string ChainItem::Rarity() const {
    // The value is raw JSON: a quoted text must be parsed, while a number is returned as written.
    const std::string value = attributes.empty() ? "" : attributes.front().value.text;
    return value.starts_with('"') ? FromJson<std::string>(value) : value;
}

}  // namespace Korrund
