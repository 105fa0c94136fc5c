// Hits of skills, start of buffs, and spawned objects.

#include <algorithm>
#include <utility>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "Tovrenn.FakeMatch/EntityMachine.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/Levels.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Rounding.h"

namespace Korrund {

// Walks backwards by index, so an erase shifts only entries already visited. Of skills due in the
// same call, the last in the list is resolved first, and entries appended during Resolve wait for
// the next call.
void FakeMatch::UpdateSkills() {
    for (std::size_t i = activeSkills_.size(); i-- > 0;) {
        if (activeSkills_[i].skill->end > matchTime()) continue;
        // Moved out and erased before it is resolved, because a reference into the vector would
        // not survive a change to the list made while resolving.
        const ActiveSkill skill = std::move(activeSkills_[i]);
        activeSkills_.erase(activeSkills_.begin() + static_cast<std::ptrdiff_t>(i));
        Resolve(skill);
    }
}

// Gathers the victims first, then lets a chain hop on, spawns the impact objects, and only then
// deals the damage. An id without a GMatchSkill component has no effect at all.
void FakeMatch::Resolve(const ActiveSkill& skill) {
    const Entity* entity = StaticDataManager::GetEntity(skill.skill->staticId);
    const auto* gSkill = GetComponent<GMatchSkill>(entity);
    const auto* area = GetComponent<GMatchAreaSkill>(entity);
    if (!gSkill) return;
    const std::uint32_t team = skill.owner->data.teamId;

    // Takes the shared buffer out of the member, so that a nested call, for example through a
    // death, works on a list of its own instead of overwriting this one. The end of the method
    // puts it back to reuse its memory.
    std::vector<MatchEntity*> victims = std::exchange(victims_, {});
    victims.clear();
    // A skill aimed at a unit that has died meanwhile hits nobody and reports no area, but its hop
    // and its impact objects still happen. A skill aimed at a position is always in time.
    const bool isInTime = !skill.target || !skill.target->IsDead();
    if (isInTime && area && !skill.target)
        GetValidTargets(team, skill.targetPos, area->radii, GetTargetTypes(skill.skill->staticId), victims);
    else if (isInTime && area)
        GetValidTargets(team, *skill.target, area->radii, victims);
    else if (isInTime && skill.target)
        victims.push_back(skill.target);

    // Must come before the hits, so that the next target is chosen while the victims still have
    // their health from before this impact.
    HopOn(skill);
    // The victims are already gathered, so objects spawned here are not hit by the impact that
    // made them.
    if (IsSet(gSkill->impactObj)) {
        const Vec2 place = skill.target ? skill.target->pos : skill.targetPos;
        for (int i = 0; i < gSkill->impactObjCount; i++)
            CreateAndSpawnEntity(gSkill->impactObj, place, skill.levelModifier,
                                 AddLevels(skill.level, gSkill->impactObjLvlOffset), *skill.owner);
    }
    for (MatchEntity* victim : victims) Hit(*victim, skill, gSkill->damageBuff);
    if (area && isInTime) {
        if (IMatchFeed* feed = game_->Feed()) feed->ImpactArea(skill.targetPos, area->radii, *skill.skill);
        onAreaDamage(skill.targetPos, area->radii);
    }
    victims_ = std::move(victims);
}

// Lowers the health first, so that the feed and the calls after it see the new value. A buff is
// applied only to a survivor; a dead victim reports its attributes before Kill.
void FakeMatch::Hit(MatchEntity& victim, const ActiveSkill& skill, EntityId damageBuff) {
    if (!Machine(victim)) return;  // removed by the death of an earlier victim
    const MatchSkillData& record = *skill.skill;
    // With 50 health and a value of 80, the victim ends at 0, or at 1 if preventDie is set. The
    // value is cast to signed below so that the difference can go below zero before it is raised
    // to this limit.
    const std::int32_t least = victim.preventDie ? 1 : 0;
    victim.attr.health = std::max(least, victim.attr.health - static_cast<std::int32_t>(record.value));
    if (IMatchFeed* feed = game_->Feed()) feed->ResultSkill(victim, skill.skillSlot, record);
    if (victim.attr.health > 0) {
        victim.TakeDamage(skill.skillSlot, record.assetId, record.value);
        if (IsSet(damageBuff)) ApplyBuff(victim, damageBuff, skill.levelModifier, skill.level, true);
    } else {
        victim.ReportAttributes();
        Kill(victim);
    }
    victim.AttributesChanged();
}

// A chain jumps on from its target, even if that has died.
void FakeMatch::HopOn(const ActiveSkill& skill) {
    const auto* chain = StaticDataManager::GetEntityComponent<GMatchChainSkill>(skill.skill->staticId);
    // The table has one row for each hop: with three rows, hops start at chainCount 0, 1 and 2,
    // and the chain ends at 3.
    if (!chain || !skill.target || skill.chainCount >= chain->gMatchChainTable.size()) return;
    MatchEntity& from = *skill.target;
    MatchEntity* next = GetClosestTarget(from.pos, skill.owner->data.teamId, skill.validTargets, &from);
    // The range counts from the edge of the unit that was hit: with radii 3 and a viewVolume of 1,
    // the next target may be up to 4 away, centre to centre.
    if (!next || chain->radii < (from.pos - next->pos).Length() - from.data.viewVolume) return;

    // The copy keeps owner, slot, level and valid targets; what differs for the hop is replaced
    // below.
    ActiveSkill hop = skill;
    hop.source = &from;
    hop.target = next;
    hop.targetPos = next->pos;
    hop.chainCount++;
    // The hop starts at the end time of the previous hit, not at matchTime(), so a late update
    // does not delay the rest of the chain.
    hop.skill = game_->Skills().GetSkillForStaticId(skill.skill->staticId, skill.skill->end, from.pos, next->pos,
                                                    hop.interval, hop.cooldown, 0.1f, 0, false);
    // Scales the value of the previous hit, so the modifiers multiply along the chain: 100 with
    // rows of 0.5 and 0.5 gives 50, then 25. The row is that of the old chainCount, so the first
    // hop uses row 0.
    hop.skill->value = static_cast<std::uint32_t>(
        RoundToInt(chain->gMatchChainTable[skill.chainCount].mofifier * static_cast<float>(skill.skill->value)));
    hop.skill->skinId = skill.skill->skinId;
    hop.skill->target = next->shared_from_this();
    StartSkill(hop);
    from.ChainSkill(skill.skillSlot, hop.skill, next);
}

// Starts a skill at the unit's own position with no target, so Resolve finds its victims around
// targetPos, and only if the skill has an area.
void FakeMatch::StartEffect(EntityId skillId, const MatchEntity& from, bool ignoreBulletOffset) {
    ActiveSkill effect;
    effect.skill =
        game_->Skills().GetSkillForStaticId(skillId, matchTime(), from.pos, from.pos, effect.interval, effect.cooldown,
                                            from.data.levelModifier, from.data.level, ignoreBulletOffset);
    if (!effect.skill) return;
    effect.owner = from.player.get();
    effect.targetPos = from.pos;
    effect.validTargets = TargetTypes::Any();
    effect.levelModifier = from.data.levelModifier;
    effect.level = from.data.level;
    StartSkill(std::move(effect));
}

// Returns null if the unit is dead or still deploying, if the id is not a buff, or if the unit
// already carries as many of this buff as may stack.
std::shared_ptr<ActiveBuff> FakeMatch::ApplyBuff(MatchEntity& unit, EntityId buffId, float levelModifier,
                                                 std::uint32_t level, bool selfManaged) {
    if (unit.IsDead() || unit.IsDeploying()) return nullptr;
    const auto* buff = StaticDataManager::GetEntityComponent<GMatchBuff>(buffId);
    if (!buff) return nullptr;
    int running = 0;
    activeBuffs_.EachInOrder([&](const std::shared_ptr<ActiveBuff>& other) {
        running += other->target == &unit && other->staticId == buffId;
    });
    // With a stackSize of 1, a second application is refused and the running buff stays as it is;
    // its time is not renewed here.
    if (running >= buff->stackSize) return nullptr;
    std::shared_ptr<ActiveBuff> started = buffRecords_.Take();
    activeBuffs_.Add(started);
    started->Start(*this, unit, buffId, levelModifier, level, selfManaged);
    return started;
}

// The record's `end` is the time of the first salvo, so each salvo is reported with its own.
void FakeMatch::ReportSalvo(const MatchEntity& unit, const ActiveSkill& skill) {
    IMatchFeed* feed = game_->Feed();
    if (!feed) return;
    // Changes a copy, because UpdateSkills and HopOn read `end` from the skill's own record. With
    // a start of 10 and an interval of 0.5, this salvo is reported with an end of 10.5.
    salvo_ = *skill.skill;
    salvo_.end = salvo_.start + skill.interval;
    feed->UseSkill(unit, skill.skillSlot, salvo_);
}

// Discards the deployments whose time is over, then creates the objects that are due. Each entry
// is removed from its list in the same pass, so it is handled once.
void FakeMatch::UpdateSpawns() {
    std::erase_if(deployments_, [&](const Flying& flying) {
        if (flying.endTime > matchTime()) return false;
        flying.deployment->Discard();
        return true;
    });
    for (std::size_t i = activeSpawns_.size(); i-- > 0;) {
        // A copy, since the entry is erased before the object is created from it.
        const ActiveSpawn spawn = activeSpawns_[i];
        if (spawn.startTime > matchTime()) continue;
        activeSpawns_.erase(activeSpawns_.begin() + static_cast<std::ptrdiff_t>(i));
        CreateAndSpawnEntity(spawn.matchObj, spawn.pos, spawn.levelModifier, spawn.level, *spawn.owner);
    }
}

}  // namespace Korrund
