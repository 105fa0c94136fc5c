#pragma once

#include <string_view>

namespace Korrund {

// Addresses, keys and store identifiers, which differ between builds of the client.
struct BuildSettings {
    // --- the same in all builds
    static constexpr const char* LoginUrl = "https://login.mirevale.example/game-login/";

    static constexpr const char* GameUrl = "https://www.mirevale.example/game/";
    static constexpr const char* HomeUrl = "https://www.mirevale.example/";
    static constexpr const char* NewsUrl = "https://www.mirevale.example/news/";
    static constexpr const char* PrivacyUrl = "https://www.mirevale.example/privacy/";
    static constexpr const char* SupportUrl = "https://www.mirevale.example/support/";
    static constexpr const char* SupportTicketUrl = "https://www.mirevale.example/support/new/";
    static constexpr const char* TermsUrl = "https://www.mirevale.example/terms/";
    static constexpr const char* CommunityChatUrl = "https://chat.mirevale.example/invite/lanterns";
    static constexpr const char* CommunityPageUrl = "https://friends.example/mirevale";
    static constexpr const char* MarketplaceUrl = "https://market.mirevale.example/collection/";
    static constexpr const char* WalletUrl = "https://wallet.mirevale.example/";
    static constexpr const char* AvatarUrl = "https://content.mirevale.example/avatars/{0}.png";

    // The game's service for wallets, and the index of their chain. Empty: the server of the native library on this
    // machine. Each ends in a slash.
    static constexpr const char* Web3Url = "";
    static constexpr const char* ChainIndexUrl = "";
    // The game's identifier at the wallet service, and the links that lead back from there.
    static constexpr const char* WalletClientId = "Reed4Lamp7Stork2Moth9Fern5Pond83";
    static constexpr const char* WalletRedirectUri = "mirevalepassport://callback";
    static constexpr const char* WalletLogoutRedirectUri = "mirevalepassport://logout";

    // Download address of content. Empty: the server of the native library on this machine.
    static constexpr const char* AssetBundleUrl = "";
    static constexpr const char* AlternateAssetBundleUrl = "";

    static constexpr const char* FontPackUrl = "";  // an archive with the bold typeface of East Asia; empty: as above
    // Links in the news that open outside the game.
    static constexpr const char* HookPatern =
        R"(^https?://(www\.)?((chat|invite|go|notes|video)\.mirevale\.example|friends\.example/mirevale)(/.*)?$)";
    // Services that return the caller's public address. Remote configuration may replace the first; if it is empty, the
    // native library's server on this machine is used. The others are tried in turn when the first doesn't respond.
    static constexpr const char* IpServiceUrl = "";
    static constexpr const char* AlternateIpServiceUrls[] = {
        "https://ip1.mirevale.example/", "https://ip2.mirevale.example/", "https://ip3.mirevale.example/",
        "https://ip4.mirevale.example/", "https://ip5.mirevale.example/", "https://ip6.mirevale.example/"};

    // --- one value for players, one for testers, whose application has an identifier that ends in ".beta"
    const char* AppsFlyerDevKey;  // install attribution: 22 letters and digits
    const char* IosAppId;         // 10 digits
    const char* AdsAppKey;        // 9 hexadecimal digits
    // The game's identifier at the Google sign-in, which is simulated on this machine. Don't store secrets here:
    // everybody who has the program can read them.
    const char* WebClientId;
    const char* WebClientSecret;
    const char* LinkUrl;  // domain of the attribution service for links that players share

    static const BuildSettings& For(std::string_view applicationId) {
        static constexpr BuildSettings players{
            "Lantern7Marsh4Frog2Owl", "6400172935", "1c5f0a7d3", "", "", "https://link.mirevale.example/play"};
        static constexpr BuildSettings testers{
            "Beta9Willow3Heron6Moon", "6400172936", "1c5f0a7e9", "", "", "https://link.mirevale.example/beta"};
        return applicationId.ends_with(".beta") ? testers : players;
    }
};

}  // namespace Korrund
