#include "Tovrenn.Runtime/core/ServiceUrls.h"

#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Korrund {

std::string GetServiceURL() {
    const std::string login = ServiceInitialisation::GetDefaultLoginUrl();
    if (login == BuildSettings::LoginUrl) return TextOf(NATIVE(LocalServices)()) + "game-community";
    constexpr std::size_t insideHost = 9;
    if (const std::size_t port = login.find(':', insideHost); login.starts_with("http://") && port != login.npos)
        return login.substr(0, port) + ":8919";
    if (const std::size_t path = login.find('/', insideHost); login.starts_with("https://") && path != login.npos)
        return login.substr(0, path) + "/game-community";
    throw Error("Failed to get service url from: " + login);
}

std::string NewsUrl() {
    const auto url = RemoteConfigManager::GetValue<std::string>("news_feed");
    return url == BuildSettings::NewsUrl ? TextOf(NATIVE(LocalServices)()) + "news/" : url;
}

std::string FontPackUrl() {
    const std::string url = BuildSettings::FontPackUrl;
    return url.empty() ? TextOf(NATIVE(LocalServices)()) + "pkgs/NotoSansCJK-Bold.ttc.zip" : url;
}

std::string Web3ServiceUrl() {
    const std::string url = BuildSettings::Web3Url;
    return url.empty() ? TextOf(NATIVE(LocalServices)()) + "game-web3/" : url;
}

std::string ChainIndexUrl() {
    const std::string url = BuildSettings::ChainIndexUrl;
    return url.empty() ? TextOf(NATIVE(LocalServices)()) + "chain/" : url;
}

std::string AvatarPictureUrl(const std::string& address) {
    const std::string_view pattern = BuildSettings::AvatarUrl, own = pattern.substr(0, pattern.find("{0}"));
    if (address.starts_with(own)) {
        const std::string name = address.substr(own.size());  // must not lead to another local service
        return IsPlainName(name) ? TextOf(NATIVE(LocalServices)()) + "avatars/" + name : "";
    }
    return address.starts_with("https://") ? address : "";
}

std::string LINK_URL() {
    return ServiceInitialisation::Build().LinkUrl;
}

std::string EscapeQueryValue(std::string_view text) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~/";
    std::string escaped;
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        if (plain.find(c) != std::string_view::npos)
            escaped += c;
        else
            (escaped += '%').append({digits[byte >> 4], digits[byte & 15]});
    }
    return escaped;
}

}  // namespace Korrund
