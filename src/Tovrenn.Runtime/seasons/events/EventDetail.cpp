/*
 * Fills the event's header, reward road, bonus chest, pass button and gauges from the data passed
 * in. The knows flags separate first values from later ones: after Forget(), points and tickets
 * jump to their value and the road sets its scroll position directly, while later calls animate
 * the counters. SetEvent must run before SetPremium, which reads the eventCompleted_ stored there
 * to hide the pass button of a finished event.
 */
#include "Tovrenn.Runtime/seasons/events/EventDetail.h"

#include <cmath>

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// The counter's object must carry a LimitedCollector, as the result is dereferenced without a
// test.
LimitedCollector& BarOf(const FlyingCounter& counter) {
    return *counter.Object().Get<LimitedCollector>();
}

}  // namespace

ELEMENT(EventDetail);

void EventDetail::Created() {
    BarOf(*points).onChange = [this](int value) { onPointsChanged(value); };
}

void EventDetail::SetEvent(const EventInstance& event) {
    eventName->SetId("gui", event.name);
    eventIcon->SetEnabled(!event.icon.empty());
    if (!event.icon.empty()) eventIcon->SetSprite(Pictures::Find(event.icon));
    // An event whose end equals the server time already counts as completed.
    eventCompleted_ = event.end <= PluginManager::ServerTime();
    eventEnd->SetEta(event.end);
    completedLabel->SetActive(eventCompleted_);
    for (SceneObject* part : {eventEndGroup.Get(), &buyTicketsBtn->Object(), &battleBtn->Object()})
        part->SetActive(!eventCompleted_);
}

void EventDetail::SetRoad(const EventRoad& road) {
    track->SetSteps(road.steps);
    track->SetProgress(static_cast<float>(road.currentLevel));
    // The indicator needs a step above the current one: with 10 steps it shows up to level 8 and
    // is hidden at level 9.
    indicator->SetActive(road.currentLevel < track->StepCount() - 1);
    track->PlaceAt(*indicator, track->HeightOfStep(road.currentLevel) + track->spacing / 2);
    const int current = track->GetCurrentStep(road.currentLevel);
    if (!std::exchange(knowsRoad_, true)) track->SetScrollPosition(track->GetScrollPositionForStep(current, true));
    track->CenterOn(current);

    BarOf(*points).SetOffset(road.currentLevelPoints);
    BarOf(*points).SetLimit(road.nextLevelPoints);
    // Levels count from 0 but are shown from 1, so nextLevel 4 reads "5".
    tierText->SetText(Format("{0:N0}", road.nextLevel + 1));
    SetBonusChest(road.bonusChest);
}

void EventDetail::SetBonusChest(const std::optional<BonusChestData>& chest) {
    bonusChestArea->SetActive(chest.has_value());
    tierIcon->SetState(chest && chest->active ? "chest" : "tier");
    // Without a chest the area is hidden, so its old contents may stay.
    if (!chest) return;
    bonusChest->SetReward({RewardTileData::Of(chest->chestId, 1, 0)});
    bonusChest->SetState(chest->rewardState);
    bonusChestCount->SetNumber(chest->chestAvailableCount);
    const bool isLocked = chest->rewardState == BattlepassReward::EState::locked;
    chestHint->SetIdWithArgs("gui", isLocked ? "event_bonus_bank_locked_hint" : "event_bonus_bank_hint",
                             {std::int64_t{chest->chestPoints}});
}

void EventDetail::SetPremium(bool isBought, bool isNewOffer) {
    premiumBtn->Object().SetActive(!isBought && !eventCompleted_);
    premiumBadge->SetNumber(isNewOffer ? 1 : 0);
}

void EventDetail::SetPoints(int value) {
    std::exchange(knowsPoints_, true) ? points->Set(value) : points->JumpTo(value);
}

int EventDetail::ShownPoints() const {
    // The gauge can hold a fraction, so 11.6 is reported as 12.
    return static_cast<int>(std::lround(BarOf(*points).GetValue()));
}

void EventDetail::SetTickets(int count, int freeAtMost, Time nextFree) {
    BarOf(*tickets).SetLimit(freeAtMost);
    std::exchange(knowsTickets_, true) ? tickets->Set(count) : tickets->JumpTo(count);
    // The timer shows only below the free limit: with a limit of 3 it appears at 2 tickets and
    // disappears at 3.
    ticketTimerGroup->SetActive(count < freeAtMost);
    ticketTimer->SetEta(nextFree);
}

}  // namespace Korrund
