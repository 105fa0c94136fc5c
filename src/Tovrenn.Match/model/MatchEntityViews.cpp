// The views of an entity and of its buffs.

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Prefers the skin's asset, then that of a tower skin item, and falls back to the entity's own
// when skinId leads to neither. The reference points into the static data or into `data`.
const std::string& SceneAssetId(const MatchEntityData& data) {
    if (IsSet(data.skinId)) {
        if (const auto* skin = StaticDataManager::GetEntityComponent<GMatchSkin>(data.skinId)) return skin->assetId;
        const auto* item = StaticDataManager::GetEntityComponent<GItem>(data.skinId);
        if (item && item->Rtti == static_cast<std::int32_t>(EntityType::TowerSkin)) return item->assetId;
    }
    return data.assetId;
}

bool CountsAttacks(const GMatchEventTickBuff& buff) {
    return std::ranges::any_of(buff.incObjActions, [](const GMatchEventTickBuff::Action& row) {
        return row.action == Actions::StartSkill || static_cast<int>(row.action) == 8;
    });
}

}  // namespace

// --- the view

void MatchEntity::ShowScene(std::function<void()> completion) {
    if (view_ || data.assetId.empty()) {
        if (completion) completion();
        return;
    }
    if (!match_ || !match_->Views()) return;
    if (viewRequest_ && !completion) return;  // the view is loading, and the first caller's completion must be kept
    viewAnswered_ = std::move(completion);    // a member, because capturing it in the callback would allocate memory
    viewRequest_ = match_->Views()->Unit(SceneAssetId(data), [this](IEntityView* view) {
        // Both members are emptied before anything else runs, so the completion may start a new
        // request. The local keeps the answered request alive until this callback ends.
        const std::function<void()> then = std::exchange(viewAnswered_, nullptr);
        const std::unique_ptr<ViewRequest> answered = std::move(viewRequest_);
        if (view) SetSceneData(view);
        if (then) then();
    });
}

void MatchEntity::SetSceneData(IEntityView* view) {
    view_ = view;
    if (!view) return;
    view->SetEntity(shared_from_this());
    ApplySceneTransform();
    view->OnSpawn();
    // AttributesChanged leaves the buffs alone while there is no view, so those that attr lists by
    // now are added here.
    UpdateBuffs();
}

void MatchEntity::HideScene(bool force) {
    CancelLoading();
    // exchanged first, because returning to the pool calls this function again
    IEntityView* view = std::exchange(view_, nullptr);
    // Without force, a dead entity's view is only let go and not returned here, so its death can
    // play on.
    if (view && (force || !IsDead())) view->ReturnToPool();
    ClearBuffs();
}

void MatchEntity::CancelLoading() {
    viewRequest_.reset();
    // The entries stay in the list, so UpdateBuffs takes these buffs as known and won't ask for
    // their views again until ClearBuffs has run.
    for (ShownBuff& buff : buffs_) buff.request.reset();
}

// --- buffs

void MatchEntity::LoadAttackBuffId() {
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(data.staticId);
    if (!object) return;
    for (const BuffObj& row : object->Buffs) {
        const Entity* buff = StaticDataManager::GetEntity(row.Buff);
        const auto* drop = GetComponent<GMatchDropBuff>(buff);
        const auto* eventTick = GetComponent<GMatchEventTickBuff>(buff);
        const auto* charge = GetComponent<GMatchChargeBuff>(buff);
        // The first row of one of three kinds wins: a drop buff in Attacking mode, an event buff
        // that counts attacks, or any charge buff. Later rows are not looked at.
        if (!(drop && drop->dropMode == DropMode::Attacking) && !(eventTick && CountsAttacks(*eventTick)) && !charge)
            continue;
        attackCooldownBuffId_ = row.Buff;
        if (charge && StaticDataManager::GetEntityComponent<GMatchBuff>(charge->skillBuff))
            specialShotBuffId_ = charge->skillBuff;
        return;
    }
}

// The pointer goes stale when buffs_ grows or loses an entry.
MatchEntity::ShownBuff* MatchEntity::FindBuff(EntityId id) {
    const auto found = std::ranges::find(buffs_, id, &ShownBuff::id);
    return found == buffs_.end() ? nullptr : &*found;
}

