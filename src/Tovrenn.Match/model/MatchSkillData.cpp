/*
 * Turns native skill reports into records and, for matches whose rules run on this device, builds
 * the same kind of record from the game data. SkillRecords takes its records from a pool:
 * GetSkillForStaticId fills one for the first salvo, Copy duplicates one, and Clear lets go of
 * them all. Records built from native reports keep a null target and false flags.
 */
#include "Tovrenn.Match/model/MatchSkillData.h"

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Rounding.h"
#include "base/TextOf.h"

namespace Korrund {

RECORD(MatchSkillData)
RECORD(MatchSkillEndData)
RECORD(MatchSkillResultData)

MatchSkillData::MatchSkillData(const DllMatchSkillData& native)
    : assetId(TextOf(native.assetId)),
      staticId(native.staticId),
      salve(native.salve),
      maxSalves(native.maxSalves),
      value(native.value),
      start(native.start),
      end(native.end),
      dstPosX(native.dstPosX),
      dstPosY(native.dstPosY),
      skinId(native.skinId) {}

// Only the exact value 1 counts as interrupted.
MatchSkillEndData::MatchSkillEndData(const DllMatchSkillEndData& native)
    : assetId(TextOf(native.assetId)),
      staticId(native.staticId),
      time(native.time),
      interupted(native.isInterupted == 1) {}

MatchSkillResultData::MatchSkillResultData(const DllMatchSkillResultData& native)
    : assetId(TextOf(native.assetId)), value(native.value), time(native.time), skinId(native.skinId) {}

// Copies all members, so the new record also shares ownership of the target.
std::shared_ptr<MatchSkillData> SkillRecords::Copy(const MatchSkillData& skill) {
    std::shared_ptr<MatchSkillData> record = records_.Take();
    *record = skill;
    return record;
}

void SkillRecords::Clear() {
    // Each record shares ownership of its target, so dropping the pointer here releases the entity
    // even if someone still holds the record.
    for (const auto& record : records_.All()) record->target = nullptr;
    records_.Clear();
}

std::shared_ptr<MatchSkillData> SkillRecords::GetSkillForStaticId(EntityId staticId, double time, Vec2 srcPos,
                                                                  Vec2 tgtPos, float& interval, float& cooldown,
                                                                  float levelModifier, std::uint32_t level,
                                                                  bool ignoreBulletOffset) {
    // Set before the lookup, so an unknown id leaves both at 0 and takes no record.
    interval = cooldown = 0;
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(staticId);
    if (!skill) return nullptr;

    // Each member is assigned below, so nothing depends on what the record held before.
    std::shared_ptr<MatchSkillData> record = records_.Take();
    record->assetId = skill->sceneAssetId;
    record->staticId = staticId;
    record->salve = 1;
    record->maxSalves = static_cast<std::uint32_t>(skill->salves);
    record->dstPosX = tgtPos.x;
    record->dstPosY = tgtPos.y;
    record->skinId = 0;
    record->target = nullptr;
    record->hasPlayBullet = record->isInterupt = record->isAttackBuff = false;

    // With time 10, offset 0.5, distance 6 and speed 3000, start is 10.5 and end is 10.5 + 6 *
    // 1000 / 3000 = 12.5. With several salvos the interval counts instead of the flight: 200 ms
    // gives 10.7. A single shot with speed 0 ends when it starts, which also avoids dividing by
    // zero.
    record->start = record->end = time + (ignoreBulletOffset ? 0 : skill->bulletOffset);
    if (skill->salves >= 2) {
        interval = static_cast<float>(skill->salveInterval) / 1000;
        record->end += interval;
    } else if (skill->speed >= 1) {
        record->end += (tgtPos - srcPos).Length() * 1000 / static_cast<float>(skill->speed);
    }
    cooldown = static_cast<float>(skill->coolDown) / 1000;

    float damage = static_cast<float>(skill->damage);
    // Growth compounds: base 100, levelModifier 1 and one Damage row of 0.1 give 110 after level 1
    // and 121 after level 2. Level 0 keeps the base, and rounding happens once at the end.
    for (std::uint32_t i = 0; i < level; i++)
        for (const GMatchSkillAttribute& row : skill->gMatchSkillAttributes)
            if (row.attribute == SkillAttribute::Damage) damage += damage * levelModifier * row.modificator;
    record->value = static_cast<std::uint32_t>(RoundToInt(damage));
    return record;
}

}  // namespace Korrund
