// The matches of simulated players when no real player is involved: their results are drawn when their daily hours end.

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/population/Opponents.h"
#include "clientdll/population/Settlers.h"

namespace Korrund {
namespace {

// The position of that many medals among the leagues, from 0 to 1.
double ShareOfLadder(int medals) {
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    const auto next = std::ranges::upper_bound(ladder, medals, {}, &LeagueObj::Progress);
    if (next == ladder.end()) return (static_cast<double>(ladder.size()) - 0.5) / static_cast<double>(ladder.size());
    const double within = static_cast<double>(medals - next[-1].Progress) / (next->Progress - next[-1].Progress);
    return (static_cast<double>(next - ladder.begin() - 1) + within) / static_cast<double>(ladder.size());
}

// A random level near that share of `highest`.
int LevelAbout(double share, int highest, Chance& chance) {
    const double level = share * (0.85 + 0.25 * chance.Share()) * highest + chance.Share() - 0.5;
    return std::clamp(static_cast<int>(std::lround(level)), 0, std::max(highest, 0));
}

// Gives the player the card with a suitable level, and returns its slot. Levels only rise.
std::uint32_t LearnCard(World& world, Player& player, EntityId id, double share, Chance& chance) {
    PlayerDoc& document = player.document;
    if (!std::ranges::count(document.cards, id, &CardData::entity)) Give(world, player, id, 1);
    CardData& card = *std::ranges::find(document.cards, id, &CardData::entity);
    const GCard& data = *StaticDataManager::GetEntityComponent<GCard>(id);
    card.isNew = false;
    if (!IsHero(data)) {
        const double learnt = std::pow(share, ServerNumbers<PopulationNumbers>().cardsPower);
        const int level = LevelAbout(learnt, StaticDataManager::GetCardMaxLevel(data.rarity), chance);
        card.level = std::max(card.level, static_cast<std::uint32_t>(level));
    } else if (StaticDataManager::IsMasteryHeroUnlocked(document.maxmedals)) {
        auto& heroes = document.mastery->heroes;
        auto hero = std::ranges::find(heroes, data.matchObj, &HeroMasteryData::id);
        if (hero == heroes.end()) hero = heroes.insert(hero, {.id = static_cast<std::uint32_t>(data.matchObj)});
        const int levels = static_cast<int>(StaticDataManager::GetHeroMasteryLevels().size());
        hero->lvl = std::max(hero->lvl, LevelAbout(share * share, levels - 1, chance));
    }
    return card.slot;
}

void PlayDay(World& world, const std::string& dbid) {
    const Inhabitant& habits = *FindInhabitant(world, dbid);
    DrawnDay day{.chance = ChanceOfDay(world, habits, DayOf(world.Now()))};
    Chance& chance = day.chance;
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    Player* player = chance.Happens(numbers.shareOfDaysOff) ? nullptr : world.players.Find(dbid);
    if (!player) return;

    Statistics& statistics = world.All<Statistics>().Add(dbid);
    const std::int32_t won = ServerNumbers<MatchNumbers>().wonMedals, lost = LostMedalsIn(player->document.leagueid);
    const double evenChance = static_cast<double>(lost) / (won + lost);
    int medals = player->document.medals;
    for (int left = chance.Between(habits.matches / 2, habits.matches * 3 / 2); left > 0; left--) {
        const bool hasWon =
            chance.Happens(std::clamp(evenChance + (habits.skill - medals) / numbers.medalsPerChance, 0.1, 0.85));
        const int stars = hasWon ? chance.Between(1, 3) : chance.Between(0, 1);
        medals = std::max(medals + (hasWon ? won : -lost), 0);
        statistics.AddResult(hasWon, stars);
        day.matches++;
        day.wins += hasWon;
        day.stars += stars;
    }
    CountCardsPlayed(statistics, ActiveDeckOf(*player), day.matches, chance);
    const EntityId highest = player->document.maxleagueid;
    SetMedals(*player, medals);
    if (player->document.maxleagueid != highest) Equip(world, *player, chance.For(highest));
    for (const DrawnDayListener& listener : Registered<DrawnDayListener>::All()) listener.hear(world, *player, day);
}

void EndInhabitantsHours(World& world) {
    const std::int64_t hour = (world.Now() - StartOfDay(DayOf(world.Now()))) / (HourSeconds * 1000);
    if (const Leavers* leavers = IsQuiet(world) ? nullptr : world.All<Leavers>().Peek(std::to_string(hour)))
        for (const std::string& dbid : leavers->players)
            LivePart(world, "the day of " + dbid, [&] { PlayDay(world, dbid); });
}
EVERY(HourSeconds, EndInhabitantsHours)

}  // namespace

void Equip(World& world, Player& player, Chance chance) {
    PlayerDoc& document = player.document;
    const double share = ShareOfLadder(document.maxmedals);
    const std::array<EntityId, 9> cards = DrawDeck(document.maxmedals, {chance.Bits()});
    document.decks.resize(1);
    for (std::size_t i = 0; i < cards.size(); i++)
        document.decks[0].*DeckData::Positions[i] = LearnCard(world, player, cards[i], share, chance);
    while (chance.Happens(share * 0.7))
        LearnCard(world, player, DrawDeck(document.maxmedals, {chance.Bits()})[0], share, chance);

    const int level = LevelAbout(share, StaticDataManager::GetMaxPlayerLevel(), chance);
    const std::int64_t xp = StaticDataManager::GetXpRequieredForPlayerLevel(level);
    if (xp > document.xp) Give(world, player, ExperienceId, xp - document.xp);
}

void CountCardsPlayed(Statistics& statistics, std::span<const PublicCard> deck, int matches, Chance& chance) {
    statistics.AddHero(deck.front().entity, matches);
    for (const PublicCard& card : deck.subspan(1))
        statistics.AddCard(card.entity, chance.Between(matches, 4 * matches));
}

}  // namespace Korrund
