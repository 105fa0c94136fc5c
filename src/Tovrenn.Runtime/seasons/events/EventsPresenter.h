#pragma once

#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/events/EventsView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The events page: its list and the data of the open event (EventsPresenter.cpp), and the player's actions there
// (EventActions.cpp).
//
// The preferences store the record of the open event that the player saw last. Changes since then are shown in order:
// first the points fly in, then new tickets are shown, and finally the road moves. All of this waits until no other
// view covers the page.
class EventsPresenter : public ObserverPresenter<EventsView> {
public:
    explicit EventsPresenter(const ScreenContext& context);

    std::function<void()> onGoToClan;  // called when the player wants to ask his clan for a partner

    bool IsRequestingMatch() const { return view && view->IsRequestingMatch(); }
    EntityId GetEventId() const { return current_.eventId; }
    bool AnnouncesTickets() const;   // an event is on the screen, which celebrates new tickets
    void OnMatchRequestCancelled();  // call when the wait has ended without a match
    void MarkEventDirty();
    void MarkEventListDirty();

protected:
    void Setup() override;
    void OnViewOpened() override;

private:
    IEventManager& Events() const { return *Session().eventManager(); }
    EventData Record() const;

    void RefreshEventPlanning();
    void OnEventPlanningReceived(const std::vector<EventInstance>& planning);
    void OnEventDataChanged(const EventData& record);
    const EventInstance* Listed(const std::string& guid) const;
    void OnOpenEvent(int index);
    void OnCloseEvent();
    void ShowEvent(EventInstance event);
    void RefreshEvent();
    void CheckEventRefresh();
    void RefreshEventPlayerData();
    void LoadEventPlayerData(const EventData& record);
    void OnPointsChanged(int points);

    // EventActions.cpp
    void ConnectActions();
    void OnBuyTickets();
    void OnPremium();
    void OnStartBattle();
    void OnStartMatch();
    void OnReward(int step, bool paid);
    void OnBonusChest();
    void Collect(const std::function<void(IEventManager::Collected)>& request);
    void EndCollecting(bool succeeded);

    std::vector<EventInstance> eventList_;
    EventInstance current_;  // the event that is open, or was open last
    EventRoad road_;         // the road as it is shown
    int targetPoints_ = -1;  // points up to which the gauge is counting; -1: it isn't
    bool eventListDirty_ = false, eventDirty_ = false, hasHadList_ = false, isCollectingReward_ = false;
    PopupSlot popup_{*this}, passOffer_{*this}, ticketsReward_{*this}, reveal_{*this};
};

// Running events first, then ended events with points of the player, then future events.
std::vector<EventInstance> EventsToList(const std::vector<EventInstance>& planning, IEventManager& events,
                                        int maxMedals, Time now);

}  // namespace Korrund
