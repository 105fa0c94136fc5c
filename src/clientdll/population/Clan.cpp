#include "clientdll/population/Clan.h"

#include <algorithm>
#include <set>

#include "Tovrenn.Contract/ClanColors.h"
#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/clans/ClanChest.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Settlers.h"

namespace Korrund {

RECORD(Membership)
RECORD(Clan)

namespace {

std::string InventClanName(std::set<std::string>& taken, Chance& chance) {
    const auto& words = ServerNumbers<PopulationNumbers>();
    for (;;) {
        const std::string first = chance.OneOf(chance.Happens(0.6) ? words.creatures : words.adjectives);
        const std::string name = first + " " + chance.OneOf(words.places);
        if (taken.insert(name).second) return name;
    }
}

std::string DrawUnlocked(const std::map<std::string, int>& unlockLevels, int level, Chance& chance) {
    std::vector<std::string> unlocked;
    for (const auto& [id, from] : unlockLevels)
        if (from <= level) unlocked.push_back(id);
    return chance.OneOf(unlocked);
}

// Draws a light symbol on a dark ground of a clearly different hue, or a dark one on a light ground. Only pairs that
// can be told apart in a small badge count: a blue symbol on dark red can't.
void DrawBadge(ClanProfilData& profile, Chance& chance) {
    constexpr int Hues = ClanLogoConfiguration::PaletteSize / 2;
    const int hue = chance.Between(0, Hues - 1);
    std::vector<ClanLogoConfiguration> readable;
    for (int apart = 3; apart <= Hues - 3; apart++) {
        const int other = (hue + apart) % Hues;
        for (const int isGroundLight : {0, 1})
            if (const ClanLogoConfiguration colors{2 * other + 1 - isGroundLight, 2 * hue + isGroundLight};
                Contrast(colors) >= LeastContrast)
                readable.push_back(colors);
    }
    ClanLogoConfiguration colors = chance.OneOf(readable);
    colors.frameColor = 2 * chance.Between(0, Hues - 1) + 1;
    profile.badgecolor = colors.ToString();
    profile.badgeframeid = DrawUnlocked(StaticDataManager::GetBadgeFramesUnlockLevel(), profile.GetLevel(), chance);
    profile.badgesymbolid = DrawUnlocked(StaticDataManager::GetBadgeSymbolsUnlockLevel(), profile.GetLevel(), chance);
}

// The ages and sizes of the first clans. Stronger clans are older. `members` is the size of each, `total` their sum.
struct ClanPlan {
    int xp, members;
};

std::vector<ClanPlan> PlanClans(int count, int total, Chance& chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const int levels = static_cast<int>(StaticDataManager::GetClanConfig()->levels.size());
    std::vector<ClanPlan> plans;
    std::vector<int> growing;  // clans by index, repeated according to their growth
    for (int i = 0; i < count; i++) {
        const int level = std::clamp(i * i * (levels - 1) / (count * count) + chance.Between(-1, 1), 0, levels - 2);
        const auto range = StaticDataManager::GetXpRangeForClanLevel(level);
        const int xp = chance.Between(range.min, range.max - 1);
        const bool isFull = i % numbers.fullEvery == numbers.fullEvery - 1;
        plans.push_back({xp, isFull ? StaticDataManager::GetClanMaxMembers(xp) : numbers.fewestMembers});
        total -= plans.back().members;
        if (!isFull) growing.insert(growing.end(), static_cast<std::size_t>(chance.Between(1, 8)), i);
    }
    for (; total > 0 && !growing.empty(); total--) {
        const int drawn = chance.OneOf(growing);
        if (++plans[drawn].members + 1 >= StaticDataManager::GetClanMaxMembers(plans[drawn].xp))
            std::erase(growing, drawn);
    }
    return plans;
}

EClanMemberType RoleAt(std::size_t seniority) {
    if (seniority == 0) return EClanMemberType::Owner;
    if (seniority % 9 == 1) return EClanMemberType::Admin;
    return seniority % 5 == 3 ? EClanMemberType::Master : EClanMemberType::Normal;
}

// `members` are sorted by strength, the strongest first.
void FoundClan(World& world, Clan& clan, std::span<Player* const> members, Chance& chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const int days = 20 + clan.profile.xp / 100;
    ClanProfilData& profile = clan.profile;
    profile.creator = members.front()->document.dbid;
    profile.country = members.front()->document.profile->country;
    profile.description = chance.OneOf(numbers.mottos);
    const int weakest = members.back()->document.medals;
    profile.requiredmedals =
        weakest < numbers.beginnersMedals || chance.Happens(0.15) ? 0 : weakest * 3 / 4 / 100 * 100;
    profile.created = profile.lastedit = {StartOfDay(Today(world) - days).Seconds()};
    profile.lastused = {StartOfDay(Today(world)).Seconds()};
    DrawBadge(profile, chance);
    for (std::size_t i = 0; i < members.size(); i++)
        AddMember(clan, *members[i], RoleAt(i), StartOfDay(Today(world) - (i ? chance.Between(2, days) : days)));
}

// Starts the clans' chests at different days of their cycle. A running one holds the skulls of the days that have
// passed.
void BeginChest(World& world, Clan& clan, int number, Chance chance) {
    const auto running = static_cast<int>(StaticDataManager::GetClanChestDuration() / DaySeconds);
    const int round = running + static_cast<int>(StaticDataManager::GetClanChestCooldown() / DaySeconds);
    const int age = number % round < running ? number % round : number % round - round;
    PlanChest(world, clan, StartOfDay(Today(world) - age));
    for (const Membership& member : clan.members)
        if (const int skulls = age > 0 ? chance.Between(0, age * FindInhabitant(world, member.id)->matches) : 0)
            clan.profile.supply->contributors.push_back({skulls, member.id});
}

}  // namespace

void AddMember(Clan& clan, Player& player, EClanMemberType role, Time joined) {
    auto place = std::ranges::find(clan.members, player.document.dbid, &Membership::id);
    if (place == clan.members.end()) place = clan.members.emplace(place);
    *place = {.id = player.document.dbid, .role = role, .joined = {joined.Seconds()}};
    player.document.clan->id = clan.profile.id;
    player.document.clan->usr.clanjoin = {joined.Seconds()};
}

void FoundClans(World& world, std::vector<Player*> players, Chance chance) {
    const auto& numbers = ServerNumbers<PopulationNumbers>();
    const int count = static_cast<int>(players.size()) / numbers.playersPerClan;
    const auto inClans = static_cast<std::size_t>(numbers.shareInClans * static_cast<double>(players.size()));

    // Players whose level allows a clan, except for a few who stay alone. Clans mix neighbouring leagues.
    const int leastLevel = StaticDataManager::GetInitialTransaction()->clanLockPlayerLevel;
    std::erase_if(players, [&](const Player* player) { return player->document.level < leastLevel; });
    while (players.size() > inClans) players.erase(players.begin() + chance.Below(players.size()));
    for (std::size_t i = 0; i < players.size(); i++)
        std::swap(players[i], players[std::min(i + chance.Below(players.size() / 12 + 1), players.size() - 1)]);

    std::set<std::string> names;
    std::span<Player*> rest(players);
    for (int i = 0; const ClanPlan& plan : PlanClans(count, static_cast<int>(players.size()), chance)) {
        const std::span members = rest.first(std::min<std::size_t>(plan.members, rest.size()));
        if (members.empty()) return;
        rest = rest.subspan(members.size());
        std::ranges::stable_sort(members, std::greater(), [](const Player* player) { return player->document.medals; });
        const std::string id = chance.Id();
        Clan& clan = world.All<Clan>().Add(id);
        clan.profile.id = id;
        clan.profile.name = InventClanName(names, chance);
        clan.profile.type = EnumName(++i % numbers.privateEvery ? EClanType::Public : EClanType::Private);
        clan.profile.xp = plan.xp;
        FoundClan(world, clan, members, chance);
        BeginChest(world, clan, i, chance.For(static_cast<std::uint64_t>(i)));
    }
}

}  // namespace Korrund
