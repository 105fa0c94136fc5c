#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"
#include "base/Signal.h"

namespace Corvane {

// What the game's makers send to this device while the game runs: `world push "TEXT"`.
struct PushMessage {
    std::string title, text;  // without a text there is nothing to show
};

class MessagingManager {
public:
    using TokenCallback = std::function<void(const std::string& token)>;

    // The device's address for push messages; empty until it is registered.
    static const std::string& Token();
    // The callback gets the token once: now, when it is known, or when it arrives. Throws an Error before AppManager is
    // ready. A device that is not registered gets no messages.
    static void RegisterForNotifications(TokenCallback tokenCallback);

    static Signal<const std::string&>& onRegistered();               // the token
    static Signal<const PushMessage&>& onMessageReceived();          // after the player has been shown it
    static void SetNotificationIcon(std::string icon, Color color);  // of the banners that show messages

    static void Reset();  // for tests
};

}  // namespace Corvane
