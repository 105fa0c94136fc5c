#pragma once

#include <string>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

// Where the player came from, and where links into the game lead (LinkAttribute.h).
class AppsFlyersManager {
public:
    // Starts once the player has agreed. A link that the game was opened with is followed now.
    static void Init(const std::string& appsFlyerKey);
    static bool Enabled();

    static const std::string& AppsFlyerID();  // the service's name for this device; empty while it isn't enabled
    static void SetCustomerID(const std::string& userId);
    static void SetNotificationToken(const std::string& token);  // by it the service learns that the game was removed
    static void SetExtraData(const Params& data);                // sent with each event from now on
    static void LogEvent(const std::string& name, const Params& values = {});

    // What brought the player here, as a JSON object; empty until the service knows.
    static const std::string& ConversionData();
    static Signal<const std::string&>& onReceiveConversionData();
    static Signal<const std::string&>& onReceiveAppOpenData();  // of a link that opened the game, as a JSON object

    static void OnDeepLink(const std::string& url);
    static void ExecuteLink(const std::string& path, const Params& parameters);

    static void Reset();  // for tests
};

}  // namespace Corvane
