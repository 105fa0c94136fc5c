/*
 * Asks once per run whether the player wants notifications, but only when he faces a wait of more
 * than 60 seconds and hasn't decided yet. The continuation runs on both paths, at once without a
 * question or after the popup has reported back.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/account/reminders/LocalNotifications.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"

namespace Korrund {

struct NotificationQuestion {
    bool hasRequested = false;
};

void AskForNotifications(PopupSlot& slot, const ScreenContext& context, float waitSeconds, std::function<void()> then) {
    const bool isDecided =
        LocalNotifications::HasAcceptedNotifications() || LocalNotifications::HasRefusedNotifications();
    // The exchange stands last because it uses up the question for this run. A short wait or an
    // earlier decision ends the condition before it gets there.
    if (waitSeconds <= 60 || isDecided || std::exchange(KeptForTheRun<NotificationQuestion>().hasRequested, true))
        return then();
    const std::string question = Localisation::GetLocaleText("gui", "querynotifications_request");
    slot.Show(std::make_shared<QueryPresenter>(context.Views(), question, "PopupQueryNotifications"),
              [then = std::move(then)](QueryPresenter& asked) {
                  if (asked.Result)
                      LocalNotifications::RequestNotifications();
                  else if (asked.HasAnswered)
                      LocalNotifications::RegisterNotificationsRefused();
                  then();
              });
}

}  // namespace Korrund
