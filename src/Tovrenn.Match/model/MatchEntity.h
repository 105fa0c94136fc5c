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

// Whatever stands, walks or flies in a match: a unit, a hero, a tower, a building, a thing on the ground. It exists
// until its match ends, also when it has died or was removed; who may need it longer holds a shared_ptr.
class MatchEntity : public std::enable_shared_from_this<MatchEntity> {
public:
    static constexpr int MAX_SKILLSLOT = 2;

    MatchEntity();
    ~MatchEntity();

    std::uint64_t ctrlId = 0;  // its number in the match
    MatchEntityData data;
    MatchEntityAttributes attr;
    MatchEntityAttributes originalAttr;             // as it came
    std::optional<MatchTitanAttributes> titanAttr;  // of heroes
    Corvane::Vec2 pos, dir;
    std::shared_ptr<MatchPlayer> player;
    bool forcePosition = false;  // its view follows without smoothing
    bool preventDie = false;     // for the rules: it stays at 1 health

    Corvane::Signal<const MatchEntityAttributes&> onAttributeChanged;
    Corvane::Signal<const MatchTitanAttributes&> onTitanAttributeChanged;
    Corvane::Signal<Corvane::Vec3> onEntityMoved;

    // Puts it into the match.
    void Setup(MatchGame& match, std::uint64_t id, MatchEntityData entityData, MatchEntityAttributes attributes,
               std::optional<MatchTitanAttributes> titanAttributes = {});
    void Discard();                              // takes it out again
    MatchGame* Match() const { return match_; }  // null before and after

    // Places. Simulation (x, y) is world (x, 0, y).
    void SetTransform(Corvane::Vec2 position, Corvane::Vec2 direction, bool updateScene);
    void SetPackedTransform(std::uint32_t packed);
    std::uint32_t PackedTransform() const { return packedTransform_; }
    void ApplySceneTransform();
    void OnTickLogic(float deltaTime);
    Corvane::Vec3 worldPos() const { return {pos.x, 0, pos.y}; }
    Corvane::Vec3 worldDir() const { return {dir.x, 0, dir.y}; }
    Corvane::Vec3 GetScenePosition() const;                // as seen
    const MatchMotion& Motion() const { return motion_; }  // as seen, also where nobody looks

    // The view. `completion` runs when there is one or won't be.
    void ShowScene(std::function<void()> completion = {});
    void HideScene(bool force);
    void SetSceneData(IEntityView* view);
    IEntityView* GetScene() const { return view_; }
    void CancelLoading();

    // Life
    void Die(double time);  // once
    bool IsDead() const { return deathTime_ != std::numeric_limits<double>::max(); }
    double DeathTime() const { return deathTime_; }
    void Stop();  // ends its loads and skills and keeps the view
    bool IsDeploying() const;
    bool IsSpawning() const;

    // Skills and targets, by slot: 0 is the main weapon. Other slots than the two are ignored.
    void SetTarget(int slot, MatchEntity* target, double time);
    MatchEntity* GetTarget(int slot) const;
    MatchEntity* MainTarget() const { return targets_[0]; }
    void UseSkill(int slot, std::shared_ptr<MatchSkillData> skill);
    void EndSkill(int slot, const MatchSkillEndData& end);
    void ChainSkill(int slot, const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target);
    void ClearSkills(double time);
    const std::shared_ptr<MatchSkillData>& GetSkillData(int slot) const;
    void TakeDamage(int skillSlot, const std::string& skillId, std::uint32_t damage);

    // Attributes. Rules that changed `attr` in place announce it with AttributesChanged.
    void UpdateAttributes(MatchEntityAttributes attributes);
    void AttributesChanged();
    void ReportAttributes();  // changes that aren't announced here, to the feed alone
    void UpdateTitanAttributes(const MatchTitanAttributes& attributes);

    // Buffs, as `attr` lists them
    void UpdateBuffs();
    void ClearBuffs();
    bool HasAttackBuff() const { return hasAttackBuff_; }
    float GetAttackBuffCooldown() const;  // 0 to 1
    void SetSilentTime(double start, double end);
    bool IsSilent() const;
    double GetSkillCooldown() const;  // seconds since the last skill, without those it was held still

private:
    friend class MatchGame;

    struct ShownBuff {
        EntityId id;
        double startTime, endTime;  // as it came
        IBuffView* view;
        std::unique_ptr<ViewRequest> request;
    };

    double Now() const;
    IMatchFeed* Feed() const;  // null unless it is in the match
    bool HasSlot(int slot) const { return slot >= 0 && slot < MAX_SKILLSLOT; }
    void LeaveMatch();  // forgets the others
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
    // The first few lie in the entity itself: showing them allocates nothing.
    static constexpr std::size_t usualBuffs = 8;
    alignas(ShownBuff) std::array<std::byte, usualBuffs * sizeof(ShownBuff)> buffRoom_;
    std::pmr::monotonic_buffer_resource buffMemory_{buffRoom_.data(), buffRoom_.size()};
    std::pmr::vector<ShownBuff> buffs_{&buffMemory_};
    MatchMotion motion_;
    bool isMobile_ = false;
    Corvane::Vec2 toldPos_, toldDir_;  // to the feed
    std::uint32_t packedTransform_ = 0;
    double deathTime_ = std::numeric_limits<double>::max();
    double lastSkillTime_ = 0;
    double silentStartTime_ = 0;
    double silentEndTime_ = 0;
    EntityId attackCooldownBuffId_ = NoEntity;
    EntityId specialShotBuffId_ = NoEntity;
    bool hasAttackBuff_ = false;
    bool isSpecialShot_ = false;
    double attackCooldownStart_ = 0;  // of the attack buff
    double attackCooldownEnd_ = 0;
};

}  // namespace Korrund
