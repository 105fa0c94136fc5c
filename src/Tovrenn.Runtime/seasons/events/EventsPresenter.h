#pragma once

#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/events/EventsView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The events page: its list and the figures of the event that is open (EventsPresenter.cpp), and what the player does
// there (EventActions.cpp).
//
// The preferences keep the record that he saw last of the open event. What has come since is shown first: the points
// fly in, then new tickets are celebrated, and only then the road moves. All of that waits until nothing covers the
// page.
class EventsPresenter : public ObserverPresenter<EventsView> {
public:
    explicit EventsPresenter(const ScreenContext& context);

    std::function<void()> onGoToClan;  // he has asked his clan for a partner

    bool IsRequestingMatch() const { return view && view->IsRequestingMatch(); }
    EntityId GetEventId() const { return current_.eventId; }
    void OnMatchRequestCancelled();  // the wait has ended without a match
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
    void ShowChestInfo(EntityId chestId);

    std::vector<EventInstance> eventList_;
    EventInstance current_;  // that is open, or was last
    EventRoad road_;         // as it is shown
    int targetPoints_ = -1;  // that are flying in
    bool eventListDirty_ = false, eventDirty_ = false, hasHadList_ = false, isCollectingReward_ = false;
    Corvane::PopupSlot popup_{*this}, passOffer_{*this}, ticketsReward_{*this}, reveal_{*this};
};

// Running events first, then those that have ended with points of his, then those to come.
std::vector<EventInstance> EventsToList(const std::vector<EventInstance>& planning, IEventManager& events,
                                        int maxMedals, Corvane::Time now);

}  // namespace Korrund
