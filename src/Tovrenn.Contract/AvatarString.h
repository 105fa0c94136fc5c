#pragma once

#include <optional>
#include <string>

namespace Korrund {

// An avatar of a wallet as one text: its name, the address of its picture and its token id. It travels as any avatar
// does, behind a "#" (AvatarOf).
struct AvatarStringUtil {
    struct Parts {
        std::string name, url, id;
    };

    static std::string Encode(const std::string& name, const std::string& url, const std::string& id);
    static std::optional<Parts> Decode(const std::string& avatar);  // nothing for a text that is none

    // Empty for a text that is none.
    static std::string GetNameFromAvatar(const std::string& avatar);
    static std::string GetUrlFromAvatar(const std::string& avatar);
    static std::string GetIDFromAvatar(const std::string& avatar);
};

}  // namespace Korrund
