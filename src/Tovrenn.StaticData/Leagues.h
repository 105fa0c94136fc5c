/*
 * Describes leagues, their season tables, and the server setup that ties them together.
 * GMatchServerSetup lists the leagues and points to the clan, event and tournament data by id. A
 * GMatchSeasonLeague is a league with tables on top, and its methods evaluate the rank bands
 * through free functions that tournaments share. Nothing here sorts or checks a table, so the
 * order of its rows matters.
 */
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/Shop.h"

namespace Korrund {

struct TimedOfferEntry {
    EntityId TimedOffer = 0;

    FIELDS(TimedOfferEntry, TimedOffer)
};

struct BotReward {
    int winGold = 0;
    int winMedals = 0;

    FIELDS(BotReward, winGold, winMedals)
};

struct GMatchLeague : GData {
    std::string sceneAssetId;
    std::string lootTableExt;  // suffix in the names of this league's chests
    EntityId freeReward = 0;
    EntityId starReward = 0;
    std::vector<ShopEntryEntry> ShopEntries;
    std::vector<TimedOfferEntry> ShopTimedOffers;
    bool useMasterLoot = false;
    std::vector<DropTable> winRewards;
    std::vector<DropTable> flawlessRewards;
    std::vector<MapObj> Maps;
    std::vector<BotReward> BotRewards;
    EntityId fortuneChest = 0;  // GShopEntry

    FIELDS_FROM(GMatchLeague, GData, sceneAssetId, lootTableExt, freeReward, starReward, ShopEntries, ShopTimedOffers,
                useMasterLoot, winRewards, flawlessRewards, Maps, BotRewards, fortuneChest)
};

struct GMatchSeasonReset {
    int medals = 0;
    int reset = 0;

    FIELDS(GMatchSeasonReset, medals, reset)
};

// The number of medals has to be exceeded, so a player with exactly this many is still in the row
// before.
struct GMatchSeasonReward {
    int medals = 0;
    EntityId item = 0;

    FIELDS(GMatchSeasonReward, medals, item)
};

// A band of ranks up to Rank, counted from 0, and the share of the prize pool that each rank gets.
struct PricePoolRank {
    int Rank = 0;
    // A fraction in spite of its name: 0.25 is a quarter of the pool.
    float Percent = 0;

    FIELDS(PricePoolRank, Rank, Percent)
};

// Evaluate the bands. Prizes are rounded down for each rank.
float GetPercentForRank(std::span<const PricePoolRank> bands, int rank);  // 0 for ranks behind the last band
// What is paid out in all, which can be less than pool because of the rounding.
int GetPrizePoolSize(std::span<const PricePoolRank> bands, int pool);
// Number of ranks that the bands cover: a last band up to rank 9 gives 10.
int GetPrizePoolRankCount(std::span<const PricePoolRank> bands);

struct GMatchSeasonLeague : GMatchLeague {
    std::vector<GMatchSeasonReset> gMatchSeasonResets;
    // Ascending by medals; a row's position plus 1 is its division.
    std::vector<GMatchSeasonReward> gMatchSeasonRewards;
    // The pool that the shares are taken of; pricePoolItem says what it consists of.
    int pricePoolTotal = 0;
    EntityId pricePoolItem = 0;
    std::vector<PricePoolRank> pricePoolRanks;

    int GetPrizeForRank(int rank) const;
    EntityId GetChestForMedals(int medals) const;
    // Counts from 1; 0 when no threshold is passed, also for an empty table.
    int GetDivisionForMedals(int medals) const;
    // The reset of the highest row passed, or 0 if there is none.
    int GetResetForMedals(int medals) const;
    // Hides the free function of the same name, which the body therefore calls with its namespace.
    int GetPrizePoolSize() const;
    int GetPrizePoolRankCount() const;

    FIELDS_FROM(GMatchSeasonLeague, GMatchLeague, gMatchSeasonResets, gMatchSeasonRewards, pricePoolTotal,
                pricePoolItem, pricePoolRanks)
};

// A league's place in the ranking of leagues: players enter it with Progress medals, and leave it below Regress.
struct LeagueObj {
    EntityId League = 0;
    int Regress = 0;
    int Progress = 0;

    FIELDS(LeagueObj, League, Regress, Progress)
};

struct AISetup {
    int minMedals = 0;
    int maxMedals = 0;
    EntityId entity = 0;  // GMatchAiPVP

    FIELDS(AISetup, minMedals, maxMedals, entity)
};

struct AIName {
    std::string Name;

    FIELDS(AIName, Name)
};

struct EventObj {
    EntityId Event = 0;

    FIELDS(EventObj, Event)
};

// The clan look-ups start from clanConfig: without this setup they find no levels and no chests.
struct GMatchServerSetup : GData {
    std::vector<LeagueObj> Leagues;
    EntityId clanConfig = 0;
    std::vector<AISetup> AiPvps;
    std::vector<AIName> AiNames;
    EntityId eventPlan = 0;
    std::vector<MapObj> duel1v1Maps;
    std::vector<MapObj> duel2v2Maps;
    std::vector<EventObj> duel1v1Events;
    std::vector<EventObj> duel2v2Events;
    EntityId dailyTournaments = 0;
    EntityId weeklyTournaments = 0;

    FIELDS_FROM(GMatchServerSetup, GData, Leagues, clanConfig, AiPvps, AiNames, eventPlan, duel1v1Maps, duel2v2Maps,
                duel1v1Events, duel2v2Events, dailyTournaments, weeklyTournaments)
};

struct GMatchMakeConfig {
    EntityId league = 0;
    float maxWaitTime = 0;  // seconds
    bool enableAI = false;
    bool hiddenAI = false;

    FIELDS(GMatchMakeConfig, league, maxWaitTime, enableAI, hiddenAI)
};

struct GMatchMakingConfig : GData {
    std::vector<GMatchMakeConfig> configs;

    FIELDS_FROM(GMatchMakingConfig, GData, configs)
};

}  // namespace Korrund
