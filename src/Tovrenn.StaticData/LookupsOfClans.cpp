// StaticDataManager's look-ups about clans.

#include <algorithm>
#include <limits>

#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// An empty span stands for a missing config, so that callers can loop without a check of their
// own. It views the config's own list and copies nothing.
std::span<const ClanLevelDef> Levels() {
    const GClanConfig* config = StaticDataManager::GetClanConfig();
    return config ? std::span(config->levels) : std::span<const ClanLevelDef>();
}

// Null when there are no levels or the entry isn't found. The index needs no check, as
// GetClanLevel keeps it within a list that isn't empty.
const GClanLevel* LevelFor(int xp) {
    const auto levels = Levels();
    return levels.empty() ? nullptr
                          : StaticDataManager::GetEntityComponent<GClanLevel>(
                                levels[static_cast<std::size_t>(StaticDataManager::GetClanLevel(xp))].level);
}

// The member pointer picks the column. A level behind the last supply gives maxInt, as a
// requirement out of reach.
int SupplyValue(int level, int GClanSupply::*column) {
    const auto supplies = StaticDataManager::GetClanBaseChestsIds();
    if (level < 0) return 0;
    return static_cast<std::size_t>(level) < supplies.size() ? supplies[static_cast<std::size_t>(level)].*column
                                                             : maxInt;
}

template <class Row>
std::map<std::string, int> UnlockLevels(std::vector<Row> GClanLevel::*list, std::string Row::*name) {
    std::map<std::string, int> unlocks;
    int index = 0;
    for (const ClanLevelDef& row : Levels()) {
        // emplace keeps the first entry for a name, so a badge listed at levels 1 and 3 stays at
        // 1. The index also grows for rows whose entity isn't found, as it counts positions.
        if (const auto* level = StaticDataManager::GetEntityComponent<GClanLevel>(row.level))
            for (const Row& badge : level->*list) unlocks.emplace(badge.*name, index);
        index++;
    }
    return unlocks;
}

}  // namespace

const GClanConfig* StaticDataManager::GetClanConfig() {
    const GMatchServerSetup* setup = GetSrvSetup();
    return setup ? GetEntityComponent<GClanConfig>(setup->clanConfig) : nullptr;
}

int StaticDataManager::GetClanLevel(int xp) {
    const auto levels = Levels();
    // A row's xp is where its level ends: with 100, 300 and 600, 99 xp give level 0 and 100 give
    // 1. From 600 on, the search finds nothing and min brings the result back to 2. Without rows,
    // max turns -1 into 0.
    const auto level = std::ranges::find_if(levels, [&](const ClanLevelDef& row) { return row.xp > xp; });
    return std::max(0, static_cast<int>(std::min(level - levels.begin(), std::ssize(levels) - 1)));
}

int StaticDataManager::GetClanMaxMembers(int xp) {
    const GClanLevel* level = LevelFor(xp);
    return level ? level->maxMembers : 0;
}

int StaticDataManager::GetClanChestMaxLevel(int xp) {
    const GClanLevel* level = LevelFor(xp);
    // Drops are counted, while chest levels start at 0, so 3 drops make 2 the highest; -1 means no
    // chest.
    return level ? level->maxSupplyDrops - 1 : -1;
}

StaticDataManager::XpRange StaticDataManager::GetXpRangeForClanLevel(int level) {
    const auto levels = Levels();
    const int count = static_cast<int>(levels.size());
    const auto end = [&](int row) { return row < 0 || row >= count ? 0 : levels[static_cast<std::size_t>(row)].xp; };
    if (level < 0) return {0, end(0)};
    if (level < count - 1) return {end(level - 1), end(level)};
    // The last level has no upper end, so its own xp isn't used: with rows of 100, 300 and 600,
    // level 2 spans 300 to maxInt. Higher levels give the same.
    return {end(count - 2), maxInt};
}

StaticDataManager::ClanChest StaticDataManager::GetClanChestDataForSkulls(int skulls, int maxLevel, bool next) {
    const auto supplies = GetClanBaseChestsIds();
    // Limited by both the clan's level and the list. With -1 the loop is skipped and the result
    // has no supply.
    const int last = std::min(maxLevel, static_cast<int>(supplies.size()) - 1);
    for (int i = 0; i <= last; i++) {
        // Skulls equal to the requirement reach the chest. With 10, 50 and 100 required and all
        // three allowed, 60 skulls stop at row 2: the chest reached is 1, the next one 2.
        if (supplies[static_cast<std::size_t>(i)].requiredDogtags <= skulls) continue;
        const int level = next ? i : i - 1;
        return {level, i ? &supplies[static_cast<std::size_t>(level)] : nullptr};
    }
    return {last, last >= 0 ? &supplies[static_cast<std::size_t>(last)] : nullptr};
}

int StaticDataManager::GetClanChestLevelForSkulls(int skullCount, int xp) {
    return GetClanChestDataForSkulls(skullCount, GetClanChestMaxLevel(xp), false).level;
}

EntityId StaticDataManager::GetClanChestBaseChestId(int skullCount, int xp) {
    const GClanSupply* supply = GetClanChestDataForSkulls(skullCount, GetClanChestMaxLevel(xp), true).supply;
    return supply ? supply->chest : 0;
}

int StaticDataManager::GetClanChestRequieredSkulls(int level) {
    return SupplyValue(level, &GClanSupply::requiredDogtags);
}
int StaticDataManager::GetClanChestRequieredMemberMinSkulls(int level) {
    return SupplyValue(level, &GClanSupply::minUserDogtags);
}

StaticDataManager::ClanChest StaticDataManager::GetClanChestByRewardId(EntityId rewardId) {
    int level = 0;
    for (const GClanSupply& supply : GetClanBaseChestsIds()) {
        if (supply.chest == rewardId) return {level, &supply};
        level++;
    }
    return {-1, nullptr};
}

int StaticDataManager::GetRequieredClanLevelForSupply(int supplyLevel) {
    int index = 0;
    for (const ClanLevelDef& row : Levels()) {
        const auto* level = GetEntityComponent<GClanLevel>(row.level);
        // The first level that allows this chest ends the search; if none does, index ends up as
        // the number of levels, one past the last.
        if (level && level->maxSupplyDrops - 1 >= supplyLevel) break;
        index++;
    }
    return index;
}

std::span<const GClanSupply> StaticDataManager::GetClanBaseChestsIds() {
    const GClanConfig* config = GetClanConfig();
    return config ? std::span(config->supplies) : std::span<const GClanSupply>();
}

std::map<std::string, int> StaticDataManager::GetBadgeFramesUnlockLevel() {
    return UnlockLevels(&GClanLevel::badgeFrames, &BadgeFrameEntry::BadgeFrame);
}
std::map<std::string, int> StaticDataManager::GetBadgeSymbolsUnlockLevel() {
    return UnlockLevels(&GClanLevel::badgeSymbols, &BadgeSymbolEntry::BadgeSymbol);
}

float StaticDataManager::GetClanChestDuration() {
    const GClanConfig* config = GetClanConfig();
    return config ? config->supplyDropDuration : 0;
}
float StaticDataManager::GetClanChestCooldown() {
    const GClanConfig* config = GetClanConfig();
    return config ? config->supplyDropCooldown : 0;
}
float StaticDataManager::GetClanChestLockDuration() {
    const GClanConfig* config = GetClanConfig();
    return config ? config->supplyLockDuration : 0;
}

}  // namespace Korrund
