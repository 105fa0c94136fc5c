/*
 * Keeps the live state of one match object and passes changes on to the match's feed, the object's
 * view and signal listeners. Setup must come first, because it links the match and registers the
 * entity. Once UnregisterEntity clears isInMatch_, the state can still change but Feed() gives
 * null. The view is optional, so state is set with or without one. Ending skills meet in
 * FinishSkill, which sets the time that GetSkillCooldown counts from.
 */
#include "Tovrenn.Match/model/MatchEntity.h"

#include <utility>

#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/ValuePacker.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

MatchEntity::MatchEntity() = default;
MatchEntity::~MatchEntity() = default;

// Expects pos and dir to be set already and a shared_ptr to own the entity, because RegisterEntity
// calls shared_from_this.
void MatchEntity::Setup(MatchGame& match, std::uint64_t id, MatchEntityData entityData,
                        MatchEntityAttributes attributes, std::optional<MatchTitanAttributes> titanAttributes) {
    match_ = &match;
    toldPos_ = pos;
    toldDir_ = dir;
    ctrlId = id;
    data = std::move(entityData);
    attr = std::move(attributes);
    originalAttr = attr.Copy();
    titanAttr = titanAttributes;
    const auto* mobile = StaticDataManager::GetEntityComponent<GMatchMobile>(data.staticId);
    isMobile_ = mobile && mobile->speed > 0;
    motion_.SetPosition(pos, Now(), attr.speed, true);
    // Comes before RegisterEntity, which may load the view: AddBuff compares each buff with the
    // ids found here.
    LoadAttackBuffId();
    match.RegisterEntity(*this);
}

void MatchEntity::Discard() {
    CancelLoading();
    if (match_) match_->UnregisterEntity(*this);
}

void MatchEntity::LeaveMatch() {
    CancelLoading();
    match_ = nullptr;
    targets_ = {};
    skills_ = {};
}

IMatchFeed* MatchEntity::Feed() const {
    return isInMatch_ ? match_->Feed() : nullptr;
}

double MatchEntity::Now() const {
    return match_ ? match_->FrameTime() : 0;
}

// --- places

void MatchEntity::SetTransform(Vec2 position, Vec2 direction, bool updateScene) {
    pos = position;
    dir = direction;
    // Without updateScene only pos and dir change. toldPos_ and toldDir_ keep their values, so a
    // later call with the same place and updateScene set still reports it.
    if (!updateScene || !match_) return;
    motion_.SetPosition(pos, Now(), attr.speed, !isMobile_ || forcePosition || IsSpawning());
    if (IMatchFeed* feed = Feed(); feed && (toldPos_ != pos || toldDir_ != dir)) {
        toldPos_ = pos;
        toldDir_ = dir;
        feed->TransformEntity(*this);
    }
    if (view_) ApplySceneTransform();
}

void MatchEntity::SetPackedTransform(std::uint32_t packed) {
    packedTransform_ = packed;
    const ValuePacker::Transform transform = ValuePacker::UnpackTransform(packed);
    SetTransform(transform.pos, transform.dir, true);
}

void MatchEntity::ApplySceneTransform() {
    if (view_) view_->SetWorldPosition(worldPos(), forcePosition || IsSpawning());
    onEntityMoved(worldPos());
}

void MatchEntity::OnTickLogic(float deltaTime) {
    motion_.Update(deltaTime, attr.speed);
    if (view_) view_->OnTickLogic(deltaTime);
}

Vec3 MatchEntity::GetScenePosition() const {
    return view_ ? view_->WorldPosition() : worldPos();
}

// --- life

bool MatchEntity::IsDeploying() const {
    return Now() < data.lifeTime + data.deployTime;
}

bool MatchEntity::IsSpawning() const {
    return Now() < data.lifeTime + data.spawnLockTime;
}

// The death time is set before anyone is told, so a listener that calls Die again returns at once,
// and IsDead() is already true for the feed, the view and onEntityDie.
void MatchEntity::Die(double time) {
    if (IsDead()) return;
    deathTime_ = time;
    CancelLoading();
    if (IMatchFeed* feed = Feed()) feed->DeathEntity(*this, time);
    if (view_) view_->OnDie();
    if (match_) match_->onEntityDie(*this);
    ClearSkills(time);
}

void MatchEntity::Stop() {
    CancelLoading();
    ClearSkills(std::numeric_limits<float>::max());
}

// --- skills and targets

