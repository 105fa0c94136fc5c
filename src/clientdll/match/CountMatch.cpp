/*
 * Turns a finished match into counted actions and a match record for one player. CountMatch
 * filters by match type, then takes the amounts from the player's own entry in the result and
 * passes them to Count. The cards he played are gathered into one list, which feeds first
 * CountCard and then RecordMatch. Fallen towers are read from the match itself, so match and
 * result must belong together.
 */
#include "clientdll/match/CountMatch.h"

#include <algorithm>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/match/OnlineMatch.h"
#include "clientdll/population/Statistics.h"

namespace Korrund {
namespace {

constexpr std::pair<std::string_view, Action> ActionsByTag[] = {
    {"ground", Action::PlayCardGround},     {"air", Action::PlayCardAir},     {"spell", Action::PlayCardSpell},
    {"building", Action::PlayCardBuilding}, {"group", Action::PlayCardGroup}, {"giant", Action::PlayCardGiant}};

void CountCard(World& world, Player& player, const CardCount& played) {
    // This count doesn't depend on the card's data, but the tags below do. A card with several of
    // the listed tags counts under each of them with the full amount.
    Count(world, player, Action::PlayCard, played.amount, played.entity);
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(played.entity);
    for (const auto& [tag, action] : ActionsByTag)
        if (card && card->HasTag(tag)) Count(world, player, action, played.amount, played.entity);
}

// When its last hero falls, all towers of a team go out.
int TowersPutOut(const OnlineMatch& match, std::uint32_t team) {
    // Teams are numbered 0 and 1, so this picks the towers of the other side.
    const std::vector<MatchEntity*>& towers = match.Towers(1 - team);
    // The outcome must exist by now. With two towers, one of them dead, a knockout by this team
    // gives 2 and any other end gives 1.
    const bool hasKnockedOut = match.GetOutcome()->isKo && match.GetOutcome()->winner == team;
    return static_cast<int>(hasKnockedOut ? std::ssize(towers) : std::ranges::count_if(towers, &MatchEntity::IsDead));
}

}  // namespace

void CountMatch(World& world, Player& player, const OnlineMatch& match, const MatchResultData& result,
                std::size_t seat) {
    const EMatchType type = match.Record().Type();
    if (IsDuel(type)) Count(world, player, Action::PlayDuel);
    if (!IsRanked(type) && !IsEvent(type)) return;

    const MatchResultData::Player& own = result.players[seat];
    const bool hasWon = result.winnerTeamId == own.teamId;
    const int stars = result.StarsOf(own.teamId);
    Count(world, player, Action::PlayMatch);
    Count(world, player, Action::PlayEvent, IsEvent(type), result.eventId);
    Count(world, player, Action::PlayHero, 1, own.heroId);
    // The bool serves as the amount: 1 for a win, otherwise 0.
    Count(world, player, Action::WinMatch, hasWon);
    Count(world, player, Action::WinHero, hasWon, own.heroId);
    Count(world, player, Action::WinFlawless, hasWon && result.flawlessWin);
    Count(world, player, Action::WinStar, stars);
    Count(world, player, Action::DefeatTower, TowersPutOut(match, own.teamId));
    std::vector<CardCount> cards;
    // The first entry is skipped, so there must be at least one.
    for (const MatchResultData::Card& card : std::span(own.cards).subspan(1))
        if (card.count > 0) cards.push_back({card.staticId, static_cast<std::int32_t>(card.count)});
    for (const CardCount& played : cards) CountCard(world, player, played);
    RecordMatch(world, player, hasWon, stars, own.heroId, cards);
}

}  // namespace Korrund
