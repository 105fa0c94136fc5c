// StaticDataManager's look-ups about the economy, players, cards and mastery.

#include <algorithm>
#include <limits>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Rarities 0 to 3 have columns in the upgrade table; this one lies just past them.
constexpr int heroRarity = 4;
// GetHeroMasteryLevels reads this fixed entity, whereas GetRequieredXpForMasterLevel goes through
// the economy's masteryCfg.
constexpr EntityId heroMasteryLevels = 1314480586;

const GMatchPlayer* PlayerTable() {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    return economy ? StaticDataManager::GetEntityComponent<GMatchPlayer>(economy->player) : nullptr;
}

// The level is used as a row number and clamped to the table: with three rows, level 7 reads row 2
// and level -1 reads row 0. The empty check must come first, because clamp with an upper bound of
// -1 below the lower bound 0 is undefined.
const GMatchPlayerLevel* LevelOfPlayer(int level) {
    const GMatchPlayer* player = PlayerTable();
    if (!player || player->Levels.empty()) return nullptr;
    const int row = std::clamp(level, 0, static_cast<int>(player->Levels.size()) - 1);
    return StaticDataManager::GetEntityComponent<GMatchPlayerLevel>(
        player->Levels[static_cast<std::size_t>(row)].Level);
}

using UpgradeColumns = int GCardUpgrade::*[4];  // the columns of the four rarities

// The card's rarity picks the column and the level picks the row, so the three upgrade getters
// share their checks. The columns must be passed in the order normal, rare, epic, unique, which
// are rarities 0 to 3. A hero, an unknown card or a level outside the table gives 0.
int UpgradeValue(EntityId cardId, int level, const UpgradeColumns& columns) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    const GCardUpgrade* row = StaticDataManager::GetCardUpgrade(level);
    return card && row && card->rarity >= 0 && card->rarity < 4 ? row->*columns[card->rarity] : 0;
}

// Ids without a GCard component count neither as heroes nor as ordinary cards.
int CountCards(bool heroes) {
    return static_cast<int>(std::ranges::count_if(StaticDataManager::Cards(), [&](EntityId id) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        return card && (card->rarity == heroRarity) == heroes;
    }));
}

}  // namespace

double StaticDataManager::GetSeasonRewardRegistrationPeriodDuration() {
    const GInitialTransaction* economy = GetInitialTransaction();
    return economy ? economy->seasonRegRankRewardPeriod : 0;
}

double StaticDataManager::GetAdRewardCooldown() {
    const GInitialTransaction* economy = GetInitialTransaction();
    // Without economy data the cooldown is 3600 rather than 0, so missing data does not read as no
    // cooldown.
    return economy ? economy->adRewardCooldown : 3600;
}

// A placement that is not listed gets maxInt, which in practice means no cap.
int StaticDataManager::GetAdRewardCap(std::string_view id) {
    if (const GInitialTransaction* economy = GetInitialTransaction())
        for (const AdPlacement& row : economy->adPlacements)
            if (row.Id == id) return row.Max;
    return maxInt;
}

// If several rows share a type, the first one wins.
EntityId StaticDataManager::GetResourcePerType(int index) {
    if (const GInitialTransaction* economy = GetInitialTransaction())
        for (const ResourceObj& row : economy->Resources)
            if (row.type == index) return row.Resource;
    return NoEntity;
}

std::vector<EntityId> StaticDataManager::GetStartingDeck() {
    std::vector<EntityId> deck;
    if (const GInitialTransaction* economy = GetInitialTransaction())
        for (const CardObj& row : economy->InitalCards)
            if (deck.size() < 8) deck.push_back(row.Card);
    return deck;
}

bool StaticDataManager::FtueExists(std::string_view name) {
    const GInitialTransaction* economy = GetInitialTransaction();
    return economy && std::ranges::count(economy->FTUES, name, &FTUEObj::FTUE);
}

