#pragma once

#include <optional>
#include <string>

namespace Korrund {

// A wallet's avatar as one text: its name, the address of its picture and its token id. It is sent like any avatar,
// behind a "#" (AvatarOf).
struct AvatarStringUtil {
    struct Parts {
        std::string name, url, id;
    };

    static std::string Encode(const std::string& name, const std::string& url, const std::string& id);
    static std::optional<Parts> Decode(const std::string& avatar);  // nothing for an invalid text

    // Empty for an invalid text.
    static std::string GetNameFromAvatar(const std::string& avatar);
    static std::string GetUrlFromAvatar(const std::string& avatar);
    static std::string GetIDFromAvatar(const std::string& avatar);
};

}  // namespace Korrund
