#include "Tovrenn.FakeMatch/EntityMachine.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

EntityMachine::EntityMachine(MatchEntity& e, FakeMatch& match)
    : entity(e),
      targets(e.data.targets),
      match_(match),
      gMatchEntity_(*StaticDataManager::GetEntityComponent<GMatchEntity>(e.data.staticId)),
      gMatchConsumable_(StaticDataManager::GetEntityComponent<GMatchConsumable>(e.data.staticId)),
      gMatchFactory_(StaticDataManager::GetEntityComponent<GMatchFactory>(e.data.staticId)),
      gMatchAura_(GetAura(gMatchEntity_)) {
    if (!gMatchAura_) return;
    for (const GMatchTargetTable& row : gMatchAura_->gMatchTargetTable) auraTypes_.Add(row.type);
    auraAffectedUnits_.reserve(32);  // reserved, because it is filled and emptied all the time
    auraBuffs_.reserve(32);
}

void EntityMachine::Spawn() {
    if (IEntityView* view = entity.GetScene()) view->SetEntity(entity.shared_from_this());
    entity.ShowScene();
}

// --- one tick

void EntityMachine::Update(float deltaTime) {
    const float now = match_.matchTime();
    if (entity.IsDeploying()) return Idle();
    if (!std::exchange(isDeployed_, true))
        for (const BuffObj& buff : gMatchEntity_.Buffs)
            if (auto applied = match_.ApplyBuff(entity, buff.Buff, entity.data.levelModifier, entity.data.level, false))
                unitBuffs_.push_back(std::move(applied));
    UpdateStateBuffs();
    if (entity.data.lifeTime + entity.data.spawnLockTime > now) return Idle();

    if (entity.data.maxLifeTime > 0) DrainLife(deltaTime);
    if (gMatchConsumable_ && !entity.IsDead()) UpdateConsumable();
    if (gMatchAura_ && !entity.IsDead()) UpdateAura();
    if (gMatchFactory_ && !entity.IsDead()) UpdateFactory();
    if (!entity.IsDead()) Act(deltaTime);
}

void EntityMachine::Act(float deltaTime) {
    if (entity.attr.silent) {
        if (!forceMove_) Stop();  // an ordered move goes on afterwards
        EndSkill();
        return Idle();
    }
    if (forceMove_) return Move(deltaTime);
    if (MatchEntity* target = entity.MainTarget()) {
        if (target->IsDead()) EndSkill();
        if (target->IsDead() || (!lockTarget_ && !IsInView(*target))) {
            ClearTarget();
            return Update(deltaTime);  // looks for another target in the same tick
        }
        if (!IsInRange(*target, activeSkill_ ? match_.stagger : 0)) {
            EndSkill();
            isChasing_ = true;
            SetTargetPosition(target->pos, true);
            return Move(deltaTime);
        }
        Stop();
        Fire();
        return Idle();
    }
    if (AutoAttack) {
        if (MatchEntity* target = match_.GetClosestTarget(entity)) {
            if (Notices(*target)) {
                entity.SetTarget(0, target, match_.matchTime());
                if (IsInRange(*target)) {
                    Stop();
                    Engage(*target, 0);
                }
            } else if (SeekTarget) {
                SetTargetPosition(match_.GetClosestTarget(entity, false)->pos, true);
                return Move(deltaTime);
            }
        }
    }
    Idle();
}

void EntityMachine::DrainLife(float deltaTime) {
    consumedLifePoints_ +=
        static_cast<float>(entity.attr.maxhealth) * deltaTime / static_cast<float>(entity.data.maxLifeTime);
    if (consumedLifePoints_ < 1) return;
    const float whole = std::floor(consumedLifePoints_);
    consumedLifePoints_ -= whole;
    entity.attr.health -= static_cast<std::int32_t>(whole);
    entity.ReportAttributes();
    if (entity.attr.health < 1) Die();
}

bool EntityMachine::IsInView(const MatchEntity& target) const {
    return (target.pos - entity.pos).Length() <= entity.attr.viewDist + target.data.viewVolume;
}

