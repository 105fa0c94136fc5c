/*
 * Fills a world once with simulated players and answers questions about them. Populate creates
 * them from the weakest to the strongest, then founds their clans and makes up past seasons and
 * tournament points. AddInhabitant builds one player: habits first, then name, looks, medals, deck
 * and history, because later steps read what earlier ones set. The random numbers branch from one
 * seed, which is stored in the single Population record; that record also marks the world as
 * populated and holds the quiet setting.
 */
#include "clientdll/population/Population.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numeric>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/ForbiddenWords.h"
#include "clientdll/Player.h"
#include "clientdll/Seasons.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/Settlers.h"
#include "clientdll/population/Statistics.h"
#include "clientdll/rankings/SeasonRankings.h"
#include "clientdll/rankings/Tournaments.h"

namespace Korrund {

// The owner of a name, by the name in lower case.
struct InhabitantName {
    std::string player;
    FIELDS(InhabitantName, player)
};

RECORD(Inhabitant)
RECORD(InhabitantName)
RECORD(Population)
RECORD(Homeland)
RECORD(Interval)
RECORD(PopulationNumbers)
RECORD(Leavers)

namespace {

// The key of the only Population record.
constexpr auto ThePopulation = "all";
constexpr std::int32_t FirstInhabitantId = 0x40000000;  // ids of real players count from 1
// Counted in bytes, as std::string does.
constexpr std::size_t LongestName = 16;

std::string InLowerCase(std::string text) {
    // std::tolower is undefined for negative values other than EOF, which a plain char can have,
    // hence the cast.
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

std::string InventName(Chance& chance) {
    const auto& words = ServerNumbers<PopulationNumbers>();
    // These words are drawn before the pattern is chosen, even if it doesn't use them. The caller
    // goes on with the same Chance, so a draw added or removed here changes what he draws
    // afterwards.
    const std::string given = chance.OneOf(words.givenNames);
    const std::string adjective = chance.OneOf(words.adjectives);
    const std::string creature = chance.OneOf(words.creatures);
    switch (chance.Below(10)) {
        case 0:
            return given;
        case 1:
            return given + std::to_string(chance.Between(7, 99));
        case 2:
            return InLowerCase(given + "_" + creature);
        case 3:
            // A letter from A to W. Without the cast the sum would be an int, not a letter.
            return given + " " + static_cast<char>('A' + chance.Below(23)) + ".";
        case 4:
            return chance.OneOf(words.titles) + " " + creature;
        case 5:
            return adjective + " " + given;
        case 6:
            return InLowerCase(creature) + std::to_string(chance.Between(2, 999));
        case 7:
            return adjective + " " + creature;
        // Covers 8 and 9, so this pattern is twice as likely as each of the others.
        default:
            return adjective + creature;
    }
}

void GiveName(World& world, PlayerDoc& document, Chance& chance) {
    Table<InhabitantName>& names = world.All<InhabitantName>();
    // Draws until a name is short enough, unused in any letter case and free of forbidden words.
    // The word lists must therefore offer more names than there are players, or this doesn't end.
    do document.name = InventName(chance);
    while (document.name.size() > LongestName || names.Has(InLowerCase(document.name)) ||
           HasForbiddenWord(document.name));
    names.Add(InLowerCase(document.name)).player = document.dbid;
}

// The row at which the running sum of weights reaches that share of the total.
template <class List, class Weight>
std::size_t RowAt(const List& list, double share, Weight weight) {
    double all = 0;
    for (const auto& row : list) all += std::invoke(weight, row);
    std::size_t i = 0;
    // With weights 50, 30 and 20, a share of 0.6 starts at 60: the first row leaves 10, the second
    // would go below 0, so the result is row 1. A share that falls exactly on a limit belongs to
    // the next row. The last row is never subtracted, so the index stays within the list; an empty
    // list gives 0.
    for (double rest = share * all; i + 1 < list.size() && (rest -= std::invoke(weight, list[i])) >= 0;) i++;
    return i;
}

// `place` is his position among all players, from 0 to 1.
int DrawSkill(double place, Chance& chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    // Keeps the index valid when there are more weights than leagues.
    const std::size_t league = std::min(RowAt(numbers.leagueWeights, place, std::identity()), ladder.size() - 1);
    if (league + 1 == ladder.size()) {  // few players reach the highest medals
        const int least = ladder[league].Progress + numbers.leagueMargin;
        // Squaring favours the lower end: a draw of 0.5 covers only a quarter of the way to
        // highestMedals.
        return least + static_cast<int>(std::pow(chance.Share(), 2) * (numbers.highestMedals - least));
    }
    // For a league from 1000 to 1500 medals and a margin of 50, the skill is between 1050 and
    // 1450. The lowest league starts at 0 without a margin.
    return chance.Between(league ? ladder[league].Progress + numbers.leagueMargin : 0,
                          ladder[league + 1].Progress - numbers.leagueMargin);
}

Inhabitant DrawHabits(int number, double place, const Homeland& homeland, Chance& chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const int localHour =
        chance.Happens(numbers.shareInEvenings) ? numbers.eveningHours.Draw(chance) : chance.Between(0, 23);
    // Adding 24 keeps the remainder positive: 3 o'clock at UTC+8 is (3 - 8 + 24) % 24 = 19 UTC.
    // Braced initialisers are evaluated in the order written, so the draws below keep a fixed
    // order too.
    return {.number = number,
            .firstHour = (localHour - homeland.utc + 24) % 24,
            .hours = numbers.hoursOnline.Draw(chance),
            .matches = numbers.matchesADay.Draw(chance) + static_cast<int>(numbers.moreMatchesAtTheTop * place),
            .skill = DrawSkill(place, chance)};
}

// Makes up his history before the start of the world.
void InventPast(World& world, Player& player, const Inhabitant& habits, Chance& chance) {
    // More skill means an older account: 1000 gives 43 to 73 days.
    const int days = 3 + habits.skill / 25 + chance.Between(0, 30);
    player.document.created = static_cast<std::uint64_t>(StartOfDay(Today(world) - days).milliseconds);
    const int matches = days * habits.matches / 2;
    // Two fifths of the matches plus a fiftieth of the skill, but no more than all of them. For
    // 250 matches and skill 1000 that is (500 + 100) / 5 = 120.
    const int wins = std::min(matches, (matches * 2 + habits.skill / 10) / 5);
    Statistics& statistics = world.All<Statistics>().Add(player.document.dbid);
    statistics.match_won = wins;
    statistics.match_won_3star = wins * chance.Between(15, 35) / 100;
    // A row of wins can't be longer than the number of wins.
    statistics.match_won_row_max = std::min(wins, chance.Between(3, 6) + habits.skill / 1500);
    // Counts the deck in use, so he must be equipped before.
    CountCardsPlayed(statistics, ActiveDeckOf(player), matches, chance);
}

// Adds the cosmetics in use to his belongings, because the requests demand that.
void OwnWhatHeWears(World& world, Player& player) {
    const PlayerDoc& document = player.document;
    // The profile holds the avatar's asset id, but Give needs the entity, so it is searched for
    // among all avatars.
    for (const Entity* avatar : StaticDataManager::GetEntitiesPerType(EntityType::Avatar))
        if (const GItem* item = GetComponent<GItem>(avatar); item && item->assetId == document.profile->avatar)
            Give(world, player, avatar->id, 1);
    if (!std::ranges::count(StaticDataManager::GetInitialTransaction()->FreeTowers, document.towerid,
                            [](const auto& row) { return row.Tower; }))
        Give(world, player, document.towerid, 1);
}

Player& AddInhabitant(World& world, int number, double place, Chance chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const Homeland& homeland = numbers.countries.at(RowAt(numbers.countries, chance.Share(), &Homeland::weight));
    const std::string dbid = chance.Id();
    // Refers to the stored record, not to a copy.
    const Inhabitant& habits = world.All<Inhabitant>().Add(dbid) = DrawHabits(number, place, homeland, chance);
    // Filed under the hour at which his day ends: 22 + 5 hours gives "3".
    world.All<Leavers>().Add(std::to_string(habits.LeavingHour())).players.push_back(dbid);

    const GInitialTransaction& economy = *StaticDataManager::GetInitialTransaction();
    Player& player = AddEmptyPlayer(world, dbid, FirstInhabitantId + number);
    PlayerDoc& document = player.document;
    GiveName(world, document, chance);
    document.profile->country = homeland.code;
    document.profile->avatar = chance.OneOf(economy.AvailAvatars).Avatar;
    // The chance of a tower from AvailTowers grows with his place, up to nearly one half.
    document.towerid = chance.OneOf(chance.Happens(place / 2) ? economy.AvailTowers : economy.FreeTowers).Tower;
    OwnWhatHeWears(world, player);
    document.gold = 200 + chance.Between(0, habits.skill * 3);
    document.gems = chance.Between(0, 400);
    // Comes before Equip, which chooses the deck by his highest league and gets random numbers
    // that depend on it.
    SetMedals(player, habits.skill);
    Equip(world, player, chance.For(document.maxleagueid));
    InventPast(world, player, habits, chance);
    return player;
}

}  // namespace

void Populate(World& world, int players) {
    // Makes repeated calls harmless, whatever number of players they ask for.
    if (world.All<Population>().Has(ThePopulation)) return;
    if (world.Server().lastPlayer == 0) BeginEarlyInSeason(world);
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    if (players == 0) players = numbers.players;
    // The seed is stored with the world because ChanceOfDay needs it later.
    const Chance chance{world.All<Population>().Add(ThePopulation).seed = numbers.seed};
    std::vector<Player*> all;
    // The middle of each player's slice: 4 players get 0.125, 0.375, 0.625 and 0.875. Rising
    // places give rising leagues, which is the order that FoundClans expects.
    for (int number = 0; number < players; number++)
        all.push_back(&AddInhabitant(world, number, (number + 0.5) / players, chance.For(0).For(number)));
    // Clans, seasons and players draw from separate branches, so a change to the draws of one
    // leaves the others alone.
    FoundClans(world, std::move(all), chance.For(1));
    InventPastSeasons(world, chance.For(2));
    InventTournamentPoints(world);
    // Real players of worlds from before ranks existed are written again, so that they get one.
    for (const std::string& user : world.users.Keys()) world.players.Find(world.users.Peek(user)->player);
}

const Inhabitant* FindInhabitant(World& world, const std::string& dbid) {
    return world.All<Inhabitant>().Peek(dbid);
}

Player& PlayerCalled(World& world, const std::string& name) {
    const InhabitantName* known = world.All<InhabitantName>().Peek(InLowerCase(name));
    // The name of a simulated player counts in any letter case; any other text is tried as a dbid.
    // Only then are the users' players compared by name, with exact letter case.
    if (Player* player = world.players.Find(known ? known->player : name)) return *player;
    for (const std::string& user : world.users.Keys())
        if (Player* player = world.players.Find(world.users.Peek(user)->player);
            player && player->document.name == name)
            return *player;
    throw Error("there is no player called \"" + name + '"');
}

bool IsQuiet(World& world) {
    const Population* population = world.All<Population>().Peek(ThePopulation);
    // A world that isn't populated counts as quiet.
    return !population || population->isQuiet;
}

void SetQuiet(World& world, bool isQuiet) {
    // Must come first: the record added below marks the world as populated, so a later Populate
    // would return without creating anybody.
    Populate(world);
    world.All<Population>().Add(ThePopulation).isQuiet = isQuiet;
}

Chance ChanceOfDay(World& world, const Inhabitant& inhabitant, std::int64_t day) {
    // Uses the stored seed, not the current setting, so changed server numbers don't alter his
    // days. The world must be populated, which holds wherever an Inhabitant exists.
    return Chance{world.All<Population>().Peek(ThePopulation)->seed}.For(day).For(inhabitant.number);
}

}  // namespace Korrund
