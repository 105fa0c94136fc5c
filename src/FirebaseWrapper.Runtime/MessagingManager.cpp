/*
 * Registers the device for push messages and shows those that arrive. RegisterForNotifications
 * keeps callbacks in `waiting` and queues OnTokenReceived once, which stores the token, answers
 * the callbacks and sends onRegistered. Incoming messages reach OnPushMessage, which drops them
 * until the device is registered, then shortens them, schedules a banner and sends
 * onMessageReceived.
 */
#include "FirebaseWrapper.Runtime/MessagingManager.h"

#include <vector>

#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/device/LocalId.h"
#include "FirebaseWrapper.Runtime/device/Notification.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/Letters.h"

namespace Corvane {

namespace {

struct MessagingState {
    std::string token;
    std::vector<MessagingManager::TokenCallback> waiting;
    Signal<const std::string&> onRegistered;
    Signal<const PushMessage&> onMessageReceived;
    bool wasAsked = false, registered = false;
    std::string icon = "notification_icon";
    Color color;
};

MessagingState& Messaging() {
    static MessagingState state;
    return state;
}

void OnTokenReceived(const std::string& token) {
    MessagingState& state = Messaging();
    state.token = token;
    // The list is emptied before the calls, so a callback may register again without changing the
    // list being walked. As the token is already stored, such a call is answered at once.
    for (const auto& callback : std::exchange(state.waiting, {})) Guarded(callback, token);
    state.onRegistered(token);
}

// Cuts texts that no banner has room for: laying out thousands of letters takes seconds.
std::string Shortened(const std::string& text) {
    // A text of 450 letters keeps its first 300; one of 20 stays whole, because substr limits the
    // count to what is there.
    constexpr std::size_t longest = 300;
    return TextOfLetters(LettersOf(text).substr(0, longest));
}

void OnPushMessage(const Korrund::PushMessageBody& body) {
    if (!Messaging().registered) {
        LOG("A push message is not shown: this device is not registered for them");
        return;
    }
    const std::string title = Shortened(body.title), text = Shortened(body.text);
    // A message without a text gets no banner, but its title still goes to onMessageReceived.
    if (!text.empty())
        Notification::Schedule(
            {.title = title, .subtitle = text, .icon = Messaging().icon, .color = Messaging().color});
    Messaging().onMessageReceived({title, text});
}
const Korrund::RPCAttribute pushMessage(Korrund::Pushes::PushMessage, OnPushMessage);

}  // namespace

const std::string& MessagingManager::Token() {
    return Messaging().token;
}

void MessagingManager::RegisterForNotifications(TokenCallback tokenCallback) {
    MessagingState& state = Messaging();
    if (!state.token.empty()) return tokenCallback(state.token);
    if (!AppManager::Initialized()) throw Error("You need to initialized FirebaseManager before any services");
    // Added before the checks below, so that a call that returns early is still answered later.
    // With the setting "late", the first call only waits; the second goes on to register, and the
    // token then answers both.
    state.waiting.push_back(std::move(tokenCallback));
    // A developer's setting: the device demands the game's own question before it registers.
    if (!std::exchange(state.wasAsked, true) && Korrund::SettingsManager::GetNativeValue("pushtoken") == "late") return;
    // Set before the token has arrived, so calls in the meantime just join `waiting` instead of
    // queueing a second delivery.
    if (std::exchange(state.registered, true)) return;
    Loom::QueueOnMainThread([] { OnTokenReceived(LocalId("PUSH_TOKEN")); });
}

Signal<const std::string&>& MessagingManager::onRegistered() {
    return Messaging().onRegistered;
}
Signal<const PushMessage&>& MessagingManager::onMessageReceived() {
    return Messaging().onMessageReceived;
}
void MessagingManager::SetNotificationIcon(std::string icon, Color color) {
    Messaging().icon = std::move(icon);
    Messaging().color = color;
}

void MessagingManager::Reset() {
    MessagingState& state = Messaging();
    state.token.clear();
    state.waiting.clear();
    state.wasAsked = state.registered = false;
    Notification::Reset();
}

}  // namespace Corvane
