// The player's actions in the open event: starting matches, buying, and collecting rewards.

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Refusal.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Data = StaticDataManager;

// A reward without chests and without items passes too, because all_of holds for an empty list.
bool HasOnlyCurrencies(const RewardResult& reward) {
    return reward.chests.empty() && std::ranges::all_of(reward.items, [](const RewardItem& item) {
               return item.id == Data::GemsId || item.id == Data::GoldId || item.id == Data::HTokenId;
           });
}

// Shown as an alert, because the page has no top bar into which they could fly.
void TellCurrencies(const RewardResult& reward) {
    // The first item is preceded by "+", each later one by two spaces and "+", so two amounts read
    // like "+50  +10" before any formatting by UIConfiguration.
    std::string gained;
    for (const RewardItem& item : reward.items)
        gained += (gained.empty() ? "+" : "  +") + UIConfiguration::FormatResourceById(item.amount, item.id);
    FloatingAlert::ShowValidation(gained);
}

}  // namespace

// The view must already exist, as its detail is dereferenced at once. The handlers capture this
// and read current_ when they run, so they act on the event held at the time of the tap. Their
// connections are kept in untilClosed.
void EventsPresenter::ConnectActions() {
    EventDetail& detail = *view->detail;
    untilClosed += detail.infoBtn->onClick.Connect([this] { ShowEventInfo(popup_, Context(), current_.assetId); });
    untilClosed +=
        detail.leaderboardBtn->onClick.Connect([this] { ShowEventLeaderboard(popup_, Context(), current_); });
    untilClosed += detail.buyTicketsBtn->onClick.Connect([this] { OnBuyTickets(); });
    untilClosed += detail.premiumBtn->onClick.Connect([this] { OnPremium(); });
    untilClosed += detail.battleBtn->onClick.Connect([this] { OnStartBattle(); });
    untilClosed += detail.track->onFreeReward.Connect([this](int step) { OnReward(step, false); });
    untilClosed += detail.track->onPaidReward.Connect([this](int step) { OnReward(step, true); });
    untilClosed += detail.bonusChest->onClick.Connect([this] { OnBonusChest(); });
    // The page leaves its waiting state only if RequestQuitMatch returns true. Otherwise the match
    // request is still treated as pending.
    untilClosed += view->cancelBtn->onClick.Connect([this] {
        if (MatchManager::RequestQuitMatch()) OnMatchRequestCancelled();
    });
    // The signal is shared by different requests, so the name is compared. The second test drops a
    // refusal that arrives when the page is no longer waiting for a match.
    untilClosed += RPCManager::onRefused().Connect([this](const RefusedRequest& refused) {
        if (refused.request == Requests::RequestEvent.name && view->IsRequestingMatch()) OnMatchRequestCancelled();
    });
}

void EventsPresenter::OnBuyTickets() {
    ShowEventTickets(popup_, Context(), current_, [this] { OnPremium(); });
}

// Opening the pass marks this event's offer as seen: its guid is stored and the badge is set to 0
// at once, without waiting for the next SetPremium.
void EventsPresenter::OnPremium() {
    ShowEventPass(passOffer_, Context(), current_);
    Session().prefsManager()->SetLastEventOfferGuid(current_.guid);
    view->detail->premiumBadge->SetNumber(0);
}

// --- matches

void EventsPresenter::OnStartBattle() {
    // With 0 tickets the player is sent to buy some; with 1 or more he goes on, and only events
    // for two ask for a partner first.
    if (Record().tickets < 1) return OnBuyTickets();
    if (!IsEventForTwo(current_.eventId)) return OnStartMatch();
    const auto askClan = [this] {
        if (!OwnClan(Session())) return FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "partner_no_clan"));
        // An empty error means that the clan request succeeded, and only then is the player taken
        // to the clan page.
        untilClosed += Session().clanManager()->RequestClanEvent(current_.guid, [this](const std::string& error) {
            if (!error.empty()) return FloatingAlert::ShowAlert(RefusalText(error));
            if (onGoToClan) onGoToClan();
        });
    };
    ShowPartnerSelection(popup_, Context(), askClan, [this] { OnStartMatch(); });
}

