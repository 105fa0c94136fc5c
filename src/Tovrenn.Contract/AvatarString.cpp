/*
 * Packs a name, an address and an id into one Base64 text and takes them apart again. Encoding
 * joins them with bars and then swaps three Base64 characters; decoding undoes both steps in
 * reverse order. Each getter decodes the whole text anew.
 */
#include "Tovrenn.Contract/AvatarString.h"

#include <string_view>

#include "base/Base64.h"

namespace Korrund {
namespace {

// Paired by position, so both must have the same length and order: "+" becomes "-", "/" becomes
// "_" and "=" a space.
constexpr std::string_view usual = "+/=", inAvatars = "-_ ";

std::string Exchange(std::string text, std::string_view from, std::string_view to) {
    for (char& c : text)
        if (const std::size_t place = from.find(c); place != from.npos) c = to[place];
    return text;
}

std::string PartOf(const std::string& avatar, std::string AvatarStringUtil::Parts::*part) {
    const auto parts = AvatarStringUtil::Decode(avatar);
    return parts ? *parts.*part : "";
}

}  // namespace

std::string AvatarStringUtil::Encode(const std::string& name, const std::string& url, const std::string& id) {
    const std::string text = name + "|" + url + "|" + id;
    return Exchange(EncodeBase64({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}), usual, inAvatars);
}

std::optional<AvatarStringUtil::Parts> AvatarStringUtil::Decode(const std::string& avatar) {
    const auto bytes = DecodeBase64(Exchange(avatar, inAvatars, usual));
    if (!bytes) return std::nullopt;
    const std::string text(bytes->begin(), bytes->end());
    // From the right: a name may contain a bar, an address and an id can't.
    const std::size_t id = text.rfind('|');
    // A bar at 0 has nothing before it, and id - 1 would wrap round and find the same bar again.
    // "a|b|url|7" has its last bars at 3 and 7, which gives "a|b", "url" and "7".
    const std::size_t url = id == text.npos || id == 0 ? text.npos : text.rfind('|', id - 1);
    if (url == text.npos) return std::nullopt;
    return Parts{text.substr(0, url), text.substr(url + 1, id - url - 1), text.substr(id + 1)};
}

std::string AvatarStringUtil::GetNameFromAvatar(const std::string& avatar) {
    return PartOf(avatar, &Parts::name);
}
std::string AvatarStringUtil::GetUrlFromAvatar(const std::string& avatar) {
    return PartOf(avatar, &Parts::url);
}
std::string AvatarStringUtil::GetIDFromAvatar(const std::string& avatar) {
    return PartOf(avatar, &Parts::id);
}

}  // namespace Korrund
