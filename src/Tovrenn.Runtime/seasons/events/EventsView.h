#pragma once

#include <span>

#include "Tovrenn.Runtime/seasons/events/EventDetail.h"
#include "Tovrenn.Runtime/ui/events/EventWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

class TournamentsView;

// A card with the rewards that wait behind it.
class EventCardRow : public Corvane::Component {
public:
    Corvane::Ref<EventWidget> card;
    Corvane::Ref<Corvane::NotificationBadge> rewardCount;
    Corvane::Ref<Corvane::LocalizeText> invitation;
    PARTS(card, rewardCount, invitation)

    void Invite(EEventStates state);  // says what a tap leads to
};

// The timed events: a notice while none is open to the player, their list, or one of them. The wait for a match covers
// it all, and leaves only its own button to be tapped.
class EventsView : public BasePage {
public:
    Corvane::Ref<Corvane::StateSelector> mode;  // "Locked", "List" or "Event"
    Corvane::Ref<Corvane::LocalizeText> lockedText;
    Corvane::Rows<EventCardRow> eventCards;
    Corvane::Ref<EventDetail> detail;
    Corvane::Ref<Corvane::SceneObject> matching;
    Corvane::Ref<Corvane::Button> cancelBtn;
    PARTS(mode, lockedText, eventCards, detail, matching, cancelBtn)

    Corvane::Signal<int> onOpenEvent, onShowEventInfo;  // the index of a card

    // It becomes the second segment of that page, and is on the screen while both are.
    void PutInto(TournamentsView& page);
    void BringToFront();

    void SetEventList(std::span<const EventInstance> events);
    void SetRequiredLeague(std::string assetId);  // empty when there is no event at all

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

    Corvane::Ref<TournamentsView> page_;
    std::string requiredLeague_;
    bool isRequestingMatch_ = false, anyUnlockedEvent_ = false, eventDetail_ = false;
    Corvane::Subscriptions subscriptions_;
};

}  // namespace Korrund