// Levels count from row 0, so a table of three rows has the maximum level 2. The max keeps an
// empty table at 0 instead of -1.
int StaticDataManager::GetMaxPlayerLevel() {
    const GMatchPlayer* player = PlayerTable();
    return player ? std::max(static_cast<int>(player->Levels.size()) - 1, 0) : 0;
}

// A missing level record gives the largest unsigned value, a requirement out of practical reach. A
// level beyond the table does not: LevelOfPlayer clamps it, so it gets the last row's xp.
std::uint32_t StaticDataManager::GetXpRequieredForPlayerLevel(int playerLevel) {
    const GMatchPlayerLevel* level = LevelOfPlayer(playerLevel);
    return level ? static_cast<std::uint32_t>(level->xp) : std::numeric_limits<std::uint32_t>::max();
}

EntityId StaticDataManager::SideTower(int playerLevel) {
    const GMatchPlayerLevel* level = LevelOfPlayer(playerLevel);
    return level ? level->secondTower : NoEntity;
}

// The result points into the economy's own table, so it must not be kept longer than that data. It
// is null for a level outside the table.
const GCardUpgrade* StaticDataManager::GetCardUpgrade(int level) {
    const GInitialTransaction* economy = GetInitialTransaction();
    const std::size_t row = static_cast<std::size_t>(level);  // a negative level becomes larger than any row
    return economy && row < economy->gCardUpgrades.size() ? &economy->gCardUpgrades[row] : nullptr;
}

int StaticDataManager::GetCardUpgradeAmount(EntityId cardId, int level) {
    return UpgradeValue(cardId, level,
                        {&GCardUpgrade::normal_cards, &GCardUpgrade::rare_cards, &GCardUpgrade::epic_cards,
                         &GCardUpgrade::unique_cards});
}

int StaticDataManager::GetCardUpgradeGoldAmount(EntityId cardId, int level) {
    return UpgradeValue(
        cardId, level,
        {&GCardUpgrade::normal_gold, &GCardUpgrade::rare_gold, &GCardUpgrade::epic_gold, &GCardUpgrade::unique_gold});
}

int StaticDataManager::GetCardUpgradeXpAmount(EntityId cardId, int level) {
    return UpgradeValue(
        cardId, level,
        {&GCardUpgrade::normal_xp, &GCardUpgrade::rare_xp, &GCardUpgrade::epic_xp, &GCardUpgrade::unique_xp});
}

int StaticDataManager::GetCardMaxLevel(int rarity) {
    const auto& levels = CurrentIndex().cardMaxLevels;
    // A negative rarity becomes a very large index and fails the bounds test, so it gives 0 like
    // one that is too high.
    const std::size_t column = static_cast<std::size_t>(rarity);
    return column < levels.size() ? levels[column] : 0;
}

int StaticDataManager::GetCardCollectionSize() {
    return CountCards(false);
}
int StaticDataManager::GetHeroCollectionSize() {
    return CountCards(true);
}

float StaticDataManager::GetLevelModifierForRarity(int level, int rarity) {
    return GetLevelModifier(GetInitialTransaction(), level, rarity);
}

int StaticDataManager::GetDefaultLevelForRarity(int rarity) {
    const GInitialTransaction* economy = GetInitialTransaction();
    if (!economy || economy->tournamentOffsets.empty()) return 0;
    const TournamentOffset& row = economy->tournamentOffsets[0];
    // Indexed by rarity, so the order matters. Heroes, at index 4, take the normal offset again:
    // rarity 3 gives unique, 4 gives normal and 5 gives 0. Only the first row of tournamentOffsets
    // is read.
    const int levels[] = {row.normal, row.rare, row.epic, row.unique, row.normal};
    return rarity >= 0 && rarity <= 4 ? levels[rarity] : 0;
}

