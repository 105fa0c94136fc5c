/*
 * Schedules reminders when the game is paused or quits and cancels them when the player returns.
 * The ids gather in createdNotifications_ and are then stored on the device, so that a later run
 * can cancel what this one scheduled. Consent lives in two separate keys, one for accepted and one
 * for refused, and a player who hasn't decided has neither.
 */
#include "Tovrenn.Runtime/account/reminders/LocalNotifications.h"

#include <sstream>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/MessagingManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "FirebaseWrapper.Runtime/device/Notification.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/ReadNumber.h"

namespace Korrund {

bool LocalNotifications::HasAcceptedNotifications() {
    return DeviceKeys::RegisterNotifications.Get() == 1;
}

bool LocalNotifications::HasRefusedNotifications() {
    // The default of 1 means that a player who was never asked doesn't count as having refused.
    return Preferences::GetInt(DeviceKeys::Notifications.key, 1) == 0;
}

void LocalNotifications::RequestNotifications() {
    if (HasRefusedNotifications()) return;
    MessagingManager::RegisterForNotifications([](const std::string&) {
        // The callback can come after the player has changed his mind, so the refusal is checked
        // again. The key check keeps the acceptance from being logged twice.
        if (Preferences::HasKey(DeviceKeys::RegisterNotifications.key) || HasRefusedNotifications()) return;
        DeviceKeys::RegisterNotifications.Set(1);
        Preferences::Save();
        AnalyticsManager::LogEvent("notification_accepted");
    });
}

void LocalNotifications::RegisterNotificationsRefused() {
    DeviceKeys::Notifications.Set(0);
    Preferences::Save();
}

void LocalNotifications::RegisterNotifications() {
    // Clearing comes before the checks, so old reminders disappear even when no new ones may be
    // scheduled. It also prevents duplicates when a pause is followed by quitting.
    ClearNotifications();
    if (DeviceKeys::RegisterNotifications.Get() == 0 ||
        !RemoteConfigManager::GetValue<bool>("feature_client_push_notifications"))
        return;
    const Time now = Time::Now();
    for (const Reminder& reminder : RemindersFor(session_, now, PluginManager::ServerTime()))
        RegisterLocalNotification(reminder, now);
    DeviceKeys::NotificationIds.Set(createdNotifications_);
    Preferences::Save();
}

void LocalNotifications::RegisterDailyReward() {
    const Time now = Time::Now();
    if (const auto reminder = DailyRewardReminder(session_, now, PluginManager::ServerTime()))
        RegisterLocalNotification(*reminder, now);
}

void LocalNotifications::RegisterLocalNotification(const Reminder& reminder, Time now) {
    // Time differences are in milliseconds and the delay is in seconds: 90000 becomes 90.
    const int id = Notification::Schedule({.title = reminder.title,
                                           .subtitle = reminder.text,
                                           .icon = "notification_icon",
                                           .color = {0, 1, 0, 1},
                                           .delay = static_cast<double>((reminder.time - now) / 1000)});
    createdNotifications_ += (createdNotifications_.empty() ? "" : ";") + std::to_string(id);
}

void LocalNotifications::ClearNotifications() {
    createdNotifications_.clear();
    std::istringstream ids(DeviceKeys::NotificationIds.Get());
    // An empty store gives no turns of the loop, and a part that isn't a number is skipped.
    for (std::string text; std::getline(ids, text, ';');)
        if (const std::optional<int> id = ReadNumber<int>(text)) Notification::Cancel(*id);
    Preferences::DeleteKey(DeviceKeys::NotificationIds.key);
    Preferences::Save();
    Notification::CancelAll();
}

}  // namespace Korrund
