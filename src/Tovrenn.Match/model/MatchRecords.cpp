// Field lists of a match's records, and their conversion from the native library's records.

#include <algorithm>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Match/model/MatchDeploymentData.h"
#include "Tovrenn.Match/model/MatchEntityData.h"
#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Match/model/MatchPlayerData.h"
#include "Tovrenn.Match/model/MatchTickData.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/TextOf.h"

namespace Korrund {

RECORD(MatchTickMember)
RECORD(MatchTickData)
RECORD(MatchInstanceData)
RECORD(MatchPlayerData)
RECORD(MatchSpectatorData)
RECORD(MatchEntityData)
RECORD(MatchEntityBuff)
RECORD(MatchEntityAttributes)
RECORD(MatchTitanAttributes)
RECORD(MatchDeployActionData)
RECORD(MatchDeploymentData)

// --- ticks and instances

namespace {

// Copies at most two members, the size of both arrays: a count of 5 still writes two. Entries from
// the count on are not touched and keep what an earlier tick left there, so readers have to go by
// the member count.
void WriteMembers(std::array<MatchTickMember, 2>& members, const DllMatchTickMember (&native)[2], std::uint32_t count) {
    for (std::uint32_t i = 0; i < std::min(count, 2u); i++) {
        members[i].owner = native[i].owner;
        members[i].commandPoints = native[i].commandPoints;
        // Each member shows four cards; they are copied by position.
        for (int card = 0; card < 4; card++) members[i].cards[card] = native[i].cards[card];
        members[i].online = native[i].online != 0;
    }
}

}  // namespace

// Overwrites this record with the next tick. It is meant to be called on the same object again and
// again, since the time step comes from the mainTime of the previous call.
void MatchTickData::Write(const DllMatchTickData& native) {
    // Must come before mainTime is overwritten, or the step would be 0. From 10.0 to 10.1 it is
    // 0.1. The subtraction is done on the clock values first and only the small result is narrowed
    // to float, which keeps its precision when the clock is large.
    deltaTime = static_cast<float>(native.mainTime - mainTime);
    mainTime = native.mainTime;
    matchTime = native.matchTime;
    commandPoints = native.commandPoints;
    numMembersA = native.numMembersA;
    numMembersB = native.numMembersB;
    // Uses the count stored just above, so the counts have to be copied before the members.
    WriteMembers(membersA, native.membersA, numMembersA);
    WriteMembers(membersB, native.membersB, numMembersB);
}

MatchInstanceData::MatchInstanceData(const DllMatchInstanceData& native)
    : matchId(native.matchId),
      type(TextOf(native.type)),
      mapId(native.mapId),
      leagueId(native.leagueId),
      optInKi(native.optInKi != 0),
      eventId(native.eventId),
      eventGuid(TextOf(native.eventGuid)) {}

// --- players

MatchPlayerData::MatchPlayerData(const DllMatchPlayerData& native)
    : name(TextOf(native.name)),
      owner(native.owner),
      teamId(native.teamId),
      titanObjId(native.titanId),
      aiId(native.aiId),
      towerId(native.towerId),
      isHuman(native.isHuman != 0),
      isViolent(native.isViolent != 0),
      medals(native.medals),
      avatar(TextOf(native.avatar)),
      country(TextOf(native.country)),
      clanName(TextOf(native.clanName)),
      clanBadgeFrameId(TextOf(native.clanBadgeFrame)),
      clanBadgeSymbolId(TextOf(native.clanBadgeSymbol)),
      clanBadgeColorId(TextOf(native.clanBadgeColor)),
      isClanViolent(native.clanIsViolent != 0),
      masteryLvl(native.masteryLvl),
      level(native.level),
      skinId(native.skinId),
      teamSlot(native.teamSlot) {
    // Bounded by the size of our own array, so the native array must have at least that many
    // entries.
    for (std::size_t i = 0; i < cardPool.size(); i++) cardPool[i] = native.cardPool[i];
}

// The human always sees his own name, even when it is flagged; other flagged players get the
// replacement text. The raw name stays unchanged in the record.
std::string MatchPlayerData::GetName() const {
    return !isHuman && isViolent ? std::string(StaticDataManager::VIOLENT_CONTENT) : name;
}

// The clan has its own flag: a player can be shown by name while his clan is masked, or the other
// way round.
std::string MatchPlayerData::GetClanName() const {
    return !isHuman && isClanViolent ? std::string(StaticDataManager::VIOLENT_CONTENT) : clanName;
}

MatchSpectatorData::MatchSpectatorData(const DllMatchSpectatorData& native)
    : name(TextOf(native.name)), owner(native.owner), isHuman(native.isHuman != 0), isViolent(native.isViolent != 0) {}

// A flagged spectator is masked even if he is the human on this device.
std::string MatchSpectatorData::GetName() const {
    return isViolent ? std::string(StaticDataManager::VIOLENT_CONTENT) : name;
}

// --- entities

MatchEntityData::MatchEntityData(const DllMatchEntityData& native)
    : assetId(TextOf(native.assetId)),
      staticId(native.staticId),
      playerId(native.playerId),
      objectId(native.objectId),
      viewVolume(native.viewVolume),
      lifeTime(native.lifeTime),
      maxLifeTime(native.maxLifeTime),
      spawnLockTime(native.spawnLockTime),
      level(native.level),
      targetable(native.targetable != 0),
      skinId(native.skinId) {
    // Needs staticId, which the initialisers above have set by now.
    FillFromStaticData();
}

// Adds the values the native record doesn't carry, looked up by staticId. Call it again after
// changing staticId, as nothing else here refreshes them.
void MatchEntityData::FillFromStaticData() {
    const Entity* entity = StaticDataManager::GetEntity(staticId);
    const auto* object = GetComponent<GMatchObj>(entity);
    // Without a GMatchObj component there is nothing to read, and the fields below keep the values
    // they had.
    if (!object) return;
    deployTime = object->deployTime;
    collisionVolume = object->collVolume;
    targets = GetTargets(*object);
    type = object->targetType;
    // Mobile objects bring their own weight, static ones weigh 1, and an object that is neither
    // weighs 0. Mobile is tested first, so it wins if an entity has both components.
    if (const auto* mobile = GetComponent<GMatchMobile>(entity))
        weight = static_cast<float>(mobile->weight);
    else
        weight = GetComponent<GMatchStatic>(entity) ? 1 : 0;
}

MatchEntityBuff::MatchEntityBuff(const DllMatchEntityBuff& native)
    : assetId(TextOf(native.assetId)),
      startTime(native.startTime),
      endTime(native.endTime),
      cooldownStart(native.cooldownStart),
      cooldownEnd(native.cooldownEnd),
      staticId(native.staticId) {}

MatchEntityAttributes::MatchEntityAttributes(const DllMatchEntityAttributes& native)
    : maxhealth(native.maxhealth),
      health(native.health),
      cooldown(native.cooldown),
      speed(native.speed),
      viewDist(native.viewDist),
      minSkillRange(native.minSkillRange),
      maxSkillRange(native.maxSkillRange),
      targetable(native.targetable > 0),
      damage(native.damage) {
    // Stops at the smaller of the reported count and the native array's size, so too large a count
    // can't read past the array. With a count of 0, buffs stays empty.
    for (std::uint32_t i = 0; i < native.numBuffs && i < std::size(native.buffs); i++)
        buffs.emplace_back(native.buffs[i]);
}

// Copies the lasting attributes only. Health, cooldown and buffs are left at the defaults of a new
// record, so callers that need them have to set them afterwards. A new attribute has to be added
// here by hand if copies should have it.
MatchEntityAttributes MatchEntityAttributes::Copy() const {
    MatchEntityAttributes copy;
    copy.maxhealth = maxhealth;
    copy.speed = speed;
    copy.viewDist = viewDist;
    copy.minSkillRange = minSkillRange;
    copy.maxSkillRange = maxSkillRange;
    copy.targetable = targetable;
    copy.damage = damage;
    return copy;
}

MatchTitanAttributes::MatchTitanAttributes(const DllMatchTitanAttributes& native)
    : state(native.state), targetId(native.targetId), targetPosX(native.targetPosX), targetPosY(native.targetPosY) {}

// --- deployments

MatchDeployActionData::MatchDeployActionData(const DllMatchDeployActionData& native)
    : posX(native.posX), posY(native.posY), startTime(native.startTime), endTime(native.endTime) {}

// The strings are converted by TextOf; the actions follow in the body because their number varies.
MatchDeploymentData::MatchDeploymentData(const DllMatchDeploymentData& native)
    : assetId(TextOf(native.assetId)),
      playerId(native.playerId),
      objectId(native.objectId),
      volume(native.volume),
      startTime(native.startTime),
      behaviour(TextOf(native.behaviour)),
      behaviourAssetId(TextOf(native.behaviourAssetId)) {
    // Bounded by both the count and the array size, and keeps the native order of the actions.
    for (std::uint32_t i = 0; i < native.actionCount && i < std::size(native.actions); i++)
        actions.emplace_back(native.actions[i]);
}

}  // namespace Korrund
