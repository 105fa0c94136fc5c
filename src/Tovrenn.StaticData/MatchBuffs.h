/*
 * Describes buffs and auras as data, without behaviour of their own. GMatchBuff holds what the
 * kinds of buff have in common, and each derived type lists just its additions in FIELDS_FROM next
 * to the name of its direct base. Links to other buffs, objects and skills are entity ids that
 * start at 0. An aura is not a buff itself but refers to buffs through a list.
 */
#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/MatchSkills.h"

namespace Korrund {

// Has the same shape as GMatchObjAttribute, but its attribute comes from BuffAttribute, not from
// Attributes, so the two are not interchangeable.
struct LevelModifier {
    BuffAttribute attribute{};
    float modificator = 0;
    float absolute = 0;

    FIELDS(LevelModifier, attribute, modificator, absolute)
};

struct GMatchBuff : GData {
    std::string assetId;
    int stackSize = 0;
    float lifeTime = 0;  // seconds
    std::vector<LevelModifier> levelModifier;
    std::vector<TargetModifier> targetModifier;
    std::vector<TargetModifier> durationModifier;

    FIELDS_FROM(GMatchBuff, GData, assetId, stackSize, lifeTime, levelModifier, targetModifier, durationModifier)
};

struct GMatchBuffTick {
    int value = 0;
    float multiplier = 0;
    float finalmul = 0;
    float time = 0;  // seconds

    FIELDS(GMatchBuffTick, value, multiplier, finalmul, time)
};

// The ticks and both flags belong to one attribute, so a buff that treats two attributes
// differently needs two of these.
struct GMatchBuffAttribute {
    Attributes attribute{};
    bool relativeMode = false;
    bool looped = false;
    std::vector<GMatchBuffTick> gMatchBuffTicks;

    FIELDS(GMatchBuffAttribute, attribute, relativeMode, looped, gMatchBuffTicks)
};

struct GMatchAttributesBuff : GMatchBuff {
    std::vector<GMatchBuffAttribute> gMatchBuffAttributes;

    FIELDS_FROM(GMatchAttributesBuff, GMatchBuff, gMatchBuffAttributes)
};

// Counts events of its carrier.
struct GMatchEventTickBuff : GMatchAttributesBuff {
    struct Action {
        Actions action{};
        FIELDS(Action, action)
    };

    std::vector<Action> incObjActions;
    std::vector<Action> resetObjActions;
    float cooldownObjActions = 0;  // seconds
    int maxObjActions = 0;

    FIELDS_FROM(GMatchEventTickBuff, GMatchAttributesBuff, incObjActions, resetObjActions, cooldownObjActions,
                maxObjActions)
};

// Adds no fields, so its type alone sets it apart from a plain GMatchBuff.
struct GMatchInfectBuff : GMatchBuff {
    FIELDS_FROM(GMatchInfectBuff, GMatchBuff)
};

struct GMatchChargeBuff : GMatchBuff {
    float cooldown = 0;
    EntityId skillBuff = 0;
    EntityId targetBuff = 0;
    EntityId moveBuff = 0;

    FIELDS_FROM(GMatchChargeBuff, GMatchBuff, cooldown, skillBuff, targetBuff, moveBuff)
};

ENUM(DropMode, Moving, Attacking, Always)  // when the carrier drops objects

// Its carrier drops other objects.
struct GMatchDropBuff : GMatchBuff {
    // These spawn fields resemble those of GMatchFactory, but the two types share no base that
    // holds them, so a change to one set does not reach the other.
    float spawnTick = 0;
    float spawnStart = 0;
    int spawnCount = 0;
    float spawnDistance = 0;
    EntityId spawnObj = 0;
    int spawnObjLvlOffset = 0;
    int spawnObjRarity = 0;
    bool spawnObjOverideRarity = false;
    DropMode dropMode{};
    int deathObjCount = 0;
    EntityId deathObj = 0;
    bool spawnObjTickBinding = false;

    FIELDS_FROM(GMatchDropBuff, GMatchBuff, spawnTick, spawnStart, spawnCount, spawnDistance, spawnObj,
                spawnObjLvlOffset, spawnObjRarity, spawnObjOverideRarity, dropMode, deathObjCount, deathObj,
                spawnObjTickBinding)
};

// Most links here name buffs, but deathEffect names a skill, so it has to be looked up as a
// different type.
struct GMatchStateBuff : GMatchBuff {
    EntityId objAttackBuff = 0;
    EntityId objMoveBuff = 0;
    EntityId objSpeedBuff = 0;
    EntityId skillStartBuff = 0;
    EntityId skillEndBuff = 0;
    float minHealthRange = 0;
    EntityId minHealthBuff = 0;
    EntityId deathEffect = 0;  // GMatchSkill
    float zeroSpeedBuffTime = 0;

    FIELDS_FROM(GMatchStateBuff, GMatchBuff, objAttackBuff, objMoveBuff, objSpeedBuff, skillStartBuff, skillEndBuff,
                minHealthRange, minHealthBuff, deathEffect, zeroSpeedBuffTime)
};

// Derives from GData directly and therefore has no lifeTime or stackSize of its own. A GMatchObj
// refers to its aura by id.
struct GMatchAura : GData {
    std::string assetId;
    float useRange = 0;
    float updateTime = 0;  // seconds
    bool enemyTeam = false;
    std::vector<BuffObj> Buffs;
    std::vector<GMatchTargetTable> gMatchTargetTable;

    FIELDS_FROM(GMatchAura, GData, assetId, useRange, updateTime, enemyTeam, Buffs, gMatchTargetTable)
};

}  // namespace Korrund