bool EntityMachine::Notices(const MatchEntity& target) const {
    return IsInRange(target) ||
           match_.WayTo(target, entity, true).Length() <= entity.attr.viewDist + target.data.viewVolume;
}

bool EntityMachine::IsInRange(const MatchEntity& target, float slack) const {
    return (target.pos - entity.pos).Length() <= entity.attr.maxSkillRange + target.data.viewVolume + slack;
}

// --- walking

void EntityMachine::Idle() {
    if (!entity.IsDead()) entity.SetTransform(entity.pos, entity.dir, true);
}

void EntityMachine::SetTargetPosition(Vec2 target, bool pathfindingEnabled) {
    const WorldGrid* grid = pathfindingEnabled && match_.pathFindingEnabled ? match_.worldGrid.get() : nullptr;
    const bool turned = grid && match_.turnsGridForTeam0 && entity.player->data.teamId == 0;
    if (turned) grid = &match_.TurnedGrid();
    route_.SetTargetPosition(target, entity.pos, entity.data.collisionVolume, grid, match_.Paths(), turned ? -1 : 1);
}

void EntityMachine::Move(float deltaTime) {
    const float speed = entity.attr.speed;
    if (speed <= 0) return Idle();
    constexpr float tiny = std::numeric_limits<float>::denorm_min();
    const Vec2 goal = route_.Next();
    const Vec2 way = goal - entity.pos;
    const float distance = way.Length();
    const float step = speed * deltaTime;
    const Vec2 direction = distance > tiny ? way / distance : entity.dir;
    entity.SetTransform(step < distance ? entity.pos + direction * step : goal, direction, true);
    if (distance <= step + entity.data.collisionVolume + tiny && !route_.PassWaypoint()) Stop();
}

void EntityMachine::Stop() {
    route_.Stop(entity.pos);
    forceMove_ = isChasing_ = false;
    moveTarget_ = nullptr;
    UpdateTitanAttr();
}

void EntityMachine::MoveTo(Vec2 target, bool pathfindingEnabled) {
    SetTargetPosition(target, pathfindingEnabled);
    moveTarget_ = nullptr;
    forceMove_ = true;
    UpdateTitanAttr();
    StopAttack();
}

void EntityMachine::MoveTo(MatchEntity& target, bool pathfindingEnabled) {
    SetTargetPosition(target.pos, pathfindingEnabled);
    moveTarget_ = &target;
    forceMove_ = true;
    UpdateTitanAttr();
    StopAttack();
}

// --- fighting

void EntityMachine::Attack(MatchEntity& target, int slot) {
    lockTarget_ = true;
    Engage(target, slot);
}

void EntityMachine::Engage(MatchEntity& target, int slot) {
    if (&target != entity.MainTarget()) EndSkill();
    entity.SetTarget(slot, &target, match_.matchTime());
    UpdateTitanAttr();
    skillSlot_ = slot;
}

void EntityMachine::StopAttack() {
    ClearTarget();
    EndSkill();
}

void EntityMachine::ClearTarget() {
    entity.SetTarget(0, nullptr, match_.matchTime());
    lockTarget_ = isChasing_ = false;
    UpdateTitanAttr();
}

void EntityMachine::Fire() {
    const float now = match_.matchTime();
    if (now < cooldown_ || (!activeSkill_ && !BeginSkill(now))) return;
    MatchSkillData& record = *activeSkill_->skill;
    if (record.start >= now) return;  // before the shot, or between two salvos

    if (record.salve >= record.maxSalves) {
        cooldown_ = now + activeSkill_->cooldown;
        match_.StartSkill(*activeSkill_);
        ConsumeSkill();
        EndSkill();
        return;
    }
    record.salve++;
    if (skillSlot_ == 0) record.value = static_cast<std::uint32_t>(entity.attr.damage);
    record.start += activeSkill_->interval;
    match_.StartSkill(*activeSkill_);
    match_.ReportSalvo(entity, *activeSkill_);
    ConsumeSkill();
    Raise(Actions::NextSalve);
}