// Compares scene assets instead of ids, so different units that share a sceneAssetId lead to the
// same card. If several cards match, the first in the order of Cards() is returned.
EntityId StaticDataManager::GetCardForMatchObject(EntityId unitId) {
    const auto* unit = GetEntityComponent<GMatchEntity>(unitId);
    if (!unit) return NoEntity;
    for (const EntityId id : Cards())
        if (const auto* card = GetEntityComponent<GCard>(id))
            if (const auto* object = GetEntityComponent<GMatchEntity>(card->matchObj);
                object && object->sceneAssetId == unit->sceneAssetId)
                return id;
    return NoEntity;
}

const GMatchMasteryConfig* StaticDataManager::GetHeroMatchMasteryConfig() {
    const GInitialTransaction* economy = GetInitialTransaction();
    return economy ? GetEntityComponent<GMatchMasteryConfig>(economy->masteryCfg) : nullptr;
}

EntityId StaticDataManager::GetHeroMasteyLeagueUnlock() {
    const GMatchMasteryConfig* config = GetHeroMatchMasteryConfig();
    return config ? config->league : NoEntity;
}

int StaticDataManager::GetXpPerGems() {
    const GMatchMasteryConfig* config = GetHeroMatchMasteryConfig();
    return config ? config->xpPerGems : 0;
}

// Reads GMatchMasteryLevels from the same entity from which GetHeroMatchMasteryConfig reads its
// config, so that entity needs both components. A level outside the table costs maxInt, which
// keeps it out of reach.
int StaticDataManager::GetRequieredXpForMasterLevel(int level) {
    const GInitialTransaction* economy = GetInitialTransaction();
    const auto* levels = economy ? GetEntityComponent<GMatchMasteryLevels>(economy->masteryCfg) : nullptr;
    const std::size_t row = static_cast<std::size_t>(level);
    return levels && row < levels->lvls.size() ? levels->lvls[row].xp : maxInt;
}

std::span<const MasteryLevel> StaticDataManager::GetHeroMasteryLevels() {
    const auto* levels = GetEntityComponent<GMatchMasteryLevels>(heroMasteryLevels);
    return levels ? std::span(levels->lvls) : std::span<const MasteryLevel>();
}

// Follows two links, from the titan to its mastery and from there to the badges; a break in either
// gives an empty span.
std::span<const MasteryLevelBadge> StaticDataManager::GetHeroMasteryBadgesFromTitanId(EntityId titanId) {
    const auto* titan = GetEntityComponent<GMatchTitan>(titanId);
    const auto* mastery = titan ? GetEntityComponent<GMatchMastery>(titan->mastery) : nullptr;
    return mastery ? std::span(mastery->Badges) : std::span<const MasteryLevelBadge>();
}

// A hero card's matchObj is the titan's id, which links cards to the look-up above.
std::span<const MasteryLevelBadge> StaticDataManager::GetHeroMasteryBadges(EntityId cardId) {
    const auto* card = GetEntityComponent<GCard>(cardId);
    return GetHeroMasteryBadgesFromTitanId(card ? card->matchObj : NoEntity);
}

// Adds up the modificators of all rows up to the given level, keyed by the attribute's number.
// With rows at levels 1, 3 and 5 that add 0.1, 0.2 and 0.3 to one attribute, level 4 gives about
// 0.3. The absolute values are not part of the sums.
std::map<int, float> StaticDataManager::GetCumulativeOverrides(EntityId cardId, int level) {
    std::map<int, float> sums;
    const auto* card = GetEntityComponent<GCard>(cardId);
    const auto* titan = card ? GetEntityComponent<GMatchTitan>(card->matchObj) : nullptr;
    if (const auto* mastery = titan ? GetEntityComponent<GMatchMastery>(titan->mastery) : nullptr)
        for (const MasteryLevelOverride& row : mastery->Overides) {
            // Stopping here relies on the rows being sorted by rising lvl; a lower level after a
            // higher one would be left out.
            if (row.lvl > level) break;
            for (const MasteryAttributeOverride& attribute : row.attr)
                sums[static_cast<int>(attribute.attribute)] += attribute.modificator;
        }
    return sums;
}

}  // namespace Korrund
