#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"
#include "base/Signal.h"

namespace Corvane {

// A push message of the game's makers, sent by `world push "TEXT"` while the game runs.
struct PushMessage {
    std::string title, text;  // nothing is shown without a text
};

class MessagingManager {
public:
    using TokenCallback = std::function<void(const std::string& token)>;

    // The device's address for push messages; empty until it is registered.
    static const std::string& Token();
    // Calls back once with the token: at once if it is known, else when it arrives. Throws an Error before AppManager
    // is ready. An unregistered device gets no messages.
    static void RegisterForNotifications(TokenCallback tokenCallback);

    static Signal<const std::string&>& onRegistered();               // sent with the token
    static Signal<const PushMessage&>& onMessageReceived();          // sent after the message was shown
    static void SetNotificationIcon(std::string icon, Color color);  // for the banners of messages

    static void Reset();  // for tests
};

}  // namespace Corvane