void EventsPresenter::OnStartMatch() {
    // Both the waiting view and the stored flag change only once the request has gone out, so a
    // failed send leaves nothing to undo. OnMatchRequestCancelled reverses both.
    Events().StartEventMatch(current_.guid, [this](bool sent) {
        if (!sent) return;
        view->SetRequestingMatch(true);
        Session().prefsManager()->SetIsEventMatch(true);
    });
}

void EventsPresenter::OnMatchRequestCancelled() {
    // The stored flag is cleared before the test for the view, so it doesn't stay set when the
    // view is already gone.
    Session().prefsManager()->SetIsEventMatch(false);
    if (!view) return;
    view->SetRequestingMatch(false);
    CheckEventRefresh();
}

// --- rewards

void EventsPresenter::OnReward(int step, bool paid) {
    const PassRewardStepData& shown = road_.steps.at(step);
    // Only the paid column can be locked; a free reward goes through whatever the state of the
    // pass.
    const bool isLocked = paid && !shown.premiumUnlocked;
    // Capturing by reference works because Collect calls the request before it returns.
    if (shown.Reward(paid).collectable && !isLocked)
        return Collect([&](auto collected) { Events().CollectEventReward(current_.guid, paid, collected); });
    if (shown.Reward(paid).type == ERewardType::chest)
        return ShowChestInfo(
            popup_, Context(),
            RewardIn(Events().GetEventRewards(current_.eventId)[step], RewardColumn(Record()), paid).item);
    // What remains here is no chest. If it isn't locked, it is simply not collectable, and the tap
    // does nothing.
    if (!isLocked) return;
    FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "eventpass_reward_locked"));
    // The pass is offered only while the event runs; after its end the alert is the whole answer.
    if (current_.IsRunning(PluginManager::ServerTime())) OnPremium();
}

void EventsPresenter::OnBonusChest() {
    if (!road_.bonusChest) return;
    if (road_.bonusChest->rewardState != BattlepassReward::EState::collectable)
        return ShowChestInfo(popup_, Context(), road_.bonusChest->chestId);
    Collect([&](auto collected) { Events().CollectEventChest(current_.guid, collected); });
}

void EventsPresenter::Collect(const std::function<void(IEventManager::Collected)>& request) {
    // The flag is set and tested in one step, so a second tap during a request returns here. Each
    // path through the response must reach EndCollecting, or the page would stay blocked and later
    // taps would be ignored.
    if (std::exchange(isCollectingReward_, true)) return;
    view->Block();
    // The known cards are captured before the request is sent, so they describe the collection
    // without the new reward.
    request(WhileAlive([this, known = KnownCards::Before(Context())](const CollectEventRewardResponse& response) {
        const std::optional<RewardResult> reward = response.Succeeded() ? response.First() : std::nullopt;
        // A successful response may still hold no reward, or arrive when the page is no longer
        // presented. Nothing is shown then, but the top bar is still refreshed after a success.
        if (!reward || !IsPresenting()) return EndCollecting(response.Succeeded());
        if (HasOnlyCurrencies(*reward)) return TellCurrencies(*reward), EndCollecting(true);
        ShowRewardSequence(reveal_, Context(), *reward, known, false, [this] { EndCollecting(true); });
    }));
}

void EventsPresenter::EndCollecting(bool succeeded) {
    // The view may be gone by now, because Collect also calls this when the page is no longer
    // presented.
    if (view) view->Unblock(false);
    isCollectingReward_ = false;
    if (succeeded) Session().playerManager()->RequestRefreshingTopBar();
    CheckEventRefresh();
}

}  // namespace Korrund
