#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

// How an attribute grows with the level: value x (1 + modificator x the rarity's factor)^level + absolute x level.
struct GMatchObjAttribute {
    Attributes attribute{};
    float modificator = 0;
    float absolute = 0;

    FIELDS(GMatchObjAttribute, attribute, modificator, absolute)
};

struct BuffObj {
    EntityId Buff = 0;

    FIELDS(BuffObj, Buff)
};

struct GMatchTargetTable {
    TargetType type{};

    FIELDS(GMatchTargetTable, type)
};

// An object on the field. Distances are in the field's units, times in seconds.
struct GMatchObj : GData {
    int health = 0;
    bool targetable = false;
    float viewDistance = 0;
    float collVolume = 0;    // radius, also the spacing of a group
    float viewVolume = 0;    // radius of the body that others touch
    float deployVolume = 0;  // radius while it is being placed; 0: collVolume
    float maxLifeTime = 0;   // 0: unlimited
    float deployTime = 0;
    float spawnLockTime = 0;  // seconds after deployTime
    int energyCosts = 0;      // energy that its owner gets every energyCostTick
    float energyCostTick = 0;
    TargetType targetType{};
    EntityId aura = 0;         // GMatchAura
    EntityId deathEffect = 0;  // GMatchSkill
    EntityId skillSlotMain = 0;
    EntityId skillSlotSecond = 0;
    std::vector<GMatchObjAttribute> gMatchObjAttributes;
    std::vector<BuffObj> Buffs;
    int deathObjCount = 0;
    EntityId deathObj = 0;
    int deathObjLevelOffset = 0;

    FIELDS_FROM(GMatchObj, GData, health, targetable, viewDistance, collVolume, viewVolume, deployVolume, maxLifeTime,
                deployTime, spawnLockTime, energyCosts, energyCostTick, targetType, aura, deathEffect, skillSlotMain,
                skillSlotSecond, gMatchObjAttributes, Buffs, deathObjCount, deathObj, deathObjLevelOffset)
};

struct GMatchEntity : GMatchObj {
    std::string sceneAssetId;
    EntityId idleBuff = 0;
    EntityId attackBuff = 0;

    FIELDS_FROM(GMatchEntity, GMatchObj, sceneAssetId, idleBuff, attackBuff)
};

struct GMatchMobile : GMatchEntity {
    int speed = 0;  // thousandths of a unit in a second
    int weight = 0;

    FIELDS_FROM(GMatchMobile, GMatchEntity, speed, weight)
};

// A hero.
struct GMatchTitan : GMatchMobile {
    EntityId mastery = 0;  // GMatchMastery

    FIELDS_FROM(GMatchTitan, GMatchMobile, mastery)
};

struct GMatchSupport : GMatchMobile {
    FIELDS_FROM(GMatchSupport, GMatchMobile)
};

struct GMatchStatic : GMatchEntity {
    float moveBlockVol = 0;
    float spawnBlockVol = 0;  // half the side of the square that it takes on the spawn grid

    FIELDS_FROM(GMatchStatic, GMatchEntity, moveBlockVol, spawnBlockVol)
};

struct GMatchTower : GMatchStatic {
    FIELDS_FROM(GMatchTower, GMatchStatic)
};

// A building that spawns units.
struct GMatchFactory : GMatchStatic {
    float spawnTick = 0;
    float spawnStart = 0;
    int spawnCount = 0;
    EntityId spawnObj = 0;
    int spawnObjLvlOffset = 0;
    int spawnObjRarity = 0;
    bool spawnObjOverideRarity = false;  // spawnObjRarity instead of the rarity of the building's own card

    FIELDS_FROM(GMatchFactory, GMatchStatic, spawnTick, spawnStart, spawnCount, spawnObj, spawnObjLvlOffset,
                spawnObjRarity, spawnObjOverideRarity)
};

// An item that affects the first unit that picks it up.
struct GMatchConsumable : GMatchEntity {
    Attributes attribute{};
    int value = 0;
    bool enemyTeam = false;
    std::vector<GMatchTargetTable> gMatchTargetTable;
    EntityId buff = 0;
    std::string teamSelection;

    FIELDS_FROM(GMatchConsumable, GMatchEntity, attribute, value, enemyTeam, gMatchTargetTable, buff, teamSelection)
};

}  // namespace Korrund
