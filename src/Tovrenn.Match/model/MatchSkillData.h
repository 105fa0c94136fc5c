#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"
#include "base/Geometry.h"
#include "base/RecordPool.h"

struct DllMatchSkillData;
struct DllMatchSkillEndData;
struct DllMatchSkillResultData;

namespace Korrund {

class MatchEntity;

// One use of a skill. Its salvos share the record, which is updated for each of them.
struct MatchSkillData {
    std::string assetId;
    EntityId staticId = 0;
    std::uint32_t salve = 0;  // from 1
    std::uint32_t maxSalves = 0;
    std::uint32_t value = 0;  // damage
    double start = 0;         // match times of the shot, and of its hit or the next salvo
    double end = 0;
    float dstPosX = 0;
    float dstPosY = 0;
    EntityId skinId = 0;
    std::shared_ptr<MatchEntity> target;
    bool hasPlayBullet = false;
    bool isInterupt = false;
    bool isAttackBuff = false;

    MatchSkillData() = default;
    explicit MatchSkillData(const DllMatchSkillData& native);

    FIELDS(MatchSkillData, assetId, staticId, salve, maxSalves, value, start, end, dstPosX, dstPosY, skinId)
};

struct MatchSkillEndData {
    std::string assetId;
    EntityId staticId = 0;
    double time = 0;
    bool interupted = false;

    MatchSkillEndData() = default;
    explicit MatchSkillEndData(const DllMatchSkillEndData& native);

    FIELDS(MatchSkillEndData, assetId, staticId, time, interupted)
};

struct MatchSkillResultData {
    std::string assetId;
    std::uint32_t value = 0;
    double time = 0;
    EntityId skinId = 0;

    MatchSkillResultData() = default;
    explicit MatchSkillResultData(const DllMatchSkillResultData& native);

    FIELDS(MatchSkillResultData, assetId, value, time, skinId)
};

// Creates the skill records of a match whose rules run on this device.
class SkillRecords {
public:
    // The first salvo of a skill from the game data; null when the id belongs to no skill. In seconds: `interval`
    // between salvos (0 for a single one), `cooldown` after the last.
    std::shared_ptr<MatchSkillData> GetSkillForStaticId(EntityId staticId, double time, Vec2 srcPos, Vec2 tgtPos,
                                                        float& interval, float& cooldown, float levelModifier,
                                                        std::uint32_t level, bool ignoreBulletOffset);
    std::shared_ptr<MatchSkillData> Copy(const MatchSkillData& skill);
    void Clear();

private:
    RecordPool<MatchSkillData> records_;
};

}  // namespace Korrund
