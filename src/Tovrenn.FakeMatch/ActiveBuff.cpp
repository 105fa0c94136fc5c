/*
 * Runs one buff on one carrier during a match, from Start through repeated calls of Update to
 * Stop. Start looks up the components of the buff's entity, and the ones that exist decide what
 * Update does: drop objects, change attributes by time, or hold a second buff while the carrier
 * walks or after a run-up. Buffs that count actions get their ticks from OnAction instead.
 * Attributes are computed from the carrier's originalAttr and restored from it, apart from health.
 * The carrier's list of badges holds copies of badge_, which must be written back after a change.
 */
#include "Tovrenn.FakeMatch/ActiveBuff.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/Levels.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/LevelScaling.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "base/Rounding.h"

namespace Korrund {

// Sets the whole state anew, so it must run before the other methods. The entity needs a
// GMatchBuff, and the match and the carrier must outlive the buff, which keeps plain pointers to
// them.
void ActiveBuff::Start(FakeMatch& match, MatchEntity& carrier, EntityId id, float levelModifier, std::uint32_t level,
                       bool selfManaged) {
    const Entity* entity = StaticDataManager::GetEntity(id);
    match_ = &match;
    target = &carrier;
    staticId = id;
    buff_ = GetComponent<GMatchBuff>(entity);
    dropBuff_ = GetComponent<GMatchDropBuff>(entity);
    stateBuff_ = GetComponent<GMatchStateBuff>(entity);
    attributeBuff_ = GetComponent<GMatchAttributesBuff>(entity);
    eventTickBuff_ = GetComponent<GMatchEventTickBuff>(entity);
    chargeBuff_ = match.tellsBuffTimes ? GetComponent<GMatchChargeBuff>(entity) : nullptr;
    isRunning_ = true;
    selfManaged_ = selfManaged;
    levelModifier_ = levelModifier;
    level_ = level;
    startTime_ = match.matchTime();
    // Scale reads buff_, levelModifier_ and level_, so these must be set before.
    lifeTime_ = Scale(BuffAttribute::LifeTime, buff_->lifeTime);
    spawnTickCount_ = 0;
    lastSpawnTime_ = 0;
    lastSpawnedEntities_.clear();
    // Each attribute row has its own clock, which begins at tick 0 and at the start of the buff.
    rows_.assign(attributeBuff_ ? attributeBuff_->gMatchBuffAttributes.size() : 0, {0, startTime_});
    // The first counted action raises this to 0, the first tick.
    currentTick_ = -1;
    // Far enough in the past that no cooldown holds back the first action.
    lastRunexecTime_ = std::numeric_limits<float>::lowest();
    speedBuff_ = skillBuff_ = nullptr;
    isRunningUp_ = false;
    // shared_from_this needs a buff that is already owned by a shared_ptr.
    if (eventTickBuff_) match.countingBuffs_.Add(shared_from_this());

    badge_.assetId = buff_->assetId;
    badge_.staticId = id;
    badge_.cooldownStart = badge_.cooldownEnd = 0;
    badge_.startTime = match.tellsBuffTimes ? startTime_ : 0;
    badge_.endTime =
        match.tellsBuffTimes && selfManaged ? startTime_ + lifeTime_ : 0;  // 0 when the end isn't known yet
    if (TellsNextDrop()) {
        badge_.cooldownStart = startTime_;
        badge_.cooldownEnd = startTime_ + dropBuff_->spawnStart;
    }
    // The list takes a copy, so the cooldown must be filled in before. A buff without an asset has
    // no badge.
    if (!badge_.assetId.empty()) carrier.attr.buffs.push_back(badge_);
    carrier.AttributesChanged();
}

// A second call does nothing, also when it comes from within the first one.
void ActiveBuff::Stop() {
    if (!std::exchange(isRunning_, false)) return;
    // Keeps this object alive when the match's lists drop what may be the last references to it.
    const std::shared_ptr<ActiveBuff> self = shared_from_this();
    if (dropBuff_ && IsSet(dropBuff_->deathObj))
        SpawnObjects(dropBuff_->deathObj, dropBuff_->deathObjCount, 0, nullptr);
    if (attributeBuff_) ResetBuffedAttributes();
    match_->activeBuffs_.Remove(self);
    if (eventTickBuff_) match_->countingBuffs_.Remove(self);
    // These were started with selfManaged false, so they don't end by their own life time and must
    // be stopped here.
    if (speedBuff_) std::exchange(speedBuff_, nullptr)->Stop();
    if (skillBuff_) std::exchange(skillBuff_, nullptr)->Stop();
    // A dead carrier keeps its badges.
    if (target->IsDead() || badge_.assetId.empty()) return;
    std::vector<MatchEntityBuff>& badges = target->attr.buffs;
    if (const auto badge = FindBadge(); badge != badges.end()) badges.erase(badge);
    target->AttributesChanged();
}

void ActiveBuff::Update() {
    // A buff that isn't self-managed runs until its owner calls Stop. The end comes first, so an
    // expired buff has no last effect.
    if (selfManaged_ && (startTime_ + lifeTime_ <= match_->matchTime() || target->IsDead())) {
        Stop();
        return;
    }
    if (dropBuff_ && IsSet(dropBuff_->spawnObj)) UpdateDropBuff();
    // With an eventTickBuff_, the rows advance by actions and not by time.
    if (attributeBuff_ && !eventTickBuff_) UpdateAttributeBuff();
    if (stateBuff_ && IsSet(stateBuff_->objSpeedBuff)) UpdateSpeedBuff();
    if (chargeBuff_ && !target->IsDead()) UpdateChargeBuff();
}

// An attribute without a row in levelModifier doesn't grow with the level.
float ActiveBuff::Scale(BuffAttribute attribute, float value) const {
    const auto row = std::ranges::find(buff_->levelModifier, attribute, &LevelModifier::attribute);
    if (row == buff_->levelModifier.end()) return value;
    return ScaleToLevel(value, row->modificator, row->absolute, levelModifier_, static_cast<int>(level_));
}

// A carrier may have several buffs of one kind.
std::vector<MatchEntityBuff>::iterator ActiveBuff::FindBadge() {
    // The start time tells apart buffs with the same id. Without tellsBuffTimes it is 0 in all
    // badges, and the first one with the id is taken.
    return std::ranges::find_if(target->attr.buffs, [this](const MatchEntityBuff& badge) {
        return badge.staticId == staticId && badge.startTime == badge_.startTime;
    });
}

// The badge shows the time until the next effect.
void ActiveBuff::StartCooldown(float seconds) {
    badge_.cooldownStart = match_->matchTime();
    badge_.cooldownEnd = match_->matchTime() + seconds;
    // The start time is unchanged, so the old copy is still found and can be replaced whole.
    if (const auto badge = FindBadge(); badge != target->attr.buffs.end()) *badge = badge_;
    target->AttributesChanged();
}

// Applies the buff for walking only while the carrier walks.
void ActiveBuff::UpdateSpeedBuff() {
    const bool walks = target->Motion().IsMoving() && target->Motion().MovingSpeed() > 0;
    if (walks && !speedBuff_)
        speedBuff_ = match_->ApplyBuff(*target, stateBuff_->objSpeedBuff, levelModifier_, level_, false);
    else if (!walks && speedBuff_)
        std::exchange(speedBuff_, nullptr)->Stop();
}

// After a long enough run-up the carrier has the buff for its next blow, and loses it with that blow.
void ActiveBuff::UpdateChargeBuff() {
    const bool runsUp = !match_->IsAttacking(*target);
    // Both changes, into an attack and out of it, drop the buff and restart the cooldown, so the
    // run-up counts from the end of the attack. With a cooldown of 3 and an attack that ends at
    // 10, the buff comes at 13. isRunningUp_ starts as false, so a carrier that doesn't attack
    // begins its run-up at the first update.
    if (std::exchange(isRunningUp_, runsUp) != runsUp) {
        if (skillBuff_) std::exchange(skillBuff_, nullptr)->Stop();
        StartCooldown(chargeBuff_->cooldown);
    } else if (runsUp && !skillBuff_ && IsSet(chargeBuff_->skillBuff) && badge_.cooldownEnd <= match_->matchTime()) {
        skillBuff_ = match_->ApplyBuff(*target, chargeBuff_->skillBuff, levelModifier_, level_, false);
    }
}

// --- dropped objects

void ActiveBuff::SpawnObjects(EntityId object, int count, float distance, std::vector<MatchEntity*>* spawned) {
    // The objects have a level of their own, the buff's level moved by an offset, and their growth
    // is derived from it. All appear at one place, in front of the carrier if distance is
    // positive.
    const std::uint32_t level = AddLevels(level_, dropBuff_->spawnObjLvlOffset);
    const float levelModifier = GrowthOfSpawned(*dropBuff_, level, levelModifier_);
    const Vec2 place = target->pos + target->dir * distance;
    for (int i = 0; i < count; i++) {
        MatchEntity* unit = match_->CreateAndSpawnEntity(object, place, levelModifier, level, *target->player);
        // Creation can yield no unit; such a one isn't remembered.
        if (unit && spawned) spawned->push_back(unit);
    }
}

void ActiveBuff::UpdateDropBuff() {
    const float now = match_->matchTime();
    if (dropBuff_->spawnObjTickBinding) {
        // While a unit of the last drop lives, the clock is pushed forward, so the wait of
        // spawnTick begins when all are dead. Dead units must stay allocated until the next drop,
        // because they are still asked here.
        if (std::ranges::any_of(lastSpawnedEntities_, [](auto* unit) { return !unit->IsDead(); }))
            lastSpawnTime_ = now;
        else if (badge_.cooldownEnd < now)
            StartCooldown(dropBuff_->spawnTick);
    }
    const bool isReady = dropBuff_->dropMode == DropMode::Always ||
                         (dropBuff_->dropMode == DropMode::Moving && match_->IsMoving(*target)) ||
                         (dropBuff_->dropMode == DropMode::Attacking && match_->IsAttacking(*target));
    // The first drop waits for spawnStart, later ones for spawnTick: with 1 and 4, a buff started
    // at 10 drops at 11 and 15. If the carrier isn't ready then, the drop stays due and happens at
    // the first update that finds it ready.
    const bool isDue =
        spawnTickCount_ ? now - lastSpawnTime_ >= dropBuff_->spawnTick : now - startTime_ >= dropBuff_->spawnStart;
    if (!isReady || !isDue) return;
    lastSpawnTime_ = now;
    spawnTickCount_++;
    lastSpawnedEntities_.clear();
    SpawnObjects(dropBuff_->spawnObj, dropBuff_->spawnCount, dropBuff_->spawnDistance, &lastSpawnedEntities_);
    if (TellsNextDrop()) StartCooldown(dropBuff_->spawnTick);
}

// Bound drops are left out because UpdateDropBuff starts their cooldown itself, after the units'
// death.
bool ActiveBuff::TellsNextDrop() const {
    return match_->tellsBuffTimes && dropBuff_ && dropBuff_->dropMode == DropMode::Attacking &&
           !dropBuff_->spawnObjTickBinding;
}

// --- attributes

void ActiveBuff::UpdateAttributeBuff() {
    const float now = match_->matchTime();
    // A tick can kill the carrier; if that stops this buff, the remaining rows must not be
    // applied.
    for (std::size_t i = 0; i < rows_.size() && isRunning_; i++) {
        const GMatchBuffAttribute& row = attributeBuff_->gMatchBuffAttributes[i];
        const std::size_t tick = rows_[i].nextTick;
        // A tick's time counts from the row's previous tick. Ticks of 1 and 2 seconds from 10 on
        // fall at 11 and 13, and, if looped, again at 14. An unlooped row ends when nextTick
        // reaches the size; an empty row is skipped here, before the division by its size.
        if (tick >= row.gMatchBuffTicks.size() || rows_[i].lastTime + row.gMatchBuffTicks[tick].time > now) continue;
        rows_[i].nextTick = row.looped ? (tick + 1) % row.gMatchBuffTicks.size() : tick + 1;
        rows_[i].lastTime = now;
        ApplyTick(row, tick);
    }
}

// Of several buffs on one attribute the last tick counts, because each starts from the carrier's original value.
void ActiveBuff::ApplyTick(const GMatchBuffAttribute& row, std::size_t tick) {
    const GMatchBuffTick& values = row.gMatchBuffTicks[tick];
    // The value is added before the multiplication: a base of 100, a value of 20 and a finalmul of
    // 1.5 give 180.
    const auto from = [&](float base, float scale = 1) {
        return values.finalmul * (Scale(BuffAttribute::Value, static_cast<float>(values.value)) * scale + base);
    };
    MatchEntityAttributes& attr = target->attr;
    const MatchEntityAttributes& base = target->originalAttr;
    switch (row.attribute) {
        // Health starts from its current value, so ticks add up. At 90 of 100, a value of 20 gives
        // 100, but health that is already above the maximum isn't cut down to it.
        case Attributes::Health:
            // Healing stops at the full health.
            attr.health =
                std::min(RoundToInt(from(static_cast<float>(attr.health))), std::max(attr.health, attr.maxhealth));
            break;
        case Attributes::Speed:
            // The value is in thousandths: 300 adds 0.3 to the speed.
            attr.speed = from(base.speed, 0.001f);
            break;
        case Attributes::ViewDistance:
            attr.viewDist = from(base.viewDist);
            break;
        case Attributes::MainDamage:
            attr.damage = RoundToInt(from(static_cast<float>(base.damage)));
            break;
        case Attributes::MainMinDistance:
            attr.minSkillRange = from(base.minSkillRange);
            break;
        case Attributes::MainMaxDistance:
            attr.maxSkillRange = from(base.maxSkillRange);
            break;
        case Attributes::Targetable:
            // A flag counts as 1 or 0, so with a finalmul of 1 a value of -1 clears it and a value
            // of 1 sets it.
            attr.targetable = from(base.targetable ? 1 : 0) > 0;
            break;
        case Attributes::Silent:
            attr.silent = from(base.silent ? 1 : 0) > 0;
            break;
        default:
            return;
    }
    target->ReportAttributes();
    // The carrier's new health is reported before its death. With preventDie it lives on at 0 or
    // less.
    if (row.attribute == Attributes::Health && attr.health <= 0 && !target->preventDie) match_->Kill(*target);
}

// Health isn't restored, since its ticks are lasting damage or healing. A change by another buff
// to one of these attributes is undone as well, until that buff's next tick.
void ActiveBuff::ResetBuffedAttributes() {
    MatchEntityAttributes& attr = target->attr;
    const MatchEntityAttributes& base = target->originalAttr;
    for (const GMatchBuffAttribute& row : attributeBuff_->gMatchBuffAttributes) switch (row.attribute) {
            case Attributes::Speed:
                attr.speed = base.speed;
                break;
            case Attributes::ViewDistance:
                attr.viewDist = base.viewDist;
                break;
            case Attributes::MainDamage:
                attr.damage = base.damage;
                break;
            case Attributes::MainMinDistance:
                attr.minSkillRange = base.minSkillRange;
                break;
            case Attributes::MainMaxDistance:
                attr.maxSkillRange = base.maxSkillRange;
                break;
            case Attributes::Targetable:
                attr.targetable = base.targetable;
                break;
            case Attributes::Silent:
                attr.silent = base.silent;
                break;
            default:
                break;
        }
    target->ReportAttributes();
}

// --- what its carrier does

void ActiveBuff::OnAction(Actions action) {
    if (!eventTickBuff_ || !isRunning_) return;
    // During the cooldown, actions neither count nor reset.
    if (lastRunexecTime_ + eventTickBuff_->cooldownObjActions > match_->matchTime()) return;
    const auto counts = [&](const std::vector<GMatchEventTickBuff::Action>& actions) {
        return std::ranges::find(actions, action, &GMatchEventTickBuff::Action::action) != actions.end();
    };
    // An action in both lists resets.
    if (counts(eventTickBuff_->resetObjActions)) {
        currentTick_ = -1;
        ResetBuffedAttributes();
    } else if (counts(eventTickBuff_->incObjActions)) {
        currentTick_++;
        // With a maximum of 3, three actions apply ticks 0, 1 and 2; the fourth restores the
        // attributes and starts the cooldown. A maximum below 1 means no limit.
        if (eventTickBuff_->maxObjActions < 1 || currentTick_ < eventTickBuff_->maxObjActions) {
            for (const GMatchBuffAttribute& row : attributeBuff_->gMatchBuffAttributes) {
                const std::size_t count = row.gMatchBuffTicks.size();
                const std::size_t tick = static_cast<std::size_t>(currentTick_);
                // Past the end of an unlooped row, the values of its last tick stay in force.
                if (count && (row.looped || tick < count)) ApplyTick(row, tick % count);
            }
        } else {
            lastRunexecTime_ = match_->matchTime();
            StartCooldown(eventTickBuff_->cooldownObjActions);
            // After the cooldown, counting begins again with tick 0.
            currentTick_ = -1;
            ResetBuffedAttributes();
        }
    }
}

}  // namespace Korrund
