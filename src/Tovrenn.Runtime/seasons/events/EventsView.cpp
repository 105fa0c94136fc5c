/*
 * Displays the events page in one of three modes: a locked notice, the list of cards or the detail
 * of one event. The presenter passes in the list, and clicks on the cards go back to it as
 * positions in that list. PutInto makes the view a part of the tournaments page, and from then on
 * FollowPage turns that page's signals into this view's own enter, exit and full-screen calls.
 */
#include "Tovrenn.Runtime/seasons/events/EventsView.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/rankings/TournamentsView.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

PART(EventCardRow);
VIEW(EventsView);

void EventCardRow::Invite(EEventStates state) {
    using enum EEventStates;
    invitation->Object().SetActive(state != locked);
    invitation->SetId("gui", state == soon     ? "event_card_coming"
                             : state == active ? "event_card_join"
                                               : "event_card_results");
}

void EventsView::OnCreated() {
    // The league's name is already translated when it is put into the text, so a new language
    // needs the text built again.
    subscriptions_ += Localisation::ListenLanguageChange([this] { ShowLockedText(); });
}

void EventsView::PutInto(TournamentsView& page) {
    page_ = &page;
    Object().SetParent(page.eventsSegment.Get());
    Object().Place().SetLocalScale({1, 1, 1});
    Object().Place().SetAnchors({0, 0}, {1, 1});
    Object().Place().SetOffsets({0, 0}, {0, 0});
    // Without sorting of its own, the view is drawn in the order of the page's canvas.
    Object().Get<Canvas>()->overrideSorting = false;
    for (Signal<>* change : {&page.onEnterScreen, &page.onExitScreen, &page.onPageSelected, &page.onPageMoveOut,
                             &page.onPageFullScreen, &page.onSegmentChanged})
        subscriptions_ += change->Connect([this] { FollowPage(); });
    // The page may already be visible, and no signal would report that, so its present state is
    // taken over here.
    FollowPage();
}

void EventsView::FollowPage() {
    if (!page_->isVisible || !page_->ShowsEvents()) return OnExitScreen();
    // Several of the page's signals can arrive during one visit, so the view enters only if it
    // isn't visible yet.
    if (!isVisible) OnEnterScreen();
    page_->isFullScreen ? OnPageFullScreen() : OnMoveOut();
}

void EventsView::BringToFront() {
    if (page_) page_->ShowEvents();
}

void EventsView::SetEventList(std::span<const EventInstance> events) {
    int index = 0;
    eventCards.Show(events, [&](EventCardRow& row, const EventInstance& event) {
        EventWidget& card = *row.card;
        // Set before the dates, so that a state reported while the card is being filled already
        // reaches this row.
        card.onRefreshed = [&row](EEventStates state) { row.Invite(state); };
        card.SetEventName(event.name);
        card.SetEventDescriptionId(event.assetId + "_rule");
        card.SetArtwork(event.background, event.icon);
        card.SetRequiredLeague(event.unlocked ? "" : event.leagueId);
        card.SetDates(event.start, event.end);
        // Captured by value, the index keeps this card's position while the counter goes on: the
        // third card reports 2. The list that the receiver looks it up in must have the same
        // order.
        card.onOpen = [this, index] { onOpenEvent(index); };
        card.onInfo = [this, index] { onShowEventInfo(index); };
        row.rewardCount->SetNumber(event.uncollectedRewards);
        index++;
    });
    anyUnlockedEvent_ = std::ranges::any_of(events, &EventInstance::unlocked);
    ChooseMode();
}

void EventsView::SetRequiredLeague(std::string assetId) {
    requiredLeague_ = std::move(assetId);
    ShowLockedText();
}

void EventsView::ShowLockedText() {
    if (requiredLeague_.empty()) return lockedText->SetId("gui", "event_none");
    lockedText->SetIdWithArgs("gui", "event_locked", {Localisation::GetLocaleText("item", requiredLeague_ + "_name")});
}

void EventsView::SetShowsDetail(bool shows) {
    eventDetail_ = shows;
    if (!shows) detail->Forget();
    ChooseMode();
}

void EventsView::SetRequestingMatch(bool isRequesting) {
    isRequestingMatch_ = isRequesting;
    matching->SetActive(isRequesting);
    if (page_) page_->tournamentsToggle->SetInteractable(!isRequesting);
}

void EventsView::ChooseMode() {
    // Locked wins even over an open event, and an empty list counts as locked too.
    mode->SetState(!anyUnlockedEvent_ ? "Locked" : eventDetail_ ? "Event" : "List");
}

FAKE_PRESENTER(EventsView, [](EventsView& view) {
    EventInstance event;
    event.eventId = StaticDataManager::GetEntityIdFromName("FrogRain");
    event.assetId = "event_frograin", event.name = "event_frograin_name", event.icon = "figure/frog";
    event.start = PluginManager::ServerTime(), event.end = event.start.AddSeconds(200'000);
    // Needed for the detail to appear: without an unlocked event, ChooseMode() would pick the
    // locked notice.
    event.unlocked = true;
    EventData record;
    record.id = event.eventId, record.points = 85, record.free = 1;
    view.SetEventList({&event, 1});
    view.SetShowsDetail(true);
    view.detail->SetEvent(event);
    view.detail->SetPremium(false, true);
    view.detail->SetTickets(3, 5, event.start.AddSeconds(9000));
    view.detail->SetPoints(record.points);
    view.detail->SetRoad(EventRoad::Of(event.eventId, record, 0));
})

}  // namespace Korrund
