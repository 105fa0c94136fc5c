#pragma once

#include <string>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

// Attribution: where the player came from, and links into the game (LinkAttribute.h).
class AppsFlyersManager {
public:
    // Starts the service after the player has agreed, and follows the link that the game was opened with.
    static void Init(const std::string& appsFlyerKey);
    static bool Enabled();

    static const std::string& AppsFlyerID();  // identifier of this device at the service; empty while it isn't enabled
    static void SetCustomerID(const std::string& userId);
    // the service uses the token to notice that the game was removed
    static void SetNotificationToken(const std::string& token);
    static void SetExtraData(const Params& data);  // sent with each later event
    static void LogEvent(const std::string& name, const Params& values = {});

    // Where the player came from, as a JSON object; empty until the service has answered.
    static const std::string& ConversionData();
    static Signal<const std::string&>& onReceiveConversionData();
    // sent with the data of a link that opened the game, as a JSON object
    static Signal<const std::string&>& onReceiveAppOpenData();

    static void OnDeepLink(const std::string& url);
    static void ExecuteLink(const std::string& path, const Params& parameters);

    static void Reset();  // for tests
};

}  // namespace Corvane