void MatchEntity::SetTarget(int slot, MatchEntity* target, double time) {
    if (!HasSlot(slot) || targets_[slot] == target) return;
    // This call comes while GetTarget still returns the old target; the feed and OnTargetChanged
    // find the new one.
    if (view_) view_->OnWillChangeTarget(slot, time);
    targets_[slot] = target;
    if (IMatchFeed* feed = Feed()) feed->TargetEntity(*this, slot, time);
    if (view_) view_->OnTargetChanged(slot, time);
}

MatchEntity* MatchEntity::GetTarget(int slot) const {
    return HasSlot(slot) ? targets_[slot] : nullptr;
}

const std::shared_ptr<MatchSkillData>& MatchEntity::GetSkillData(int slot) const {
    static const std::shared_ptr<MatchSkillData> none;
    return HasSlot(slot) ? skills_[slot] : none;
}

void MatchEntity::UseSkill(int slot, std::shared_ptr<MatchSkillData> skill) {
    if (IsDead() || !HasSlot(slot) || !skill) return;
    std::shared_ptr<MatchSkillData>& held = skills_[slot];
    // The next shot of a salvo updates the held skill instead of replacing it. With maxSalves 3
    // and salve 0 held, salve 1 continues it without restarting the view; salve 2 would skip one
    // and count as a new skill.
    const bool isNextSalvo = held && skill->maxSalves > 1 && skill->salve == held->salve + 1 && !held->isInterupt;
    if (isNextSalvo) {
        held->salve = skill->salve;
    } else {
        skill->isAttackBuff = isSpecialShot_;
        held = skill;
    }
    isUsingSkill_[slot] = true;
    if (IMatchFeed* feed = Feed()) feed->UseSkill(*this, slot, *skill);
    if (!isNextSalvo && view_) view_->OnUseSkill(slot);
}

void MatchEntity::EndSkill(int slot, const MatchSkillEndData& end) {
    if (!HasSlot(slot)) return;
    if (IMatchFeed* feed = Feed()) feed->EndSkill(*this, slot, end);
    FinishSkill(slot, end);
}

void MatchEntity::FinishSkill(int slot, const MatchSkillEndData& end) {
    isUsingSkill_[slot] = false;
    // After an interrupted skill, GetSkillCooldown goes on counting from the earlier time.
    if (!end.interupted) lastSkillTime_ = end.time;
    if (view_) view_->OnEndSkill(slot, end);
}

void MatchEntity::ChainSkill(int slot, const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target) {
    if (IMatchFeed* feed = Feed()) feed->ChainSkill(*this, slot, *skill);
    if (view_) view_->OnChainSkill(skill, target);
}

// skills_ keeps a skill after its end, so a slot that was used before is finished here even if it
// is idle now. The feed gets no EndSkill, because FinishSkill tells only the view.
void MatchEntity::ClearSkills(double time) {
    MatchSkillEndData end;
    end.time = time;
    for (int slot = 0; slot < MAX_SKILLSLOT; slot++)
        if (skills_[slot]) FinishSkill(slot, end);
}

void MatchEntity::TakeDamage(int, const std::string&, std::uint32_t) {
    if (view_) view_->OnTakeDamage();
}

double MatchEntity::GetSkillCooldown() const {
    const double now = Now();
    // SetSilentTime has already moved lastSkillTime_ by the whole silence, so the part still to
    // come is taken off again and the result stands still meanwhile. With the last skill at 10 and
    // silence from 12 to 15, lastSkillTime_ is 12.95, and at 13 the result is 13 - (12.95 - 2) =
    // 2.05.
    return IsSilent() ? now - (lastSkillTime_ - (silentEndTime_ - now)) : now - lastSkillTime_;
}

// --- attributes

void MatchEntity::UpdateAttributes(MatchEntityAttributes attributes) {
    attr = std::move(attributes);
    AttributesChanged();
}

void MatchEntity::ReportAttributes() {
    if (IMatchFeed* feed = Feed()) feed->UpdateAttributes(*this);
}

void MatchEntity::AttributesChanged() {
    ReportAttributes();
    // Without a view the buffs wait here; SetSceneData calls UpdateBuffs once a view arrives.
    if (view_) UpdateBuffs();
    onAttributeChanged(attr);
}

void MatchEntity::UpdateTitanAttributes(const MatchTitanAttributes& attributes) {
    titanAttr = attributes;
    if (IMatchFeed* feed = Feed()) feed->UpdateTitanAttributes(*this);
    onTitanAttributeChanged(*titanAttr);
}

}  // namespace Korrund
