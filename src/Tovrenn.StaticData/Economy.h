/*
 * Holds the tables and settings of the economy, with GInitialTransaction as the record that
 * gathers the rest, and the level list of a player. Many of the small structs are rows of its
 * lists, and some wrap a single id or name. The lookups by league and rarity are methods of the
 * records, while the lookup by card level is a free function that also accepts a null economy.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"

namespace Korrund {

// Row n: the growth factor of each rarity at card level n.
struct GCardLevel {
    // The columns stand for rarities 0 to 4 in this order, which GetLevelModifier relies on.
    float normal = 0;
    float rare = 0;
    float epic = 0;
    float unique = 0;
    float legendary = 0;

    FIELDS(GCardLevel, normal, rare, epic, unique, legendary)
};

// Row n: what the step from level n costs, and the experience that it gives.
struct GCardUpgrade {
    // Three columns for each rarity: cards, gold and experience.
    int normal_cards = 0;
    int normal_gold = 0;
    int normal_xp = 0;
    int rare_cards = 0;
    int rare_gold = 0;
    int rare_xp = 0;
    int epic_cards = 0;
    int epic_gold = 0;
    int epic_xp = 0;
    int unique_cards = 0;
    int unique_gold = 0;
    int unique_xp = 0;
    int legendary_cards = 0;
    int legendary_gold = 0;
    int legendary_xp = 0;

    FIELDS(GCardUpgrade, normal_cards, normal_gold, normal_xp, rare_cards, rare_gold, rare_xp, epic_cards, epic_gold,
           epic_xp, unique_cards, unique_gold, unique_xp, legendary_cards, legendary_gold, legendary_xp)
};

// The factors of one league, one for each rarity. A list of these is searched by League, so the
// position of a row matters just when a league occurs twice.
struct GEntityRarityOffset {
    EntityId League = 0;
    float normal = 0;
    float rare = 0;
    float epic = 0;
    float unique = 0;
    float legendary = 0;

    float GetOffset(int rarity) const;  // 1 for an unknown rarity

    FIELDS(GEntityRarityOffset, League, normal, rare, epic, unique, legendary)
};

// Whole numbers for each rarity, with no league, unlike GEntityRarityOffset.
struct TournamentOffset {
    int normal = 0;
    int rare = 0;
    int epic = 0;
    int unique = 0;
    int legendary = 0;

    FIELDS(TournamentOffset, normal, rare, epic, unique, legendary)
};

// A row with a single id. The lists below hold such rows instead of bare ids, so code that walks
// them has to take the id out of each row.
struct CardObj {
    EntityId Card = 0;

    FIELDS(CardObj, Card)
};

struct ResourceObj {
    EntityId Resource = 0;
    int type = 0;

    FIELDS(ResourceObj, Resource, type)
};

// Refers to its subject by a string, not by an EntityId.
struct FTUEObj {
    std::string FTUE;

    FIELDS(FTUEObj, FTUE)
};

struct AchievementObj {
    EntityId Achievement = 0;

    FIELDS(AchievementObj, Achievement)
};

struct FTUEConfig {
    EntityId ai = 0;
    EntityId league = 0;
    std::uint32_t progress = 0;

    FIELDS(FTUEConfig, ai, league, progress)
};

struct GEmote {
    EntityId Emote = 0;

    FIELDS(GEmote, Emote)
};

// Avatars are named by a string, while the rows for emotes and towers hold an EntityId.
struct GAvatar {
    std::string Avatar;

    FIELDS(GAvatar, Avatar)
};

struct GTower {
    EntityId Tower = 0;

    FIELDS(GTower, Tower)
};

struct AdPlacement {
    std::string Id;
    int Max = 0;

    FIELDS(AdPlacement, Id, Max)
};

struct VNTRConversion {
    int QC = 0;
    float USD = 0;

    FIELDS(VNTRConversion, QC, USD)
};

// The economy of the whole game. Times are in seconds.
struct GInitialTransaction : GData {
    std::vector<CardObj> AvailCards;
    std::vector<CardObj> InitalCards;
    std::vector<SpecialOfferEntry> SpecialOffers;
    EntityId player = 0;
    int commandPointTick = 0;
    int clanMaxBans = 0;
    float clanJoinCooldown = 0;
    double adRewardCooldown = 0;
    float clanCreateCooldown = 0;
    float clanEditCooldown = 0;
    int clanCreationPrice = 0;
    int clanLockPlayerLevel = 0;
    int nameChangePrice = 0;
    EntityId startReward = 0;
    double seasonRegRankRewardPeriod = 0;
    int starUnlockCount = 0;
    std::vector<ResourceObj> Resources;
    // The position of a row is the card level, so rows must not be sorted or removed. A level past
    // the end uses the last row.
    std::vector<GCardLevel> gCardLevels;
    std::vector<GCardUpgrade> gCardUpgrades;
    // The namespace is needed because the member has the same name as its type and would otherwise
    // hide it inside this struct.
    std::vector<Korrund::DropTable> DropTable;
    std::vector<FTUEObj> FTUES;
    std::vector<AchievementObj> Achievements;
    std::vector<FTUEConfig> FTUEConfigs;
    // A league without a row in this list or the next gets a factor of 1 for each rarity.
    std::vector<GEntityRarityOffset> ShopPriceOffsets;
    std::vector<GEntityRarityOffset> ShopAmountOffsets;
    EntityId matchMakeCfg = 0;
    std::vector<TournamentOffset> tournamentOffsets;
    std::vector<GEmote> FreeEmotes;
    std::vector<GAvatar> FreeAvatars;
    std::vector<GAvatar> BetaAvatars;
    std::vector<GEmote> AvailEmotes;
    std::vector<GAvatar> AvailAvatars;
    std::uint64_t betaEndDate = 0;
    EntityId warPassConfig = 0;
    double questSkipCooldown = 0;
    int questSkipPrice = 0;
    std::vector<GTower> FreeTowers;
    std::vector<GTower> AvailTowers;
    EntityId goldMineCfg = 0;
    std::vector<ShopEntryEntry> ShopEntries;
    EntityId masteryCfg = 0;
    std::vector<AdPlacement> adPlacements;
    EntityId dailyBonus = 0;
    double nftItemBurnCooldown = 0;
    std::vector<VNTRConversion> qcToUSD;
    double vntrConvesionCooldown = 0;
    double nftAvataChangeCooldown = 0;

    // Both return 1 as well for a rarity outside 0 to 4, even when the league has a row.
    float GetPriceOffset(EntityId leagueId, int rarity) const;
    float GetAmountOffset(EntityId leagueId, int rarity) const;

    // Lists the members declared above in the same order, after the base. A member added to the
    // struct belongs here too.
    FIELDS_FROM(GInitialTransaction, GData, AvailCards, InitalCards, SpecialOffers, player, commandPointTick,
                clanMaxBans, clanJoinCooldown, adRewardCooldown, clanCreateCooldown, clanEditCooldown,
                clanCreationPrice, clanLockPlayerLevel, nameChangePrice, startReward, seasonRegRankRewardPeriod,
                starUnlockCount, Resources, gCardLevels, gCardUpgrades, DropTable, FTUES, Achievements, FTUEConfigs,
                ShopPriceOffsets, ShopAmountOffsets, matchMakeCfg, tournamentOffsets, FreeEmotes, FreeAvatars,
                BetaAvatars, AvailEmotes, AvailAvatars, betaEndDate, warPassConfig, questSkipCooldown, questSkipPrice,
                FreeTowers, AvailTowers, goldMineCfg, ShopEntries, masteryCfg, adPlacements, dailyBonus,
                nftItemBurnCooldown, qcToUSD, vntrConvesionCooldown, nftAvataChangeCooldown)
};

// The growth factor of a rarity at that level; 0.1 without a table or an economy.
float GetLevelModifier(const GInitialTransaction* economy, int level, int rarity);

struct LevelObj {
    EntityId Level = 0;

    FIELDS(LevelObj, Level)
};

// The levels of a player, from 0.
struct GMatchPlayer : GData {
    // The order carries meaning: the position of a row is the level, and LevelObj itself stores no
    // number.
    std::vector<LevelObj> Levels;

    FIELDS_FROM(GMatchPlayer, GData, Levels)
};

// Does not say which level it describes.
struct GMatchPlayerLevel : GData {
    int xp = 0;
    EntityId secondTower = 0;

    FIELDS_FROM(GMatchPlayerLevel, GData, xp, secondTower)
};

}  // namespace Korrund
