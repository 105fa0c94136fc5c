/*
 * Describes the things a player can own, win or open: chests, cards, skins, achievements and daily
 * rewards. The structs hold data only; FIELDS and FIELDS_FROM list their members so that the JSON
 * reader can match them by name, ignoring case. Derived records name their base in FIELDS_FROM,
 * which links them to the inherited members. References to other entities are EntityIds, with 0
 * for none, and the small row types at the top join an id with an amount or a range.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// A row of GItemCylce and of a league's win rewards. It has the shape of AmountTable but is a type
// of its own.
struct DropTable {
    EntityId Item = 0;
    int amount = 0;

    FIELDS(DropTable, Item, amount)
};

// An exact amount of an item, as used by GChest, GAchievement and GDailyBonus.
struct AmountTable {
    EntityId Item = 0;
    int amount = 0;

    FIELDS(AmountTable, Item, amount)
};

// Carries a range of amounts and, unlike its name, no weight.
struct WeightData {
    EntityId Item = 0;
    int minAmount = 0;
    int maxAmount = 0;

    FIELDS(WeightData, Item, minAmount, maxAmount)
};

struct RangeData {
    EntityId Item = 0;
    int min = 0;
    int max = 0;

    FIELDS(RangeData, Item, min, max)
};

// Emotes, avatars and tower skins are items too; Rtti tells them apart.
struct GItem : GData {
    std::string assetId;
    float consumeCooldown = 0;      // seconds that unlocking takes
    std::uint32_t consumeGems = 0;  // price for opening it at once

    FIELDS_FROM(GItem, GData, assetId, consumeCooldown, consumeGems)
};

struct GItemStorage : GItem {
    bool useLeagueExt = false;  // each league has a version of its own, named by the league's lootTableExt

    FIELDS_FROM(GItemStorage, GItem, useLeagueExt)
};

// The contents are fixed: a row states an exact amount, with no range to draw from.
struct GChest : GItemStorage {
    std::vector<AmountTable> Items;

    FIELDS_FROM(GChest, GItemStorage, Items)
};

struct GRandomChest : GItemStorage {
    // The counts per rarity follow the order of RarityMode, with Normal where the enum has Common.
    int itemsNormal = 0;
    int itemsRare = 0;
    int itemsEpic = 0;
    int itemsUnique = 0;
    int itemsLegendary = 0;
    int itemsRandom = 0;
    std::vector<WeightData> Loot;
    int randomSeed = 0;

    FIELDS_FROM(GRandomChest, GItemStorage, itemsNormal, itemsRare, itemsEpic, itemsUnique, itemsLegendary, itemsRandom,
                Loot, randomSeed)
};

// Each of its cards is drawn at random, by weight.
struct GFortuneChest : GItemStorage {
    // The same for all fortune chests and not read from the data, so it's left out of FIELDS_FROM.
    static constexpr int cards = 4;

    float NormalWeight = 0;
    int NormalMin = 0;
    int NormalMax = 0;
    float RareWeight = 0;
    int RareMin = 0;
    int RareMax = 0;
    float EpicWeight = 0;
    int EpicMin = 0;
    int EpicMax = 0;
    float UniqueWeight = 0;
    int UniqueMin = 0;
    int UniqueMax = 0;
    float LegendaryWeight = 0;
    int LegendaryMin = 0;
    int LegendaryMax = 0;
    std::vector<RangeData> statics;

    FIELDS_FROM(GFortuneChest, GItemStorage, NormalWeight, NormalMin, NormalMax, RareWeight, RareMin, RareMax,
                EpicWeight, EpicMin, EpicMax, UniqueWeight, UniqueMin, UniqueMax, LegendaryWeight, LegendaryMin,
                LegendaryMax, statics)
};

// Has a number of drops per rarity where GFortuneChest has a weight.
struct GCycleChest : GItemStorage {
    int NormalDrops = 0;
    int NormalMin = 0;
    int NormalMax = 0;
    int RareDrops = 0;
    int RareMin = 0;
    int RareMax = 0;
    int EpicDrops = 0;
    int EpicMin = 0;
    int EpicMax = 0;
    int UniqueDrops = 0;
    int UniqueMin = 0;
    int UniqueMax = 0;
    int LegendaryDrops = 0;
    int LegendaryMin = 0;
    int LegendaryMax = 0;
    // The id of another entity, whereas GChest holds its rows itself.
    EntityId items = 0;
    std::vector<RangeData> statics;

    FIELDS_FROM(GCycleChest, GItemStorage, NormalDrops, NormalMin, NormalMax, RareDrops, RareMin, RareMax, EpicDrops,
                EpicMin, EpicMax, UniqueDrops, UniqueMin, UniqueMax, LegendaryDrops, LegendaryMin, LegendaryMax, items,
                statics)
};

struct GItemCylce : GData {
    std::vector<DropTable> Items;

    FIELDS_FROM(GItemCylce, GData, Items)
};

// Cards inherit asset and opening costs from GItem and name by id what they bring into a match.
struct GCard : GItem {
    bool snapGridCenter = false;
    int commandPoints = 0;  // energy
    int rarity = 0;         // RarityMode; 4 is a hero
    EntityId matchObj = 0;
    int objectCount = 0;
    EntityId deployBehaviour = 0;
    EntityId matchEffect = 0;  // GMatchSkill of a spell
    bool onlyAI = false;
    bool gridCheck = false;
    bool lvlVolCheck = false;
    bool enemyAreaCheck = false;

    FIELDS_FROM(GCard, GItem, snapGridCenter, commandPoints, rarity, matchObj, objectCount, deployBehaviour,
                matchEffect, onlyAI, gridCheck, lvlVolCheck, enemyAreaCheck)
};

struct GCardSkin : GItem {
    EntityId card = 0;
    EntityId matchSkin = 0;
    // Stored separately, so it can differ from the rarity of the card.
    int rarity = 0;

    FIELDS_FROM(GCardSkin, GItem, card, matchSkin, rarity)
};

struct GAchievement : GData {
    std::string assetId;
    int unlockCount = 0;
    std::vector<AmountTable> rewards;

    FIELDS_FROM(GAchievement, GData, assetId, unlockCount, rewards)
};

struct GDailyBonus : GData {
    std::vector<AmountTable> items;

    FIELDS_FROM(GDailyBonus, GData, items)
};

// Holds one item id and no amount, unlike GDailyBonus with its list of amounts.
struct GDailyReward : GData {
    EntityId item = 0;

    FIELDS_FROM(GDailyReward, GData, item)
};

struct GDailyRewardFeature : GItem {
    EntityId reward = 0;
    int days = 0;

    FIELDS_FROM(GDailyRewardFeature, GItem, reward, days)
};

struct GMatchMasteryFeature : GItem {
    int xpBoost = 0;

    FIELDS_FROM(GMatchMasteryFeature, GItem, xpBoost)
};

}  // namespace Korrund
