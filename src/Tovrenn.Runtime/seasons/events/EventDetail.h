#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/seasons/events/EventRoad.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/track/RewardTrack.h"

namespace Korrund {

struct EventInstance;

// One event on the events page: its header, the gauge of points, the reward road, and the bar with tickets and the
// Battle button.
class EventDetail : public Component {
public:
    Ref<Button> exitBtn, infoBtn, leaderboardBtn, premiumBtn, buyTicketsBtn, battleBtn;
    Ref<Image> eventIcon;
    Ref<LocalizeText> eventName, chestHint;
    Ref<Countdown> eventEnd, ticketTimer;
    Ref<SceneObject> eventEndGroup, completedLabel, ticketTimerGroup, indicator, bonusChestArea;
    Ref<FlyingCounter> points, tickets;
    Ref<StateSelector> tierIcon;  // "tier" or "chest"
    Ref<Label> tierText;
    Ref<RewardTrack> track;
    Ref<BattlepassReward> bonusChest;
    Ref<NotificationBadge> bonusChestCount, premiumBadge;
    PARTS(exitBtn, infoBtn, leaderboardBtn, premiumBtn, buyTicketsBtn, battleBtn, eventIcon, eventName, chestHint,
          eventEnd, ticketTimer, eventEndGroup, completedLabel, ticketTimerGroup, indicator, bonusChestArea, points,
          tickets, tierIcon, tierText, track, bonusChest, bonusChestCount, premiumBadge)

    Signal<int> onPointsChanged;  // sent for each value while the gauge counts

    void SetEvent(const EventInstance& event);
    void SetRoad(const EventRoad& road);  // also scrolls to the next collectable reward
    void SetPremium(bool isBought, bool isNewOffer);

    // After Forget(), the first values are shown at once. Later increases fly in, and decreases are counted down.
    void SetPoints(int value);
    void SetTickets(int count, int freeAtMost, Time nextFree);
    void Forget() { knowsRoad_ = knowsPoints_ = knowsTickets_ = false; }
    int ShownPoints() const;

    void Created();

private:
    void SetBonusChest(const std::optional<BonusChestData>& chest);

    bool knowsRoad_ = false, knowsPoints_ = false, knowsTickets_ = false, eventCompleted_ = false;
};

}  // namespace Korrund
