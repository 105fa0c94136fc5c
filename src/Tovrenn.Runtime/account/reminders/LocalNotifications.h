#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/account/reminders/Reminders.h"

namespace Korrund {

// Has the device remind the player while the game lies in his pocket or has ended, if he wants that.
class LocalNotifications : public Corvane::Component {
public:
    explicit LocalNotifications(ISession& session) : session_(session) {}

    static bool HasAcceptedNotifications();
    static bool HasRefusedNotifications();
    // Registers for push messages, unless he has refused. When the device agrees, that counts as his consent.
    static void RequestNotifications();
    static void RegisterNotificationsRefused();

    void RegisterNotifications();  // in the place of all earlier ones
    void RegisterDailyReward();
    void ClearNotifications();

    void Created() { ClearNotifications(); }  // he is back
    void AppPaused(bool paused) { paused ? RegisterNotifications() : ClearNotifications(); }
    void AppQuits() { RegisterNotifications(); }

private:
    void RegisterLocalNotification(const Reminder& reminder, Corvane::Time now);

    ISession& session_;
    std::string createdNotifications_;  // their ids: "12;15"
};

}  // namespace Korrund
