/*
 * Describes events as plain records: what is played, when, for which rewards and with which
 * tickets. The records refer to other entities by EntityId rather than by pointer, so they can be
 * read in any order and looked up later. The FIELDS lines tell the JSON reader which members to
 * fill; a member missing from them keeps its default.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StepRewards.h"

namespace Korrund {

struct EventAction {
    EntityId behaviour = 0;

    FIELDS(EventAction, behaviour)
};

struct GEvent : GData {
    std::string assetId;
    EntityId league = 0;
    EntityId matchMakeCfg = 0;
    int maxFreeTickets = 0;
    int maxFreeTicketsBP = 0;
    float timeFreeTicket = 0;  // seconds until the next free ticket
    EntityId towerA = 0;
    EntityId towerB = 0;
    std::vector<EventAction> actions;
    std::vector<MapObj> Maps;

    FIELDS_FROM(GEvent, GData, assetId, league, matchMakeCfg, maxFreeTickets, maxFreeTicketsBP, timeFreeTicket, towerA,
                towerB, actions, Maps)
};

struct GEventTournament : GEvent {
    EntityId rewards = 0;  // GEventRewardRoad
    // The type is written with its namespace because the member has the same name and hides it
    // inside the struct.
    std::vector<Korrund::CardDecks> CardDecks;
    bool randomSelection = false;
    bool tournamentLevels = false;
    int pointsPerMatch = 0;
    int pointsPerWin = 0;
    int pointsPerStar = 0;
    std::string cardSelection;

    FIELDS_FROM(GEventTournament, GEvent, rewards, CardDecks, randomSelection, tournamentLevels, pointsPerMatch,
                pointsPerWin, pointsPerStar, cardSelection)
};

struct GEventTournament2vs2 : GEventTournament {
    FIELDS_FROM(GEventTournament2vs2, GEventTournament)
};

// A step of the reward road, reached with this many points.
struct EventReward : StepRewards {
    int points = 0;

    FIELDS_FROM(EventReward, StepRewards, points)
};

struct GEventRewardRoad : GData {
    // Nested, so its RECORD line has to name it as GEventRewardRoad::ChestData.
    struct ChestData {
        int points = 0;
        EntityId chest = 0;
        FIELDS(ChestData, points, chest)
    };

    std::vector<EventReward> rewards;
    int tier1 = 0;
    int tier2 = 0;
    std::vector<ChestData> chests;

    FIELDS_FROM(GEventRewardRoad, GData, rewards, tier1, tier2, chests)
};

struct EventPlanning {
    // A present-day time in milliseconds has 13 digits, too many for 32 bits.
    std::uint64_t start = 0;  // milliseconds since 1970
    std::uint64_t end = 0;
    EntityId event = 0;
    std::string guid;

    FIELDS(EventPlanning, start, end, event, guid)
};

struct GEventPlanner : GData {
    std::vector<EventPlanning> events;

    FIELDS_FROM(GEventPlanner, GData, events)
};

// Derives from GItem, so an event feature also has an asset and opening costs like other items.
struct GEventBaseFeature : GItem {
    EntityId event = 0;
    std::uint64_t type = 0;
    std::string premiumWarPass;

    FIELDS_FROM(GEventBaseFeature, GItem, event, type, premiumWarPass)
};

struct GEventTicketFeature : GEventBaseFeature {
    std::uint32_t tickets = 0;

    FIELDS_FROM(GEventTicketFeature, GEventBaseFeature, tickets)
};

struct GEventPremiumFeature : GEventBaseFeature {
    std::uint32_t tickets = 0;

    FIELDS_FROM(GEventPremiumFeature, GEventBaseFeature, tickets)
};

struct GTournament : GData {
    std::string name;
    std::string description;
    EntityId action = 0;

    FIELDS_FROM(GTournament, GData, name, description, action)
};

// An item may have a plain and a premium row; a look-up without premium skips the latter.
struct PricePoolItem {
    EntityId item = 0;
    int poolsize = 0;
    bool premium = false;

    FIELDS(PricePoolItem, item, poolsize, premium)
};

struct GTournaments : GData {
    // Has to be sorted by ascending Rank, as the look-ups take the first band that reaches the
    // rank.
    std::vector<PricePoolRank> pricePoolRanks;
    std::vector<PricePoolItem> pricePoolItems;
    bool active = false;

    int GetPrizePoolSizeForItem(EntityId itemId, bool premium) const;
    float GetRankRewardPercent(int rank) const;
    int GetPrizeForItemAndRank(EntityId item, int rank, bool premium) const;
    // Adds up the prizes of all ranks: with shares of 0.5 up to rank 0 and 0.1 up to rank 2, a
    // pool of 1000 pays 500 + 2 x 100 = 700.
    int GetEffectiveTotalPrizePoolSizeForItem(EntityId itemId, bool premium) const;
    int GetPrizePoolRankCount() const;

    FIELDS_FROM(GTournaments, GData, pricePoolRanks, pricePoolItems, active)
};

}  // namespace Korrund
