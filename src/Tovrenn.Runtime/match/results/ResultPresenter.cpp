/*
 * Converts the players of a match result into display data, grouped by team and in the order of
 * the result. The outcome decides which group is shown as blue, so the same data serves whichever
 * side the player was on.
 */
#include "Tovrenn.Runtime/match/results/ResultPresenter.h"
#include "Tovrenn.Runtime/match/results/ResultWindow.h"

namespace Korrund {

ResultTeams::ResultTeams(const MatchResultData& result, const PlayerPictures& pictures, bool showMasteryLevel,
                         std::string_view botName) {
    for (const MatchResultData::Player& player : result.players) {
        // An empty botName matches nobody, and a human with the bot's name keeps his own country.
        const bool isKnownBot = !player.isHuman && !botName.empty() && player.GetName() == botName;
        MatchPlayerDisplay shown =
            pictures.Pictured(isKnownBot ? BotCountry(botName) : player.country, player.clanBadgeFrameId,
                              player.clanBadgeSymbolId, player.clanBadgeColorId);
        shown.name = player.GetName();
        shown.clanName = player.GetClanName();
        shown.medals = static_cast<int>(player.baseMedals);
        shown.rewardedMedals = player.medals;
        shown.bonusMedals = player.bonusMedals;
        // Levels count from 0 in the result, so level 0 is shown as 1.
        shown.playerLevel = static_cast<int>(player.level) + 1;
        // Leaves out the first entry, so the list must hold at least one. Entries without an id
        // are dropped, which can make the shown deck shorter.
        for (const MatchResultData::Card& card : std::span(player.cards).subspan(1))
            if (IsSet(card.staticId)) shown.cards.push_back(card.staticId);
        shown.SetHero(player.heroId, player.skinId, player.masteryLvl, showMasteryLevel);
        // Any id other than 0 goes to the second group, the same rule that Of() uses to find it.
        teams_[player.teamId != 0].push_back(std::move(shown));
    }
}

const MatchPlayerDisplay* ResultTeams::FirstOf(std::uint32_t teamId) const {
    return Of(teamId).empty() ? nullptr : &Of(teamId).front();
}

void ResultTeams::ShowOn(MatchEventTeamResultWindow& window, const MatchOutcome& outcome) const {
    window.SetBlueTeam(Of(outcome.blueTeamId));
    window.SetRedTeam(Of(outcome.redTeamId));
    window.BlueTeamScore = outcome.BlueScore();
    window.RedTeamScore = outcome.RedScore();
    window.SetResult(outcome.victoryState, outcome.fallenHeroes);
}

}  // namespace Korrund