void MatchEntity::UpdateBuffs() {
    if (IsDead()) return;
    // Runs backwards, because erase shifts the entries behind it. If attr lists A and C while A
    // and B are held, B goes, A is updated and C is added. Only staticId is compared, so two
    // listed buffs with the same id share one entry.
    for (std::size_t i = buffs_.size(); i-- > 0;)
        if (std::ranges::find(attr.buffs, buffs_[i].id, &MatchEntityBuff::staticId) == attr.buffs.end()) {
            RemoveBuff(buffs_[i]);
            buffs_.erase(buffs_.begin() + static_cast<std::ptrdiff_t>(i));
        }
    for (const MatchEntityBuff& buff : attr.buffs)
        if (ShownBuff* shown = FindBuff(buff.staticId))
            UpdateBuff(buff, *shown);
        else
            AddBuff(buff);
}

void MatchEntity::AddBuff(const MatchEntityBuff& buff) {
    // Takes the whole room at once: a monotonic resource doesn't reuse the blocks that a growing
    // vector gives back, so growth in steps would use it up early. A ninth buff makes the vector
    // allocate beyond it.
    buffs_.reserve(usualBuffs);
    buffs_.push_back({buff.staticId, buff.startTime, buff.endTime, nullptr, nullptr});
    if (buff.assetId == "stun") SetSilentTime(buff.startTime, buff.endTime);
    if (buff.staticId == attackCooldownBuffId_) {
        attackCooldownStart_ = buff.cooldownStart;
        attackCooldownEnd_ = buff.cooldownEnd;
        hasAttackBuff_ = true;
        return;
    }
    if (buff.staticId == specialShotBuffId_) isSpecialShot_ = true;
    if (buff.assetId.empty() || !match_ || !match_->Views()) return;
    const EntityId id = buff.staticId;
    // Captures no more than this, so that std::function needs no allocation.
    auto request = match_->Views()->Buff(buff.assetId, [this, id](IBuffView* view) {
        // The entry must exist when this runs: it is added before the request is made, and
        // RemoveBuff drops the request along with it.
        ShownBuff* shown = FindBuff(id);
        const std::unique_ptr<ViewRequest> answered = std::move(shown->request);
        shown->view = view;
        if (view) view->Setup(shared_from_this(), shown->startTime, shown->endTime);
    });
    if (ShownBuff* shown = FindBuff(id)) shown->request = std::move(request);
}

void MatchEntity::UpdateBuff(const MatchEntityBuff& buff, ShownBuff& shown) {
    if (buff.staticId == attackCooldownBuffId_) {
        attackCooldownStart_ = buff.cooldownStart;
        attackCooldownEnd_ = buff.cooldownEnd;
    } else if (!buff.assetId.empty()) {
        if (buff.assetId == "stun") SetSilentTime(buff.startTime, buff.endTime);
        if (shown.view) shown.view->UpdateTime(buff.startTime, buff.endTime);
    }
}

void MatchEntity::RemoveBuff(ShownBuff& shown) {
    if (shown.id == attackCooldownBuffId_) hasAttackBuff_ = false;
    if (shown.id == specialShotBuffId_) isSpecialShot_ = false;
    shown.request.reset();
    if (IBuffView* view = std::exchange(shown.view, nullptr)) view->ReturnToPool();
}

// RemoveBuff leaves the entries in place, so the loop is not disturbed, and clear keeps the
// capacity for the next buffs.
void MatchEntity::ClearBuffs() {
    for (ShownBuff& buff : buffs_) RemoveBuff(buff);
    buffs_.clear();
}

float MatchEntity::GetAttackBuffCooldown() const {
    if (!hasAttackBuff_) return 0;
    const float length = static_cast<float>(attackCooldownEnd_ - attackCooldownStart_);
    // With a cooldown from 10 to 14, a call at 11 gives 0.25. A length of 0 or less gives 1
    // instead of a division by it.
    return length > 0 ? static_cast<float>(Now() - attackCooldownStart_) / length : 1;
}

// The time in which an entity is silenced doesn't count as time since its last skill.
void MatchEntity::SetSilentTime(double start, double end) {
    // A silence that ends no later than the known one adds nothing, so UpdateBuff can pass the
    // same stun repeatedly without counting it twice.
    if (end <= silentEndTime_) return;
    if (silentEndTime_ > start) {
        // Only the part beyond the known end is added: with 12 to 15 known, 14 to 17 adds 2
        // seconds.
        lastSkillTime_ += end - silentEndTime_;
    } else {
        silentStartTime_ = start;
        // 0.05 seconds of a new silence still count as time since the last skill, so 12 to 15
        // moves lastSkillTime_ by 2.95. A silence of 0.05 seconds or less moves nothing.
        const double held = end - start - static_cast<double>(0.05f);
        if (held > 0) lastSkillTime_ += held;
    }
    silentEndTime_ = end;
}

bool MatchEntity::IsSilent() const {
    return silentStartTime_ <= Now() && Now() < silentEndTime_;
}

}  // namespace Korrund
