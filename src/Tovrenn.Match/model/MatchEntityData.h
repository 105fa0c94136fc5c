#pragma once

#include <algorithm>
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

// The constant properties of an entity. Times are seconds; lifeTime is the match time of its creation, and the others
// count from there.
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
    std::vector<TargetType> targets;  // types that it may attack
    bool targetable = false;
    EntityId skinId = 0;
    float levelModifier = 0.1f;
    double deployTime = 0;

    MatchEntityData() = default;
    explicit MatchEntityData(const DllMatchEntityData& native);

    // Sets deployTime, collisionVolume, targets, type and weight from the game data of staticId.
    void FillFromStaticData();

    FIELDS(MatchEntityData, assetId, staticId, playerId, objectId, viewVolume, collisionVolume, weight, lifeTime,
           maxLifeTime, spawnLockTime, realSpawnLock, level, type, targets, targetable, skinId)
};

// A buff as it is shown on its carrier. Match times; 0: unknown.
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
    bool silent = false;  // silenced: can't act. Like damage, known only where the rules run
    std::int32_t damage = 0;

    MatchEntityAttributes() = default;
    explicit MatchEntityAttributes(const DllMatchEntityAttributes& native);

    // The share of the health that is left.
    float Life() const { return static_cast<float>(health) / static_cast<float>(std::max(maxhealth, 1)); }
    // Of a hero: his player is warned.
    bool IsInDanger() const { return Life() <= Danger; }
    static constexpr float Danger = 0.4f;

    // A copy of the attributes that buffs change and restore. Health, cooldown, buffs and silent get their defaults.
    MatchEntityAttributes Copy() const;

    FIELDS(MatchEntityAttributes, maxhealth, health, cooldown, speed, viewDist, minSkillRange, maxSkillRange, buffs,
           targetable)
};

// The present action of a hero.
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
