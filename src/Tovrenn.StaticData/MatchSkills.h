#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/MatchObjects.h"

namespace Korrund {

struct GMatchSkillAttribute {
    SkillAttribute attribute{};
    float modificator = 0;
    float absolute = 0;

    FIELDS(GMatchSkillAttribute, attribute, modificator, absolute)
};

// A factor against targets with that tag.
struct TargetModifier {
    std::string tag;
    float modifier = 0;

    FIELDS(TargetModifier, tag, modifier)
};

struct GMatchSkill : GData {
    std::string sceneAssetId;
    int damage = 0;
    int coolDown = 0;  // milliseconds
    int speed = 0;     // speed of the shot in thousandths of a unit a second; below 1 it hits at once
    float minUseRange = 0;
    float maxUseRange = 0;
    int salves = 0;
    int salveInterval = 0;   // milliseconds
    float bulletOffset = 0;  // seconds from the start to the shot
    EntityId damageBuff = 0;
    int impactObjCount = 0;
    EntityId impactObj = 0;
    int impactObjLvlOffset = 0;
    float consumeHealth = 0;
    EntityId usageBuff = 0;
    EntityId usageEffect = 0;  // GMatchSkill
    std::vector<GMatchTargetTable> gMatchTargetTable;
    std::vector<TargetModifier> targetModifier;
    std::vector<GMatchSkillAttribute> gMatchSkillAttributes;
    EntityId warumupEffect = 0;  // GMatchSkill
    float consumeWarmupHealth = 0;

    FIELDS_FROM(GMatchSkill, GData, sceneAssetId, damage, coolDown, speed, minUseRange, maxUseRange, salves,
                salveInterval, bulletOffset, damageBuff, impactObjCount, impactObj, impactObjLvlOffset, consumeHealth,
                usageBuff, usageEffect, gMatchTargetTable, targetModifier, gMatchSkillAttributes, warumupEffect,
                consumeWarmupHealth)
};

struct GMatchAreaSkill : GMatchSkill {
    float radii = 0;

    FIELDS_FROM(GMatchAreaSkill, GMatchSkill, radii)
};

// The factor for one further jump.
struct GMatchChainTable {
    float mofifier = 0;

    FIELDS(GMatchChainTable, mofifier)
};

struct GMatchChainSkill : GMatchSkill {
    float radii = 0;
    std::vector<GMatchChainTable> gMatchChainTable;

    FIELDS_FROM(GMatchChainSkill, GMatchSkill, radii, gMatchChainTable)
};

}  // namespace Korrund
