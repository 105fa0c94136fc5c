#pragma once

#include <span>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/match/overlay/UnitBar.h"

namespace Korrund {

// A unit that the player holds over the field and that could be attacked there.
struct PlacedUnit {
    Corvane::Vec2 point;
    float volume = 0;  // its radius
    TargetType type{};

    bool IsInReachOf(const MatchEntity& entity) const;
};

// What floats above a unit, a hero or a tower: health, level, cooldowns, and a warning when it could hit what is being
// placed. Its view has it refreshed and placed once a frame.
class UnitInfo : public Corvane::SimplePoolableObject {
public:
    float barWidth = 0;  // 0: by the size of the unit
    bool alwaysShowHealth = false, alwaysShowLevel = false, showHealthNumber = false;
    bool showBulletCooldown = false, showDivider = false;
    int dividerUnit = 500;  // health from one tick mark to the next
    float percentHealthWarning = 0.4f;

    MatchEntity* GetEntity() const { return entity_.get(); }
    void SetEntity(MatchEntity* entity);
    void ClearEntity();
    void ShowHealth(bool show) { showsHealth_ = show; }
    void ShowLevel(bool show) { showsLevel_ = show; }
    void SetShown(bool shown);  // a member of a group is not

    void ForcePosition(Corvane::Vec2 ground) { lockedAt_ = ground; }
    void RemovePositionLock() { lockedAt_.reset(); }
    Corvane::Vec3 WorldPosition() const;  // above its entity, or above where it is held

    void Refresh(float seconds, std::span<const PlacedUnit> placed);

    // Bars of units keep clear of each other; those of heroes and towers stay where they are.
    bool GivesWay() const { return barWidth == 0; }
    Corvane::Rect Area() const { return bar_->IsHidden() ? Corvane::Rect() : bar_->Area(); }
    float Raise(float to, float seconds);  // it takes a moment; answers how high it is by now

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void UpdateHealth(float health);
    void ShowCooldowns(UnitBar::Look& look, double matchTime) const;

    std::shared_ptr<MatchEntity> entity_;
    Corvane::Ref<UnitBar> bar_;
    std::optional<Corvane::Vec2> lockedAt_;
    Corvane::Color side_;
    float totalHealth_ = 0, currentHealth_ = 0;
    float raised_ = 0;
    int reportedHealth_ = 0;  // looked at in each frame: listening would allocate at each spawn
    bool isEnemy_ = false, showsHealth_ = false, showsLevel_ = false;
};

}  // namespace Korrund
