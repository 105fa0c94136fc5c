/*
 * Loads the planning, filters and sorts it into the list, and shows the open event with the
 * player's progress. Changes to medals, records or the battle pass set one of two flags, for the
 * list or for the event, and the work is done once the page can show it. For the open event,
 * RefreshEventPlayerData compares the saved record with the current one and shows one difference
 * at a time, coming back through CheckEventRefresh. A pending list change waits until the open
 * event is closed.
 */
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"

#include <algorithm>
#include <tuple>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {
namespace {

constexpr int pointsForPassOffer = 50;  // points at which the pass is offered automatically, once for each event

}  // namespace

std::vector<EventInstance> EventsToList(const std::vector<EventInstance>& planning, IEventManager& events,
                                        int maxMedals, Time now) {
    std::vector<EventInstance> listed;
    for (const EventInstance& planned : planning) {
        if (planned.end < now && events.GetEventPlayData(planned.guid).points == 0) continue;
        EventInstance& event = listed.emplace_back(planned);
        event.uncollectedRewards = events.GetUncollectedRewardCount(event.guid);
        event.unlocked = maxMedals >= event.unlockMedals;
    }
    // Running ones, then those that are over, then those to come. Of those that are over, first the ones with rewards,
    // and the latest.
    std::ranges::stable_sort(listed, {}, [now](const EventInstance& event) {
        // Running and future events get constant keys, so the stable sort keeps their order from
        // the planning. End times are negated to put the latest first: events with rewards that
        // ended at 1000 and 2000 get (1, false, -1000) and (1, false, -2000), so the second one
        // leads.
        if (event.IsRunning(now) || event.start > now) return std::tuple(event.start > now ? 2 : 0, false, Time());
        return std::tuple(1, event.uncollectedRewards == 0, Time{-event.end.milliseconds});
    });
    return listed;
}

EventsPresenter::EventsPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    shouldStack = false;
}

void EventsPresenter::Setup() {
    Observe("/game/player/events/offset", &EventsPresenter::RefreshEventPlanning);
    Observe("/game/player/maxmedals", &EventsPresenter::MarkEventListDirty);
    Observe("/game/player/events/data/**", &EventsPresenter::OnEventDataChanged);
    Observe("/game/player/warpass*", &EventsPresenter::MarkEventDirty);  // the battle pass gives more free tickets
    view->detail->eventEnd->onTimeReached = WhileAlive([this] { RefreshEvent(); });
    RefreshEventPlanning();
}

void EventsPresenter::OnViewOpened() {
    untilClosed += view->onEnterScreen.Connect([this] { MarkEventListDirty(); });  // events may have started or ended
    untilClosed += view->onPageFullScreen.Connect([this] { CheckEventRefresh(); });
    untilClosed += Views().ListenViewChanges([this](const auto&) { CheckEventRefresh(); });
    untilClosed += view->onOpenEvent.Connect([this](int index) { OnOpenEvent(index); });
    untilClosed += view->onShowEventInfo.Connect(
        [this](int index) { ShowEventInfo(popup_, Context(), eventList_.at(index).assetId); });
    untilClosed += view->detail->exitBtn->onClick.Connect([this] { OnCloseEvent(); });
    untilClosed += view->detail->onPointsChanged.Connect([this](int points) { OnPointsChanged(points); });
    ConnectActions();
    if (eventListDirty_) MarkEventListDirty();
}

EventData EventsPresenter::Record() const {
    return Events().GetEventPlayData(current_.guid);
}

// --- list

void EventsPresenter::RefreshEventPlanning() {
    // Cleared before the request, so that a change which arrives during the wait marks the list
    // again and isn't lost.
    eventListDirty_ = false;
    Events().GetEventPlanning(WhileAlive([this](const IEventManager::Planning& planning) {
        if (view) OnEventPlanningReceived(*planning);
    }));
}

void EventsPresenter::OnEventPlanningReceived(const std::vector<EventInstance>& planning) {
    eventList_ = EventsToList(planning, Events(), Session().playerDoc().maxmedals, PluginManager::ServerTime());
    view->SetEventList(eventList_);
    const auto easiest = std::ranges::min_element(eventList_, {}, &EventInstance::unlockMedals);
    view->SetRequiredLeague(eventList_.empty() ? "" : easiest->leagueId);

    if (view->ShowsDetail()) return RefreshEvent();
    // The event saved in the preferences is reopened by the first list alone; later lists leave
    // the player where he is.
    if (std::exchange(hasHadList_, true)) return;
    if (const EventInstance* open = Listed(Session().prefsManager()->OpenEventData().guid)) ShowEvent(*open);
}

void EventsPresenter::MarkEventListDirty() {
    eventListDirty_ = true;
    if (IsPresenting() && !view->ShowsDetail()) RefreshEventPlanning();
}

void EventsPresenter::OnEventDataChanged(const EventData& record) {
    const EventInstance* listed = Listed(record.guid);
    // A record whose event isn't listed may have earned it a place in the list. For a listed
    // event, the reward count on its card has to be right.
    if (!listed || listed->uncollectedRewards != Events().GetUncollectedRewardCount(record.guid)) MarkEventListDirty();
    if (record.guid == current_.guid) MarkEventDirty();
}

