#pragma once

#include <cstdint>
#include <string>

#include "Engine/Preferences.h"

namespace Corvane {

// The name of a preference of this device, and its default.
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

// Preferences that belong to the device, whoever plays on it. A player's own settings are stored with the player.
struct DeviceKeys {
    // Agreements and answers, 1 is yes. Call Preferences::Save() right after writing one.
    static constexpr DeviceNumber PrivacyPolicy{"PRIVACYPOLICY_AGREEMENT"};
    static constexpr DeviceNumber TermsOfService{"TOS_AGREEMENT"};
    static constexpr DeviceNumber TutorialCompleted{"TUTORIAL_COMPLETED"};
    static constexpr DeviceNumber RegisterNotifications{"RegisterNotifications"};  // absent: not asked yet
    static constexpr DeviceNumber Notifications{"Notifications"};                  // present and 0: the player said no
    static constexpr DeviceText RefusedAccount{"REFUSED_ACCOUNT"};  // "is this you?": he said no to this one
    // 1 when the player has unlinked this account from Play Games.
    static std::string PlayGamesOff(const std::string& account) { return "play_games_off_" + account; }

    // Settings.
    static constexpr DeviceNumber DefaultLanguage{"default_language"};  // a SystemLanguage; absent: the device's own
    static constexpr DeviceNumber Sound{"sfx_sound", 1};                // 0: off
    static constexpr DeviceNumber Music{"sfx_music", 1};                // 0: off
    static constexpr DeviceText Username{"username"};                   // last typed at the developers' login

    // What has happened.
    static constexpr DeviceNumber VersionMismatchCount{"VERSION_MISMATCH_COUNT"};  // since the last login
    // build number of the game that last fetched the remote settings
    static constexpr DeviceText RemoteConfigBuild{"REMOTE_FIRST_INIT"};
    // written by older versions; now only deleted
    static constexpr DeviceText BackgroundDownload{"BG_DOWNLOAD_COMPLETED"};
    // when the news were last read, seconds since 1970
    static constexpr DeviceText NewsTimestamp{"NEWSFEED_TIMESTAMP", "0"};
    static constexpr DeviceText NotificationIds{"NOTIFICATION_IDS"};  // ids of scheduled notifications: "12;15"
    // version that the player has rated; absent: not rated yet
    static constexpr DeviceText RatedVersion{"RATED_VERSION"};
    static constexpr DeviceText RatedStatus{"RATED_STATUS"};  // "like" or "dislike"
    static constexpr DeviceText RatedTime{"RATED_TIME"};      // when the player was last asked, a short local date
    // ids of friends' invitations that the servers haven't answered yet, a list in JSON
    static constexpr DeviceText PendingInvites{"PENDING_INVITES", "[]"};
    // what opened links lead to, until the lobby has shown it
    static constexpr DeviceText LinkedPromoCode{"LINKED_PROMO_CODE"}, LinkedClan{"LINKED_CLAN"},
        LinkedPlayer{"LINKED_PLAYER"}, LinkedDeck{"LINKED_DECK"};

    // 1 when it has been reported that the player can get the card, or has it.
    static std::string CardUnlocked(std::uint64_t card) { return "card_unlocked_" + std::to_string(card); }
    static std::string CardPossessed(std::uint64_t card) { return "card_possessed_" + std::to_string(card); }
};

}  // namespace Corvane