bool EntityMachine::BeginSkill(float now) {
    MatchEntity* target = entity.GetTarget(skillSlot_);
    if (!target) return false;
    ActiveSkill skill;
    skill.skill = match_.Game().Skills().GetSkillForStaticId(
        skillSlot_ == 1 ? gMatchEntity_.skillSlotSecond : gMatchEntity_.skillSlotMain, now, entity.pos, target->pos,
        skill.interval, skill.cooldown, entity.data.levelModifier, entity.data.level, false);
    if (!skill.skill) return false;
    if (skillSlot_ == 0) skill.skill->value = static_cast<std::uint32_t>(entity.attr.damage);
    skill.skill->skinId = entity.data.skinId;  // the shot has the look of the unit's skin
    skill.skill->target = target->shared_from_this();
    skill.owner = entity.player.get();
    skill.source = &entity;
    skill.target = target;
    skill.skillSlot = skillSlot_;
    skill.targetPos = target->pos;
    skill.validTargets = targets;
    skill.levelModifier = entity.data.levelModifier;
    skill.level = entity.data.level;
    const std::shared_ptr<MatchSkillData> record = skill.skill;
    activeSkill_ = std::move(skill);
    Raise(Actions::StartSkill);
    entity.UseSkill(skillSlot_, record);
    return activeSkill_.has_value();
}

void EntityMachine::EndSkill() {
    if (!activeSkill_) return;
    skillEnd_.assetId = activeSkill_->skill->assetId;
    skillEnd_.staticId = activeSkill_->skill->staticId;
    skillEnd_.time = match_.matchTime();
    entity.EndSkill(activeSkill_->skillSlot, skillEnd_);
    activeSkill_.reset();
    if (attackStateBuff_) std::exchange(attackStateBuff_, nullptr)->Stop();
    Raise(Actions::StopSkill);
}

// Takes the health that a shot costs its owner.
void EntityMachine::ConsumeSkill() {
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(activeSkill_->skill->staticId);
    if (!skill) return;
    const auto pay = [&](float share) {
        if (share <= 0) return;
        const float left = static_cast<float>(entity.attr.health) - share * static_cast<float>(entity.attr.maxhealth);
        entity.attr.health = static_cast<std::int32_t>(std::max(0.0f, left));
        entity.ReportAttributes();
    };
    pay(skill->consumeHealth);
    if (IsSet(skill->warumupEffect)) {
        match_.StartEffect(skill->warumupEffect, entity, true);
        pay(skill->consumeWarmupHealth);
    }
    if (entity.attr.health < 1 && !entity.preventDie) Die();
}

void EntityMachine::Raise(Actions action) {
    match_.countingBuffs_.EachInOrder([&](const std::shared_ptr<ActiveBuff>& buff) {
        if (buff->target == &entity) buff->OnAction(action);
    });
    onAction(action);
}

// Reports what a hero is doing to its player.
void EntityMachine::UpdateTitanAttr() {
    if (!entity.titanAttr) return;
    MatchTitanAttributes titan = *entity.titanAttr;
    const auto aim = [&](std::uint32_t state, const MatchEntity* target, Vec2 place) {
        titan.state = state;
        titan.targetId = target ? target->data.objectId : 0;
        titan.targetPosX = place.x;
        titan.targetPosY = place.y;
    };
    if (lockTarget_) {
        const MatchEntity* target = entity.MainTarget();
        if (titan.state == MatchTitanAttributes::Attacks && titan.targetId == (target ? target->data.objectId : 0))
            return;
        aim(MatchTitanAttributes::Attacks, target, target ? target->pos : Vec2{});
    } else if (forceMove_) {
        const Vec2 place = route_.Destination();
        if (titan.state == MatchTitanAttributes::Walks && Vec2{titan.targetPosX, titan.targetPosY} == place) return;
        aim(MatchTitanAttributes::Walks, moveTarget_, place);
    } else {
        if (titan.state == 0) return;
        titan.state = 0;
    }
    entity.UpdateTitanAttributes(titan);
}

}  // namespace Korrund
