#include "Tovrenn.Runtime/core/MatchAnalytics.h"

#include <algorithm>
#include <numeric>
#include <string>

#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/TrackedRequest.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {
namespace {

constexpr int towersOfASide = 3;

void AddMatchParameters(Params& parameters) {
    const MatchGame* match = MatchGame::Instance();
    if (!match || match->PlayerCount() < 2) return;
    const MatchPlayer* player = match->GetPlayers()[0];
    const MatchPlayer* opponent = match->GetPlayers()[1];
    if (player->IsEnemy()) std::swap(player, opponent);
    if (opponent->IsAI()) parameters.Set("ai_id", std::to_string(opponent->data.aiId));
    parameters.Set("elo_player", player->data.medals);
    parameters.Set("elo_opponant", opponent->data.medals);
    parameters.Set("opponant_id", std::to_string(opponent->data.owner));
    parameters.Set("player_id", std::to_string(player->data.owner));
}

// An empty position of the deck leaves a gap in the numbering.
void AddDeckParameters(Params& parameters) {
    const ISession* session = PluginManager::Instance()->CurrentSession();
    if (!session) return;
    const PlayerDoc& player = session->playerDoc();
    if (player.deck < 0 || static_cast<std::size_t>(player.deck) >= player.decks.size()) return;
    const DeckData& deck = player.decks[static_cast<std::size_t>(player.deck)];
    int place = 0;
    for (const std::uint64_t slot :
         {deck.card1, deck.card2, deck.card3, deck.card4, deck.card5, deck.card6, deck.card7, deck.card8, deck.card9}) {
        const std::string name = "card_" + std::to_string(place++);
        const auto card = std::ranges::find(player.cards, slot, &CardData::slot);
        if (card == player.cards.end()) continue;
        parameters.Set(name, std::to_string(card->entity));
        parameters.Set(name + "_level", card->level);
    }
}

void AddResultDeckParameters(Params& parameters, const MatchResultData& result) {
    const auto human = std::ranges::find(result.players, true, &MatchResultData::Player::isHuman);
    if (human == result.players.end()) return;
    for (std::size_t i = 0; i < human->cards.size(); i++)
        if (IsSet(human->cards[i].staticId))
            parameters.Set("card_" + std::to_string(i), std::to_string(human->cards[i].staticId));
}

}  // namespace

void MatchAnalytics::Created() {
    subscriptions_ += PluginManager::OnMatchMoment().Connect([this](EMatchMoment moment) {
        switch (moment) {
            case EMatchMoment::Request:
                requestTime_ = Clock::Time();
                return AnalyticsManager::LogEvent("match_request");
            case EMatchMoment::Cancel:
                return AnalyticsManager::LogEvent("match_cancel", "waited_time", WaitedTime());
            case EMatchMoment::Play:
                return OnPlay();
            case EMatchMoment::Result:
                return OnResult();
        }
    });
    subscriptions_ += PluginManager::OnTutorialSkipped().Connect(
        [](SkipPlaces place) { AnalyticsManager::LogEvent("skip_tutorial", "place", EnumName(place)); });
    subscriptions_ += PluginManager::OnFrontEndStateChanged().Connect([this](const std::string& state) {
        if (state != "match") return;
        latencies_.clear();
        sinceSample_ = 0;
    });
}

void MatchAnalytics::Update() {
    if (PluginManager::MachineState() != "match") return;
    sinceSample_ += Clock::DeltaTime();
    if (sinceSample_ <= 1) return;
    sinceSample_ = 0;
    latencies_.push_back(PluginManager::Stats().latency);
}

double MatchAnalytics::WaitedTime() const {
    return Clock::Time() - requestTime_;
}

void MatchAnalytics::OnPlay() {
    // a 32-bit number, unlike in "match_cancel"
    Params parameters{{"waited_time", static_cast<float>(WaitedTime())}};
    AddMatchParameters(parameters);
    AddDeckParameters(parameters);
    if (const MatchGame* match = MatchGame::Instance()) parameters.Set("match_type", match->Data.type);
    AnalyticsManager::LogEvent("match_play", parameters);
}

void MatchAnalytics::OnResult() {
    const auto& result = PluginManager::LastMatchResult();
    if (!result) return;
    Params parameters;
    AddMatchParameters(parameters);
    AddMatchResultParameters(parameters, *result);
    AddResultDeckParameters(parameters, *result);
    AddLatencyParameters(parameters);
    AnalyticsManager::LogEvent("match_result", parameters);
    for (const MatchResultData::Reward& reward : result->rewards)
        AnalyticsManager::LogEvent("reward", {{AnalyticsManager::ParameterItemId, std::to_string(reward.staticId)},
                                              {AnalyticsManager::ParameterQuantity, reward.amount},
                                              {"source", "match"}});
}

void MatchAnalytics::AddMatchResultParameters(Params& parameters, const MatchResultData& result) {
    const auto& players = result.players;
    if (players.size() == 1) {
        parameters.Set("result_opponant", towersOfASide - players[0].towers);
        if (result.IsPlayerwinner() && result.koWin) parameters.Set("result_player", towersOfASide);
    } else if (players.size() == 2) {
        const std::size_t human = players[0].isHuman ? 0 : 1;
        parameters.Set("result_player", towersOfASide - players[1 - human].towers);
        parameters.Set("result_opponant", towersOfASide - players[human].towers);
    }
    parameters.Set("hero_xp", result.masteryXp);
    parameters.Set("hero_boostedxp", result.masteryXpBoost);
    parameters.Set("gametime", result.time);
    parameters.Set("match_id", std::to_string(result.matchId));
    parameters.Set("match_type", result.matchType);
}

void MatchAnalytics::AddLatencyParameters(Params& parameters) const {
    if (latencies_.empty()) return;
    const std::uint64_t sum = std::accumulate(latencies_.begin(), latencies_.end(), std::uint64_t{0});
    parameters.Set("ping_avg", sum / latencies_.size());
    parameters.Set("ping_max", std::ranges::max(latencies_));
    parameters.Set("rpc_max", TrackedRequest::GetMaxResponseTime());
    parameters.Set("rpc_avg", TrackedRequest::GetAverageResponseTime());
}

}  // namespace Korrund
