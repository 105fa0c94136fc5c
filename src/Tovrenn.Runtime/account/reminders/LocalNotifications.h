#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/account/reminders/Reminders.h"

namespace Korrund {

// Schedules notifications that remind the player while the game is in the background or closed, if he has allowed them.
class LocalNotifications : public Component {
public:
    explicit LocalNotifications(ISession& session) : session_(session) {}

    static bool HasAcceptedNotifications();
    static bool HasRefusedNotifications();
    // Registers for push messages, unless the player has refused them. The permission of the device counts as his
    // consent.
    static void RequestNotifications();
    static void RegisterNotificationsRefused();

    void RegisterNotifications();  // replaces all earlier notifications
    void RegisterDailyReward();
    void ClearNotifications();

    void Created() { ClearNotifications(); }  // the player is back in the game
    void AppPaused(bool paused) { paused ? RegisterNotifications() : ClearNotifications(); }
    void AppQuits() { RegisterNotifications(); }

private:
    void RegisterLocalNotification(const Reminder& reminder, Time now);

    ISession& session_;
    std::string createdNotifications_;  // ids of the scheduled notifications: "12;15"
};

}  // namespace Korrund
