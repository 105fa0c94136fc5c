// The lobby's share of timed events: their page, its badge, and the announcements.

#include <algorithm>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/TournamentsPresenter.h"

namespace Korrund {

void LobbyPresenter::SetupEvents() {
    eventsPresenter_->View()->PutInto(*tournamentsPresenter_->View());
    eventsPresenter_->onGoToClan = [this] { GoToClan(); };
    Observe("/game/player/events*", &LobbyPresenter::UpdateEventsNotifications);
}

void LobbyPresenter::UpdateEventsNotifications() {
    Session().eventManager()->GetEventPlanning(WhileAlive([this](const IEventManager::Planning& planning) {
        if (!IsPresenting()) return;
        IEventManager& events = *Session().eventManager();
        const Time now = PluginManager::ServerTime();
        int rewards = 0;
        bool isRunning = false;
        Time next{};
        for (const EventInstance& event : *planning) {
            for (const Time turn : {event.start, event.end})
                if (now < turn && (next == Time() || turn < next)) next = turn;
            if (now < event.start || events.GetEventPlayData(event.guid).id == 0) continue;
            rewards += events.GetUncollectedRewardCount(event.guid);
            if (event.end <= now || Session().playerDoc().maxmedals < event.unlockMedals) continue;
            isRunning = true;
            if (event.start > Session().prefsManager()->LastSeenEventsTime() &&
                std::ranges::count(newEvents_, event.assetId) == 0)
                newEvents_.push_back(event.assetId);
        }
        view->bottomBar->SetEventNotificationCount(rewards);
        view->bottomBar->SetEventIsRunning(isRunning);
        eventTimer_.Stop();
        if (next != Time()) eventTimer_ = StartRoutine(AwaitEvents(next));
        if (!newEvents_.empty()) walk_.RefreshLater();
    }));
}

// Updates the tab and the list when the next event begins or ends while the lobby is open.
Routine LobbyPresenter::AwaitEvents(Time next) {
    while (PluginManager::ServerTime() <= next) co_await RealSeconds(1);
    eventTimer_ = {};
    eventsPresenter_->MarkEventListDirty();
    UpdateEventsNotifications();
}

void LobbyPresenter::CheckNewEvents() {
    if (!newEvents_.empty()) PresentNextEvent(walk_.Wait());
}

void LobbyPresenter::PresentNextEvent(const std::function<void()>& done) {
    if (newEvents_.empty()) return done();
    const std::string assetId = newEvents_.front();
    newEvents_.erase(newEvents_.begin());
    Session().prefsManager()->SetLastSeenEventsTime(PluginManager::ServerTime());
    ShowNewEvent(duePopup_, Context(), assetId, [this, done] { PresentNextEvent(done); });
}

}  // namespace Korrund
