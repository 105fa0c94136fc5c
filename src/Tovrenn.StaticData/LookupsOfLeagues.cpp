// StaticDataManager's look-ups about leagues, events and chests.

#include <algorithm>
#include <limits>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"

namespace Korrund {
namespace {

// Gives an empty span when there is no server setup, so callers can loop over the rows without a
// null check. The span looks into the setup's own list and must not outlive it.
std::span<const LeagueObj> Ladder() {
    const GMatchServerSetup* setup = StaticDataManager::GetSrvSetup();
    return setup ? std::span(setup->Leagues) : std::span<const LeagueObj>();
}

// Compares against name + ext without building the joined string. The size test keeps the two
// parts from overlapping: with name "ab" and ext "bc", "abc" passes both the prefix and the suffix
// test, but its size is 3, not 4.
bool IsNamed(const Entity& entity, std::string_view name, std::string_view ext) {
    const std::string_view whole = entity.name;
    return whole.size() == name.size() + ext.size() && whole.starts_with(name) && whole.ends_with(ext);
}

}  // namespace

// An event id of zero selects the config of the initial transaction. A non-zero id without a
// GEvent leaves NoEntity and does not fall back to that config. The result points into the
// config's own list, and is null if no row names the league.
const GMatchMakeConfig* StaticDataManager::GetLeagueMatchMakeConfig(EntityId leagueId, EntityId eventId) {
    EntityId id = NoEntity;
    if (eventId) {
        if (const auto* event = GetEntityComponent<GEvent>(eventId)) id = event->matchMakeCfg;
    } else if (const GInitialTransaction* economy = GetInitialTransaction()) {
        id = economy->matchMakeCfg;
    }
    if (const auto* making = GetEntityComponent<GMatchMakingConfig>(id))
        for (const GMatchMakeConfig& row : making->configs)
            if (row.league == leagueId) return &row;
    return nullptr;
}

EntityId StaticDataManager::GetLeagueIdForCard(EntityId cardId) {
    const EntityId* league = CurrentIndex().cardsToLeague.Find(cardId);
    return league ? *league : NoEntity;
}

const GMatchLeague* StaticDataManager::GetLeagueForCard(EntityId cardId) {
    return GetEntityComponent<GMatchLeague>(GetLeagueIdForCard(cardId));
}

// A card without a league gets the largest int, so a smaller medal count never reaches it. This
// differs from GetMedalForLeague, which answers -1 for an unknown league.
int StaticDataManager::GetEloForCard(EntityId cardId) {
    const EntityId* league = CurrentIndex().cardsToLeague.Find(cardId);
    return league ? GetMedalForLeague(*league) : std::numeric_limits<int>::max();
}

// Picks the highest threshold that the medals reach: with thresholds 0, 300 and 600, 450 medals
// give the league at 300. The comparison runs in 64 bits because a negative int compared with an
// unsigned threshold would turn into a huge number. Negative medals therefore give NoEntity. The
// >= lets a league with threshold 0 replace the initial best of 0.
EntityId StaticDataManager::GetLeagueForMedals(int medals) {
    std::int64_t best = 0;
    EntityId answer = NoEntity;
    for (const auto& [league, threshold] : CurrentIndex().leaguesElo)
        if (threshold <= std::int64_t{medals} && threshold >= best) {
            best = threshold;
            answer = league;
        }
    return answer;
}

int StaticDataManager::GetMedalForLeague(EntityId league) {
    const std::uint32_t* threshold = CurrentIndex().leaguesElo.Find(league);
    return threshold ? static_cast<int>(*threshold) : -1;
}

// Reads Regress from the ladder row, not the threshold that GetMedalForLeague returns. A league
// outside the ladder gives 0.
int StaticDataManager::GetMinMedalForLeague(EntityId leagueId) {
    for (const LeagueObj& row : Ladder())
        if (row.League == leagueId) return row.Regress;
    return 0;
}

EntityId StaticDataManager::GetNextLeague(EntityId leagueId) {
    const auto ladder = Leagues();
    // Written as i + 1 < size because size - 1 would wrap around on an empty ladder. The last
    // league has no successor and ends in NoEntity.
    for (std::size_t i = 0; i + 1 < ladder.size(); i++)
        if (ladder[i] == leagueId) return ladder[i + 1];
    return NoEntity;
}

EntityId StaticDataManager::GetPreviousLeague(EntityId leagueId) {
    const auto ladder = Leagues();
    // Starts at 1 so that ladder[i - 1] exists; the first league therefore gives NoEntity, as an
    // unknown one does.
    for (std::size_t i = 1; i < ladder.size(); i++)
        if (ladder[i] == leagueId) return ladder[i - 1];
    return NoEntity;
}

// A ladder row counts as a season league if its entity has a GMatchSeasonLeague component. The
// result keeps the ladder's order.
std::vector<EntityId> StaticDataManager::GetSeasonLeagues() {
    std::vector<EntityId> leagues;
    for (const LeagueObj& row : Ladder())
        if (GetEntityComponent<GMatchSeasonLeague>(row.League)) leagues.push_back(row.League);
    return leagues;
}

// Uses the same test as GetSeasonLeagues and stops at the first hit, so it equals the first
// element of that list.
EntityId StaticDataManager::GetFirstSeasonLeagueId() {
    for (const LeagueObj& row : Ladder())
        if (GetEntityComponent<GMatchSeasonLeague>(row.League)) return row.League;
    return NoEntity;
}

// The index maps cards to leagues, so the reverse question walks all of it, and the cards come in
// the index's order.
std::vector<EntityId> StaticDataManager::GetLeagueCards(EntityId league) {
    std::vector<EntityId> cards;
    for (const auto& [card, owner] : CurrentIndex().cardsToLeague)
        if (owner == league) cards.push_back(card);
    return cards;
}

std::vector<std::string> StaticDataManager::GetLeagueMaps(EntityId league) {
    std::vector<std::string> maps;
    for (const auto& [map, owner] : CurrentIndex().mapsToLeague)
        if (owner == league) maps.push_back(map);
    return maps;
}

EntityId StaticDataManager::GetLeagueIdForShopEntry(EntityId shopEntryId) {
    const GInitialTransaction* economy = GetInitialTransaction();
    // Entries that the economy itself lists belong to no league, even if a league lists them too,
    // so this test must come before the loop.
    if (economy && std::ranges::count(economy->ShopEntries, shopEntryId, &ShopEntryEntry::ShopEntry)) return NoEntity;
    for (const EntityId id : Leagues())
        if (const auto* league = GetEntityComponent<GMatchLeague>(id);
            league && std::ranges::count(league->ShopEntries, shopEntryId, &ShopEntryEntry::ShopEntry))
            return id;
    return NoEntity;
}

// The list is empty, so FirstTutorialLeague gives NoEntity, IsTutorialLeague false and
// GetFtueIndexFromLeagueId 0 for any league.
std::span<const EntityId> StaticDataManager::GetTutorialLeagues() {
    return {};
}

EntityId StaticDataManager::FirstTutorialLeague() {
    const auto leagues = GetTutorialLeagues();
    return leagues.empty() ? NoEntity : leagues[0];
}

bool StaticDataManager::IsTutorialLeague(EntityId leagueId) {
    return std::ranges::count(GetTutorialLeagues(), leagueId) > 0;
}

// A league that is not found gives the size of the list, because find then returns its end.
std::uint32_t StaticDataManager::GetFtueIndexFromLeagueId(EntityId league) {
    const auto leagues = GetTutorialLeagues();
    return static_cast<std::uint32_t>(std::ranges::find(leagues, league) - leagues.begin());
}

// Walks the ladder from its start until it meets either the league that opens mastery or the one
// reached. With ladder A, B, C and opening at B, reaching C returns true at B, while reaching A
// returns false at A.
bool StaticDataManager::IsMasteryHeroUnlocked(int maxMedals) {
    const EntityId opens = GetHeroMasteyLeagueUnlock();
    const EntityId reached = GetLeagueForMedals(maxMedals);
    for (const EntityId league : Leagues()) {
        // Must be tested before reached, so that arriving exactly in the opening league counts as
        // unlocked.
        if (league == opens) return true;
        if (league == reached) return false;
    }
    return false;
}

const Entity* StaticDataManager::GetChestByName(std::string_view name) {
    for (const Entity* chest : Chests())
        if (chest->name == name) return chest;
    return nullptr;
}

// Finds the league's variant of a chest by name: base "chest_gold" and lootTableExt "_l3" lead to
// "chest_gold_l3". If the base, the league or the variant is missing, the base id comes back
// unchanged.
EntityId StaticDataManager::GetChestForLeague(EntityId baseChestId, EntityId leagueId) {
    const Entity* base = GetEntity(baseChestId);
    const auto* league = GetEntityComponent<GMatchLeague>(leagueId);
    if (base && league)
        for (const Entity* chest : Chests())
            if (IsNamed(*chest, base->name, league->lootTableExt)) return chest->id;
    return baseChestId;
}

EntityId StaticDataManager::GetWarpassChestForMedals(EntityId baseChestId, EntityId leagueId) {
    return GetChestForLeague(baseChestId, leagueId);
}
// Differs from the overload above only in the type of the second argument, so a medal count held
// as an EntityId would be taken for a league.
EntityId StaticDataManager::GetWarpassChestForMedals(EntityId baseChestId, int medals) {
    return GetChestForLeague(baseChestId, GetLeagueForMedals(medals));
}

EntityId StaticDataManager::GetChestLeague(EntityId chestId) {
    const Entity* chest = GetEntity(chestId);
    if (!chest) return NoEntity;
    const std::string_view name = chest->name;
    // Without an underscore rfind returns npos, and npos + 1 wraps to 0, so the whole name is the
    // last part. "chest_gold_l3" gives "l3", which matches the extension "_l3" once its underscore
    // is cut off.
    const std::string_view lastPart = name.substr(name.rfind('_') + 1);
    for (const EntityId id : Leagues())
        if (const auto* league = GetEntityComponent<GMatchLeague>(id);
            league && league->lootTableExt.starts_with('_') &&
            std::string_view(league->lootTableExt).substr(1) == lastPart)
            return id;
    // Runs only after the name test has failed for every league, so a name match in a late league
    // beats a reward match in an early one. Here a chest belongs to a league through its win
    // rewards or the shop entry of its fortune chest.
    for (const EntityId id : Leagues()) {
        const auto* league = GetEntityComponent<GMatchLeague>(id);
        if (!league) continue;
        if (std::ranges::count(league->winRewards, chestId, &DropTable::Item)) return id;
        if (const auto* entry = GetEntityComponent<GShopEntry>(league->fortuneChest); entry && entry->item == chestId)
            return id;
    }
    return NoEntity;
}

// Collects the chests whose name is one of the master loot names followed by ext, each chest at
// most once and in the order of Chests().
std::vector<const Entity*> StaticDataManager::GetMasterLoot(std::string_view ext) {
    std::vector<const Entity*> chests;
    for (const Entity* chest : Chests())
        if (std::ranges::any_of(MasterLootNames(), [&](const auto& name) { return IsNamed(*chest, name, ext); }))
            chests.push_back(chest);
    return chests;
}

EntityId StaticDataManager::ChestMapper(std::string_view rarity) {
    const std::string name = LowerCase(rarity);
    if (name == "common") return CommonChestId;
    if (name == "rare") return RareChestId;
    if (name == "epic") return EpicChestId;
    if (name == "legendary") return LegendaryChestId;
    return 0;
}

// Ignores letter case like ChestMapper, but also knows "special". An unknown rarity gives 0. The
// ids are fixed here, so they must agree with the loaded data.
EntityId StaticDataManager::MineBotMapper(std::string_view rarity) {
    const std::string name = LowerCase(rarity);
    if (name == "common") return 2000135558;
    if (name == "special") return 150940569;
    if (name == "rare") return 2507846822;
    if (name == "epic") return 3552175480;
    if (name == "legendary") return 3913236849;
    return 0;
}

// Yields an empty span if either the setup or its planner component is missing.
std::span<const EventPlanning> StaticDataManager::GetEventPlanner() {
    const GMatchServerSetup* setup = GetSrvSetup();
    const auto* planner = setup ? GetEntityComponent<GEventPlanner>(setup->eventPlan) : nullptr;
    return planner ? std::span(planner->events) : std::span<const EventPlanning>();
}

}  // namespace Korrund
