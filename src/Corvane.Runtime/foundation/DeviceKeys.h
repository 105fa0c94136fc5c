#pragma once

#include <cstdint>
#include <string>

#include "Engine/Preferences.h"

namespace Corvane {

// A preference of this device, and what holds while it is absent.
struct DeviceNumber {
    const char* key;
    int otherwise = 0;

    int Get() const { return Preferences::GetInt(key, otherwise); }
    void Set(int value) const { Preferences::SetInt(key, value); }
};
struct DeviceText {
    const char* key;
    const char* otherwise = "";

    std::string Get() const { return Preferences::GetText(key, otherwise); }
    void Set(std::string_view value) const { Preferences::SetText(key, value); }
};

// What the device remembers, whoever plays on it. A player's own settings are kept with the player.
struct DeviceKeys {
    // Agreements and answers, 1 is yes. Who writes one calls Preferences::Save() right after it.
    static constexpr DeviceNumber PrivacyPolicy{"PRIVACYPOLICY_AGREEMENT"};
    static constexpr DeviceNumber TermsOfService{"TOS_AGREEMENT"};
    static constexpr DeviceNumber TutorialCompleted{"TUTORIAL_COMPLETED"};
    static constexpr DeviceNumber RegisterNotifications{"RegisterNotifications"};  // absent: not asked yet
    static constexpr DeviceNumber Notifications{"Notifications"};                  // present and 0: the player said no

    // Settings.
    static constexpr DeviceNumber DefaultLanguage{"default_language"};  // a SystemLanguage; absent: the device's own
    static constexpr DeviceNumber Sound{"sfx_sound", 1};                // 0: off
    static constexpr DeviceNumber Music{"sfx_music", 1};                // 0: off
    static constexpr DeviceText Username{"username"};                   // last typed at the developers' login

    // What has happened.
    static constexpr DeviceNumber VersionMismatchCount{"VERSION_MISMATCH_COUNT"};  // since the last login
    static constexpr DeviceText RemoteConfigBuild{"REMOTE_FIRST_INIT"};            // the build that last fetched it
    static constexpr DeviceText BackgroundDownload{"BG_DOWNLOAD_COMPLETED"};       // of older games: only deleted
    static constexpr DeviceText NewsTimestamp{"NEWSFEED_TIMESTAMP", "0"};  // when they were read, seconds since 1970
    static constexpr DeviceText NotificationIds{"NOTIFICATION_IDS"};       // those that are scheduled: "12;15"
    static constexpr DeviceText RatedVersion{"RATED_VERSION"};             // of the game; absent: not rated yet
    static constexpr DeviceText RatedStatus{"RATED_STATUS"};               // "like" or "dislike"
    static constexpr DeviceText RatedTime{"RATED_TIME"};  // when the player was last asked, a short local date

    // Numbers: 1 when it has been reported that the player could have, or has, the card.
    static std::string CardUnlocked(std::uint64_t card) { return "card_unlocked_" + std::to_string(card); }
    static std::string CardPossessed(std::uint64_t card) { return "card_possessed_" + std::to_string(card); }
};

}  // namespace Corvane
