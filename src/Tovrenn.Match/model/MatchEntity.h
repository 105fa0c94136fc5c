#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <memory_resource>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Match/model/MatchEntityData.h"
#include "Tovrenn.Match/model/MatchMotion.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

class IBuffView;
class IEntityView;
class IMatchFeed;
class MatchGame;
class MatchPlayer;
class ViewRequest;

// An object in a match: a unit, a hero, a tower, a building, an item on the ground. It exists until its match ends,
// even after its death or removal; code that needs it longer holds a shared_ptr.
class MatchEntity : public std::enable_shared_from_this<MatchEntity> {
public:
    static constexpr int MAX_SKILLSLOT = 2;

    MatchEntity();
    ~MatchEntity();

    std::uint64_t ctrlId = 0;  // its number in the match
    MatchEntityData data;
    MatchEntityAttributes attr;
    MatchEntityAttributes originalAttr;             // as first reported
    std::optional<MatchTitanAttributes> titanAttr;  // set for heroes
    Vec2 pos, dir;
    std::shared_ptr<MatchPlayer> player;
    bool forcePosition = false;  // its view moves without smoothing
    bool preventDie = false;     // used by the rules: damage leaves it at least 1 health

    Signal<const MatchEntityAttributes&> onAttributeChanged;
    Signal<const MatchTitanAttributes&> onTitanAttributeChanged;
    Signal<Vec3> onEntityMoved;

    // Puts it into the match.
    void Setup(MatchGame& match, std::uint64_t id, MatchEntityData entityData, MatchEntityAttributes attributes,
               std::optional<MatchTitanAttributes> titanAttributes = {});
    void Discard();                              // removes it from the match
    MatchGame* Match() const { return match_; }  // null unless it is in a match

    // Places. Simulation (x, y) is world (x, 0, y).
    void SetTransform(Vec2 position, Vec2 direction, bool updateScene);
    void SetPackedTransform(std::uint32_t packed);
    std::uint32_t PackedTransform() const { return packedTransform_; }
    void ApplySceneTransform();
    void OnTickLogic(float deltaTime);
    Vec3 worldPos() const { return {pos.x, 0, pos.y}; }
    Vec3 worldDir() const { return {dir.x, 0, dir.y}; }
    Vec3 GetScenePosition() const;                         // the smoothed position of its view
    const MatchMotion& Motion() const { return motion_; }  // the smoothed motion, also in a match without views

    // The view. `completion` is called when the view is there, or when there will be none.
    void ShowScene(std::function<void()> completion = {});
    void HideScene(bool force);
    void SetSceneData(IEntityView* view);
    IEntityView* GetScene() const { return view_; }
    void CancelLoading();

    // Life
    void Die(double time);  // further calls do nothing
    bool IsDead() const { return deathTime_ != std::numeric_limits<double>::max(); }
    double DeathTime() const { return deathTime_; }
    void Stop();  // cancels its loading views and its skills; its view stays
    bool IsDeploying() const;
    bool IsSpawning() const;

    // Skills and targets, by slot: 0 is the main weapon, 1 the second one. Other slots are ignored.
    void SetTarget(int slot, MatchEntity* target, double time);
    MatchEntity* GetTarget(int slot) const;
    MatchEntity* MainTarget() const { return targets_[0]; }
    void UseSkill(int slot, std::shared_ptr<MatchSkillData> skill);
    void EndSkill(int slot, const MatchSkillEndData& end);
    void ChainSkill(int slot, const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target);
    void ClearSkills(double time);
    const std::shared_ptr<MatchSkillData>& GetSkillData(int slot) const;  // the last one that was used
    bool IsUsingSkill(int slot) const { return HasSlot(slot) && isUsingSkill_[slot]; }
    void TakeDamage(int skillSlot, const std::string& skillId, std::uint32_t damage);

    // Attributes. Rules that change `attr` directly call AttributesChanged afterwards.
    void UpdateAttributes(MatchEntityAttributes attributes);
    void AttributesChanged();
    void ReportAttributes();  // reports changes to the feed only
    void UpdateTitanAttributes(const MatchTitanAttributes& attributes);

    // Buffs, as `attr` lists them
    void UpdateBuffs();
    void ClearBuffs();
    bool HasAttackBuff() const { return hasAttackBuff_; }
    float GetAttackBuffCooldown() const;  // 0 to 1
    void SetSilentTime(double start, double end);
    bool IsSilent() const;
    double GetSkillCooldown() const;  // seconds since the last skill, without the time in which the entity was silenced

private:
    friend class MatchGame;

    struct ShownBuff {
        EntityId id;
        double startTime, endTime;  // as first reported
        IBuffView* view;
        std::unique_ptr<ViewRequest> request;
    };

    double Now() const;
    IMatchFeed* Feed() const;  // null unless it is in the match
    bool HasSlot(int slot) const { return slot >= 0 && slot < MAX_SKILLSLOT; }
    void LeaveMatch();  // clears its references to other entities
    void FinishSkill(int slot, const MatchSkillEndData& end);
    void LoadAttackBuffId();
    ShownBuff* FindBuff(EntityId id);
    void AddBuff(const MatchEntityBuff& buff);
    void UpdateBuff(const MatchEntityBuff& buff, ShownBuff& shown);
    void RemoveBuff(ShownBuff& shown);

    MatchGame* match_ = nullptr;
    bool isInMatch_ = false;
    IEntityView* view_ = nullptr;
    std::unique_ptr<ViewRequest> viewRequest_;
    std::function<void()> viewAnswered_;
    std::array<MatchEntity*, MAX_SKILLSLOT> targets_{};
    std::array<std::shared_ptr<MatchSkillData>, MAX_SKILLSLOT> skills_;
    std::array<bool, MAX_SKILLSLOT> isUsingSkill_{};
    // The first few are stored in the entity itself, so that showing them allocates nothing.
    static constexpr std::size_t usualBuffs = 8;
    alignas(ShownBuff) std::array<std::byte, usualBuffs * sizeof(ShownBuff)> buffRoom_;
    std::pmr::monotonic_buffer_resource buffMemory_{buffRoom_.data(), buffRoom_.size()};
    std::pmr::vector<ShownBuff> buffs_{&buffMemory_};
    MatchMotion motion_;
    bool isMobile_ = false;
    Vec2 toldPos_, toldDir_;  // the last values that were reported to the feed
    std::uint32_t packedTransform_ = 0;
    double deathTime_ = std::numeric_limits<double>::max();
    double lastSkillTime_ = 0;
    double silentStartTime_ = 0;
    double silentEndTime_ = 0;
    EntityId attackCooldownBuffId_ = NoEntity;
    EntityId specialShotBuffId_ = NoEntity;
    bool hasAttackBuff_ = false;
    bool isSpecialShot_ = false;
    double attackCooldownStart_ = 0;  // start of the attack buff's cooldown
    double attackCooldownEnd_ = 0;
};

}  // namespace Korrund
