#pragma once

#include <span>

#include "Tovrenn.Runtime/seasons/events/EventDetail.h"
#include "Tovrenn.Runtime/ui/events/EventWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

class TournamentsView;

// A card with the number of rewards that are ready to be collected.
class EventCardRow : public Component {
public:
    Ref<EventWidget> card;
    Ref<NotificationBadge> rewardCount;
    Ref<LocalizeText> invitation;
    PARTS(card, rewardCount, invitation)

    void Invite(EEventStates state);  // sets the text that says what a tap does
};

// The timed events. The page shows a notice while no event is unlocked, the list of events, or a single event. While
// the player waits for a match, only the button of the waiting screen can be tapped.
class EventsView : public BasePage {
public:
    Ref<StateSelector> mode;  // "Locked", "List" or "Event"
    Ref<LocalizeText> lockedText;
    Rows<EventCardRow> eventCards;
    Ref<EventDetail> detail;
    Ref<SceneObject> matching;
    Ref<Button> cancelBtn;
    PARTS(mode, lockedText, eventCards, detail, matching, cancelBtn)

    Signal<int> onOpenEvent, onShowEventInfo;  // gets the index of the card

    // Makes this view the second segment of `page`. It is visible when the page is, and this segment is selected.
    void PutInto(TournamentsView& page);
    void BringToFront();

    void SetEventList(std::span<const EventInstance> events);
    void SetRequiredLeague(std::string assetId);  // empty when there is no event

    bool ShowsDetail() const { return eventDetail_; }
    void SetShowsDetail(bool shows);
    bool IsRequestingMatch() const { return isRequestingMatch_; }
    void SetRequestingMatch(bool isRequesting);

protected:
    void OnCreated() override;

private:
    void ChooseMode();
    void ShowLockedText();
    void FollowPage();

    Ref<TournamentsView> page_;
    std::string requiredLeague_;
    bool isRequestingMatch_ = false, anyUnlockedEvent_ = false, eventDetail_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
