#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/Enums.h"
#include "base/Fields.h"

struct DllMatchEntityAttributes;
struct DllMatchEntityBuff;
struct DllMatchEntityData;
struct DllMatchTitanAttributes;

namespace Korrund {

// What an entity is. Times are seconds; lifeTime is the match time of its creation, the others count from there.
struct MatchEntityData {
    std::string assetId;
    EntityId staticId = 0;
    std::uint64_t playerId = 0;  // owner id
    std::uint64_t objectId = 0;
    float viewVolume = 0;
    float collisionVolume = 0;
    float weight = 0;
    double lifeTime = 0;
    double maxLifeTime = 0;  // 0: unlimited
    double spawnLockTime = 0;
    float realSpawnLock = 0;
    std::uint32_t level = 0;
    TargetType type{};
    std::vector<TargetType> targets;  // what it may attack
    bool targetable = false;
    EntityId skinId = 0;
    float levelModifier = 0.1f;
    double deployTime = 0;

    MatchEntityData() = default;
    explicit MatchEntityData(const DllMatchEntityData& native);

    // deployTime, collisionVolume, targets, type and weight, as the game data has them for staticId.
    void FillFromStaticData();

    FIELDS(MatchEntityData, assetId, staticId, playerId, objectId, viewVolume, collisionVolume, weight, lifeTime,
           maxLifeTime, spawnLockTime, realSpawnLock, level, type, targets, targetable, skinId)
};

// A buff as its carrier shows it. Match times, 0 where there is none.
struct MatchEntityBuff {
    std::string assetId;
    double startTime = 0;
    double endTime = 0;
    double cooldownStart = 0;
    double cooldownEnd = 0;
    EntityId staticId = 0;

    MatchEntityBuff() = default;
    explicit MatchEntityBuff(const DllMatchEntityBuff& native);

    FIELDS(MatchEntityBuff, assetId, startTime, endTime, cooldownStart, cooldownEnd, staticId)
};

struct MatchEntityAttributes {
    std::int32_t maxhealth = 0;
    std::int32_t health = 0;
    float cooldown = 0;  // seconds
    float speed = 0;
    float viewDist = 0;
    float minSkillRange = 0;
    float maxSkillRange = 0;
    std::vector<MatchEntityBuff> buffs;
    bool targetable = false;
    bool silent = false;  // held still; known only where the rules run, as damage
    std::int32_t damage = 0;

    MatchEntityAttributes() = default;
    explicit MatchEntityAttributes(const DllMatchEntityAttributes& native);

    // What buffs change and later give back: all but health, cooldown, buffs and silent, which start anew.
    MatchEntityAttributes Copy() const;

    FIELDS(MatchEntityAttributes, maxhealth, health, cooldown, speed, viewDist, minSkillRange, maxSkillRange, buffs,
           targetable)
};

// What a hero is about.
struct MatchTitanAttributes {
    static constexpr std::uint32_t Walks = 1, Attacks = 2;

    std::uint32_t state = 0;     // one of these, else idle
    std::uint64_t targetId = 0;  // objectId, 0 for none
    float targetPosX = 0;
    float targetPosY = 0;

    MatchTitanAttributes() = default;
    explicit MatchTitanAttributes(const DllMatchTitanAttributes& native);

    FIELDS(MatchTitanAttributes, state, targetId, targetPosX, targetPosY)
};

}  // namespace Korrund