const EventInstance* EventsPresenter::Listed(const std::string& guid) const {
    const auto found = std::ranges::find(eventList_, guid, &EventInstance::guid);
    return found == eventList_.end() ? nullptr : &*found;
}

// An event can end after the list was built, so a card may be opened that is over and has no
// points. It leads to the leaderboard.
void EventsPresenter::OnOpenEvent(int index) {
    const EventInstance& event = eventList_.at(index);
    const Time now = PluginManager::ServerTime();
    if (now < event.start)
        FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "event_not_started"));
    else if (now < event.end || Events().GetEventPlayData(event.guid).points > 0)
        ShowEvent(event);
    else
        ShowEventLeaderboard(popup_, Context(), event);
}

void EventsPresenter::OnCloseEvent() {
    Session().prefsManager()->SetOpenEventData({});
    view->SetShowsDetail(false);
    eventDirty_ = false;
    // Without a target, a count that is still running can't write its points into the preferences
    // any more.
    targetPoints_ = -1;
    if (eventListDirty_) RefreshEventPlanning();
}

// --- open event

void EventsPresenter::ShowEvent(EventInstance event) {
    current_ = std::move(event);
    view->SetShowsDetail(true);
    view->detail->SetEvent(current_);
    // Starts from the record the player saw last, if it belongs to this event, so that
    // MarkEventDirty() can then play what has changed since. For another event the current record
    // is shown at once.
    const EventData last = Session().prefsManager()->OpenEventData();
    LoadEventPlayerData(last.guid == current_.guid ? last : Record());
    MarkEventDirty();
}

void EventsPresenter::RefreshEvent() {
    if (!IsPresenting()) return;
    const EventInstance* event = Listed(current_.guid);
    event ? ShowEvent(*event) : OnCloseEvent();
}

bool EventsPresenter::AnnouncesTickets() const {
    return view && view->isVisible && view->ShowsDetail() && current_.IsRunning(PluginManager::ServerTime());
}

void EventsPresenter::MarkEventDirty() {
    eventDirty_ = true;
    CheckEventRefresh();
}

// eventDirty_ stays set while the page is hidden, covered, waiting for a match or collecting a
// reward, and a later call tries again.
void EventsPresenter::CheckEventRefresh() {
    const bool isSeen = IsPresenting() && view && view->isVisible && view->ShowsDetail() &&
                        !view->IsRequestingMatch() && view->IsInFront(Views());
    if (eventDirty_ && isSeen && !isCollectingReward_) RefreshEventPlayerData();
}

// Shows one stage per call and keeps eventDirty_ set until the last one. If the saved record has
// 30 points and 2 tickets and the current one 50 and 5, the first call counts up to 50, the second
// announces 3 tickets, and the third loads the road and saves the record. Lower values, such as
// spent tickets, go straight to the last stage.
void EventsPresenter::RefreshEventPlayerData() {
    PlayerPrefsManager& preferences = *Session().prefsManager();
    const EventData record = Record();
    EventData last = preferences.OpenEventData();
    if (last.guid == record.guid && last.points < record.points) {
        targetPoints_ = record.points;
        view->detail->SetPoints(record.points);
        return OnPointsChanged(view->detail->ShownPoints());  // continues at once if nothing is left to count
    }
    if (last.guid == record.guid && last.tickets < record.tickets) {
        const int more = record.tickets - std::exchange(last.tickets, record.tickets);
        // Saved before the popup opens, so that the next call doesn't announce the same tickets
        // again.
        preferences.SetOpenEventData(last);
        return ShowEventTicketsReward(ticketsReward_, Context(), more);
    }
    targetPoints_ = -1;
    eventDirty_ = false;
    LoadEventPlayerData(record);
    preferences.SetOpenEventData(record);
    if (!HasEventPass(record) && current_.IsRunning(PluginManager::ServerTime()) &&
        record.points >= pointsForPassOffer && preferences.LastEventOfferGuid() != record.guid)
        OnPremium();
}

void EventsPresenter::OnPointsChanged(int points) {
    // Ignores the values in between and any signal while nothing is being counted. Setting the
    // target back to -1 ends this stage, and CheckEventRefresh() goes on to the tickets.
    if (targetPoints_ < 0 || points != targetPoints_) return;
    EventData last = Session().prefsManager()->OpenEventData();
    last.points = std::exchange(targetPoints_, -1);
    Session().prefsManager()->SetOpenEventData(last);
    CheckEventRefresh();
}

void EventsPresenter::LoadEventPlayerData(const EventData& record) {
    road_ = EventRoad::Of(current_.eventId, record, Session().playerDoc().leagueid);
    EventDetail& detail = *view->detail;
    const bool hasPass = HasEventPass(record);
    detail.SetPremium(hasPass, !hasPass && Session().prefsManager()->LastEventOfferGuid() != record.guid);
    // The next free ticket is due one interval after the stored time: 1000 plus 9000 seconds gives
    // 10000.
    detail.SetTickets(record.tickets, Events().GetMaxFreeTickets(record.id),
                      Time::FromSeconds(record.freeticket.epoch_time + current_.freeTicketInterval));
    detail.SetPoints(record.points);
    detail.SetRoad(road_);
}

}  // namespace Korrund
