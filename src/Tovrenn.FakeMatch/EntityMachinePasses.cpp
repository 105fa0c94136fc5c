// The actions of an entity besides walking and fighting: it heals, produces units, applies its aura and its own buffs,
// and leaves objects behind.

#include <algorithm>
#include <utility>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "Tovrenn.FakeMatch/EntityMachine.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/Levels.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "base/Rounding.h"

namespace Korrund {

// --- what lies on the ground for somebody to take

void EntityMachine::UpdateConsumable() {
    for (MatchEntity* other : match_.entities()) {
        const bool isFoe = other->player->data.teamId != entity.player->data.teamId;
        if (other == &entity || isFoe != gMatchConsumable_->enemyTeam) continue;
        const bool isWanted = std::ranges::find(gMatchConsumable_->gMatchTargetTable, other->data.type,
                                                &GMatchTargetTable::type) != gMatchConsumable_->gMatchTargetTable.end();
        const float reach = other->data.viewVolume + entity.data.viewVolume;
        if (!isWanted || (other->pos - entity.pos).Length() >= reach || !Consume(*other)) continue;
        Die();
        return;
    }
}

bool EntityMachine::Consume(MatchEntity& target) {
    MatchEntityAttributes& attr = target.attr;
    if (gMatchConsumable_->attribute != Attributes::Health || attr.health >= attr.maxhealth) return false;
    const int value = RoundToInt(GetModifiedValue(*gMatchConsumable_, Attributes::Health, entity.data.levelModifier,
                                                  entity.data.level, static_cast<float>(gMatchConsumable_->value)));
    attr.health = std::min(attr.maxhealth, std::max(0, attr.health + value));
    target.AttributesChanged();
    return true;
}

void EntityMachine::UpdateFactory() {
    const float now = match_.matchTime();
    const bool isFirst =
        spawnCount_ == 0 && now - static_cast<float>(entity.data.lifeTime) >= gMatchFactory_->spawnStart;
    if (!isFirst && now - lastSpawnTime_ < gMatchFactory_->spawnTick) return;
    spawnCount_++;
    lastSpawnTime_ = now;
    const std::uint32_t level = AddLevels(entity.data.level, gMatchFactory_->spawnObjLvlOffset);
    const float levelModifier = GrowthOfSpawned(*gMatchFactory_, level, entity.data.levelModifier);
    for (int i = 0; i < gMatchFactory_->spawnCount; i++)
        match_.CreateAndSpawnEntity(gMatchFactory_->spawnObj, entity.pos, levelModifier, level, *entity.player);
}

// --- the aura

void EntityMachine::UpdateAura() {
    const float now = match_.matchTime();
    if (now - lastAuraTick_ < gMatchAura_->updateTime) return;
    lastAuraTick_ = now;
    for (std::size_t i = auraAffectedUnits_.size(); i-- > 0;) {
        MatchEntity& unit = *auraAffectedUnits_[i];
        const Vec2 apart = unit.pos - entity.pos;
        const float reach = gMatchAura_->useRange + unit.data.viewVolume;
        if (!unit.IsDead() && apart.x * apart.x + apart.y * apart.y <= reach * reach) continue;
        LeaveAura(unit);
        auraAffectedUnits_.erase(auraAffectedUnits_.begin() + static_cast<std::ptrdiff_t>(i));
    }

    const std::uint32_t team = entity.player->data.teamId;
    match_.GetValidTargets(gMatchAura_->enemyTeam ? team : 1 - team, entity.pos, gMatchAura_->useRange, auraTypes_,
                           match_.auraCandidates_);
    for (MatchEntity* unit : match_.auraCandidates_) {
        if (std::ranges::find(auraAffectedUnits_, unit) == auraAffectedUnits_.end()) auraAffectedUnits_.push_back(unit);
        for (const BuffObj& row : gMatchAura_->Buffs) {
            const auto isGiven = [&](const AuraBuff& given) { return given.row == &row && given.buff->target == unit; };
            if (std::ranges::any_of(auraBuffs_, isGiven)) continue;
            // Fails while the unit has the buff from another entity: the next pass tries again.
            if (auto applied = match_.ApplyBuff(*unit, row.Buff, entity.data.levelModifier, entity.data.level, false))
                auraBuffs_.push_back({&row, std::move(applied)});
        }
    }
}

void EntityMachine::LeaveAura(MatchEntity& target) {
    std::erase_if(auraBuffs_, [&](const AuraBuff& given) {
        if (given.buff->target != &target) return false;
        given.buff->Stop();
        return true;
    });
}

// --- buffs of its own

void EntityMachine::UpdateStateBuffs() {
    if (entity.IsDead()) return;
    const bool isFighting = IsAttacking();
    std::shared_ptr<ActiveBuff>& other = isFighting ? idleStateBuff_ : attackStateBuff_;
    if (other) std::exchange(other, nullptr)->Stop();
    std::shared_ptr<ActiveBuff>& buff = isFighting ? attackStateBuff_ : idleStateBuff_;
    const EntityId id = isFighting ? gMatchEntity_.attackBuff : gMatchEntity_.idleBuff;
    if (!buff && IsSet(id)) buff = match_.ApplyBuff(entity, id, entity.data.levelModifier, entity.data.level, false);
}

void EntityMachine::ClearBuffs() {
    for (const AuraBuff& given : std::exchange(auraBuffs_, {})) given.buff->Stop();
    auraAffectedUnits_.clear();
    for (const auto& buff : std::exchange(unitBuffs_, {})) buff->Stop();
    if (idleStateBuff_) std::exchange(idleStateBuff_, nullptr)->Stop();
    if (attackStateBuff_) std::exchange(attackStateBuff_, nullptr)->Stop();
}

// --- the end

void EntityMachine::Die() {
    if (entity.IsDead()) return;
    entity.Die(match_.matchTime());
    ClearBuffs();
    StopAttack();
    Stop();
    LeaveDeathObjects();
    match_.RemoveEntity(entity);
}

void EntityMachine::LeaveDeathObjects() {
    if (IsSet(gMatchEntity_.deathObj))
        for (int i = 0; i < gMatchEntity_.deathObjCount; i++)
            match_.CreateAndSpawnEntity(gMatchEntity_.deathObj, entity.pos, entity.data.levelModifier,
                                        AddLevels(entity.data.level, gMatchEntity_.deathObjLevelOffset),
                                        *entity.player);
    if (IsSet(gMatchEntity_.deathEffect)) match_.StartEffect(gMatchEntity_.deathEffect, entity, false);
}

}  // namespace Korrund
