#pragma once

namespace Korrund {

// Preferences of this device, whoever plays on it (Engine/Preferences.h). What a player has set for himself is kept
// with the player. Who records an agreement or an answer saves the preferences right after it.
struct DeviceKeys {
    // Numbers: 1 is yes.
    static constexpr const char* PrivacyPolicy = "PRIVACYPOLICY_AGREEMENT";
    static constexpr const char* TermsOfService = "TOS_AGREEMENT";
    static constexpr const char* TutorialCompleted = "TUTORIAL_COMPLETED";
    static constexpr const char* RegisterNotifications = "RegisterNotifications";  // the device takes push messages
    static constexpr const char* Notifications = "Notifications";                  // 0: the player wants none
    static constexpr const char* VersionMismatchCount = "VERSION_MISMATCH_COUNT";  // since the last login
    static constexpr const char* DefaultLanguage = "default_language";  // a SystemLanguage, last chosen on this device

    // Texts.
    static constexpr const char* Username = "username";  // last typed at the developers' login
};

}  // namespace Korrund
