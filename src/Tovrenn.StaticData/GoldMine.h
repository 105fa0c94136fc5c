#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Items.h"

namespace Korrund {

struct GGoldMine : GData {
    std::string assetId;
    int maxAmount = 0;
    EntityId item = 0;
    double farmTime = 0;  // seconds until it is full
    float battlepassBonus = 0;

    std::int32_t GetTotalProduction(double seconds) const;
    std::int32_t GetHourlyProduction() const;

    bool IsEmpty() const { return HasTag("Empty"); }  // true for the mine that replaces an expired one
    std::int64_t GetLifetime() const;                 // milliseconds, from the tag "max_mining_time:N"; 0: unlimited
    // With the bought pass the capacity is larger and the rate the same, so filling takes longer.
    std::int32_t GetCapacity(bool isPremium) const;
    std::int32_t GetDuration(bool isPremium) const;  // seconds until it is full
    std::int32_t GetGold(double seconds,
                         bool isPremium) const;  // its contents that many seconds after the last harvest

    FIELDS_FROM(GGoldMine, GData, assetId, maxAmount, item, farmTime, battlepassBonus)
};

struct GGoldMineFeature : GItem {
    EntityId fromMine = 0;
    EntityId toMine = 0;

    FIELDS_FROM(GGoldMineFeature, GItem, fromMine, toMine)
};

struct GoldMineEntry {
    EntityId goldmine = 0;

    FIELDS(GoldMineEntry, goldmine)
};

struct GGoldMineConfig : GData {
    std::vector<GoldMineEntry> goldMines;

    FIELDS_FROM(GGoldMineConfig, GData, goldMines)
};

}  // namespace Korrund
