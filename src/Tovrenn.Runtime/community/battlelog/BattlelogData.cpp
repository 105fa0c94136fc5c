/*
 * Converts recorded matches into what the battle log displays, seen from one player's side. Each
 * participant is joined with his profile by id, teams and scores are first built in the record's
 * own order, and both are swapped at the end if the player was in the second team. HumansIn
 * supplies the ids for which profiles have to be fetched before the conversion.
 */
#include "Tovrenn.Runtime/community/battlelog/BattlelogData.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Tovrenn.Contract/Country.h"

namespace Korrund {
namespace {

// The country is derived from the name, so a bot keeps the same one in every match. The cast to
// unsigned prevents a negative index: a hash of -1 becomes 4294967295, which with 10 countries
// selects index 5.
std::string CountryOfBot(const std::string& name) {
    const auto countries = EnumEntries(Country::Any);
    return std::string(countries[static_cast<std::uint32_t>(GenerateNameHash(name)) % countries.size()].name);
}

BattlelogPlayerData PlayerDataOf(const BattlelogPlayer& player, std::span<const ExtendedPlayerProfil> profiles) {
    BattlelogPlayerData shown;
    if (player.human) shown.playerId = player.id;
    // This may be the end iterator, and is dereferenced only after both branches that rule that
    // out.
    const auto profile = std::ranges::find(profiles, player.id, &ExtendedPlayerProfil::id);
    if (!player.human) {
        shown.playerName = player.id;
        shown.country = CountryOfBot(player.id);
    } else if (profile == profiles.end()) {
        shown.playerName = Localisation::GetLocaleText("gui", "battlelog_unknown");
    } else {
        shown.playerName = Masked(profile->name, profile->violent);
        shown.country = profile->profile.country;
        if (profile->clan && !profile->clan->name.empty()) shown.clan = profile->clan;
    }
    for (const BattlelogCard& card : player.cards) shown.deck.push_back({card.id, card.lvl});
    if (!shown.deck.empty()) {
        // The hero's entry trades its level: with a hero of level 6 and a player of level 9,
        // masteryLevel becomes 6 and deck[0].level 9.
        shown.masteryLevel = std::exchange(shown.deck[0].level, player.level);
        shown.deck[0].skin = player.skin;
    }
    return shown;
}

}  // namespace

BattlelogData BattlelogData::Of(const Battlelog& record, const std::string& playerId,
                                std::span<const ExtendedPlayerProfil> profiles) {
    BattlelogData entry;
    entry.matchId = record.id;
    entry.matchType = record.type;
    std::array<int, 2> towersLeft{};
    bool isInSecondTeam = false;
    for (const BattlelogPlayer& player : record.players) {
        std::vector<BattlelogPlayerData>& team = entry.teams[player.team != 0];
        team.push_back(PlayerDataOf(player, profiles));
        towersLeft[player.team != 0] += player.towers;
        if (player.id != playerId) continue;
        isInSecondTeam = player.team != 0;
        // The player was just appended, so swapping the ends puts him first: {A, player} becomes
        // {player, A}.
        if (team.size() > 1) std::swap(team.front(), team.back());
    }
    const int towers = entry.teams[1].size() > 1 ? 4 : 3;
    // A side scores the towers that the other side has lost. In a duel with 3 and 1 towers left
    // the scores are 3 - 1 = 2 and 3 - 3 = 0.
    entry.scores = {towers - towersLeft[1], towers - towersLeft[0]};
    // A knockout gives the winner full marks whatever towers were left. `winner` refers to the
    // record's order of teams, so this has to precede the swap below.
    if (record.kowin && record.winner < entry.scores.size()) entry.scores[record.winner] = towers;
    if (isInSecondTeam) {
        std::swap(entry.teams[0], entry.teams[1]);
        std::swap(entry.scores[0], entry.scores[1]);
    }
    return entry;
}

std::vector<std::string> HumansIn(std::span<const Battlelog> records) {
    std::vector<std::string> ids;
    for (const Battlelog& record : records)
        for (const BattlelogPlayer& player : record.players)
            if (player.human && std::ranges::find(ids, player.id) == ids.end()) ids.push_back(player.id);
    return ids;
}

}  // namespace Korrund
