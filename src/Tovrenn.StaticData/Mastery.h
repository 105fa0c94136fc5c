/*
 * Holds the data behind hero mastery: general settings, the xp table and the rewards of a single
 * hero. A titan links to its GMatchMastery by id, and the look-ups in StaticDataManager read
 * badges and attribute bonuses from there.
 */
#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

struct MasteryAttributeOverride {
    Attributes attribute{};
    float modificator = 0;
    float absolute = 0;

    FIELDS(MasteryAttributeOverride, attribute, modificator, absolute)
};

struct GMatchMasteryConfig : GData {
    int xpPerGems = 0;
    float xpBoostDuration = 0;
    float xpBoostCooldown = 0;
    int globalAttrUnlockCount = 0;
    std::vector<MasteryAttributeOverride> globalAttr;
    // IsMasteryHeroUnlocked compares this league with the one that the medals reach.
    EntityId league = 0;

    FIELDS_FROM(GMatchMasteryConfig, GData, xpPerGems, xpBoostDuration, xpBoostCooldown, globalAttrUnlockCount,
                globalAttr, league)
};

struct MasteryLevel {
    int xp = 0;
    EntityId item = 0;
    int count = 0;

    FIELDS(MasteryLevel, xp, item, count)
};

struct GMatchMasteryLevels : GData {
    int xpPerMatch = 0;
    int xpPerStar = 0;
    float xpBoostFactor = 0;
    // The position in the list is the level: GetRequieredXpForMasterLevel reads lvls[level].xp.
    std::vector<MasteryLevel> lvls;

    FIELDS_FROM(GMatchMasteryLevels, GData, xpPerMatch, xpPerStar, xpBoostFactor, lvls)
};

struct MasteryLevelBadge {
    int lvl = 0;
    std::string assetId;

    FIELDS(MasteryLevelBadge, lvl, assetId)
};

struct MasteryLevelOverride {
    int lvl = 0;
    std::vector<MasteryAttributeOverride> attr;
    EntityId item = 0;
    int count = 0;

    FIELDS(MasteryLevelOverride, lvl, attr, item, count)
};

struct GMatchMastery : GData {
    int Levels = 0;
    std::vector<MasteryLevelBadge> Badges;
    // Must be sorted by rising lvl, because GetCumulativeOverrides stops at the first row above
    // the wanted level.
    std::vector<MasteryLevelOverride> Overides;

    FIELDS_FROM(GMatchMastery, GData, Levels, Badges, Overides)
};

}  // namespace Korrund
