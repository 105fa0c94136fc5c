/*
 * Starts a ranked match from the button, after at most one warning, and offers a bot if the search
 * takes long. SetRequestMatch() gives the view the delay before that offer, OnRequestAIMatch()
 * sends the player's choice with a limit on its rate, and ShowAiMatchTooltip() tells what a win
 * against a bot brings.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/ui/SetBackgroundDownload.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// The Battle button and the wait for a match. The page doesn't switch by itself: the lobby calls SetRequestMatch() when
// the servers have accepted or dropped the request.

namespace Korrund {
namespace {

constexpr float optInDelay = 3;      // seconds added to the league's maximum waiting time
constexpr double betweenOptIns = 1;  // minimum seconds between two requests

// Kept outside the presenter, so a page that is opened again doesn't repeat a warning already
// given.
struct WarningsBeforeBattle {
    bool hasAskDownload = false, hasAskSlotFull = false;
};

bool IsStillDownloading() {
    const BackgroundDownloader* downloader = FindDownloader();
    // Without a downloader nothing is being downloaded, and the question is skipped.
    return downloader && downloader->State() != BackgroundDownloader::Estate::completed;
}

}  // namespace

void BattlePresenter::StartPlayMatch() {
    if (!IsPresenting() || !Session().cardManager()->GetDeckData()) return;
    const auto play = [this] { Session().playerManager()->PlayRankedMatch(); };
    auto& warnings = KeptForTheRun<WarningsBeforeBattle>();
    // The flag is set when the question opens, whatever the answer. After a refusal, the next
    // press no longer asks about the download. A yes starts the match directly, without the
    // warning about full chest slots.
    if (!warnings.hasAskDownload && Session().questManager()->IsTrainingCompleted() && IsStillDownloading()) {
        warnings.hasAskDownload = true;
        queryPopup_.Show(
            std::make_shared<QueryPresenter>(Views(), Localisation::GetLocaleText("gui", "lobby_download_play")),
            [play](QueryPresenter& asked) {
                if (asked.Result) play();
            });
    } else if (!warnings.hasAskSlotFull && Session().rewardManager()->AreSlotFull()) {
        warnings.hasAskSlotFull = true;
        // Unlike the question above, this message has no answer to check: its callback starts the
        // match.
        errorPopup_.Show(
            std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", "lobby_chest_full_play")),
            play);
    } else {
        play();
    }
}

void BattlePresenter::SetRequestMatch(bool isWaiting, EntityId eventId) {
    // Set before the base class handles the request, so that the delay is known when the wait
    // begins.
    if (view && isWaiting) view->DurationBeforeAI = GetWaitTimeBeforeOptInAIMatch(eventId);
    HomePagePresenter::SetRequestMatch(isWaiting, eventId);
}

float BattlePresenter::GetWaitTimeBeforeOptInAIMatch(EntityId eventId) const {
    // The servers offer bots only in these searches. In a friend's duel the button would do nothing.
    const ERequestedMatchType type = AwaitedMatchType();
    if (type != ERequestedMatchType::Ranking && type != ERequestedMatchType::Event) return -1;
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    const auto* config = player ? StaticDataManager::GetLeagueMatchMakeConfig(player->leagueId, eventId) : nullptr;
    // A maximum of 10 seconds gives 13. The result is -1, as for other match types, if the player
    // or the configuration is missing, or if bots are disabled or hidden.
    return config && config->enableAI && !config->hiddenAI ? config->maxWaitTime + optInDelay : -1;
}

void BattlePresenter::OnRequestAIMatch() {
    const double now = Clock::RealTime();
    // Measured from the last request that was sent, not from the last press. After one at 10.0, a
    // press at 10.8 is dropped and one at 11.5 passes.
    if (now - lastAIMatchRequestTime_ <= betweenOptIns) return;
    lastAIMatchRequestTime_ = now;
    Session().playerManager()->StartAIMatch();
}

void BattlePresenter::ShowAiMatchTooltip(Vec2 screenPosition) {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    const auto* league = player ? StaticDataManager::GetEntityComponent<GMatchLeague>(player->leagueId) : nullptr;
    if (!league) return;
    // The first entry is shown. An empty list gives a default BotReward, since front() must not be
    // called on it.
    const BotReward reward = league->BotRewards.empty() ? BotReward() : league->BotRewards.front();
    tooltipPopup_.Show(std::make_shared<TooltipPresenter>(
        Views(), TooltipData{.locTable = "gui",
                             .locId = "lobby_matchai_tooltip",
                             .locArgs = {std::int64_t{reward.winMedals}, std::int64_t{reward.winGold}},
                             .position = screenPosition,
                             .orientation = TooltipOrientation::top}));
}

}  // namespace Korrund
