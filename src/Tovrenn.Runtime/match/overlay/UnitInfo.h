#pragma once

#include <span>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/match/overlay/UnitBar.h"

namespace Korrund {

// A unit that the player holds over the field, and that could be attacked there.
struct PlacedUnit {
    Vec2 point;
    float volume = 0;  // radius in world units
    TargetType type{};

    bool IsInReachOf(const MatchEntity& entity) const;
};

// In the order in which their bars take their places.
ENUM(EInfoKind, Hero, Tower, Unit)

// The widget above a unit, a hero or a tower: health, level, cooldowns, and a warning when the entity could hit the
// unit that is being placed. The view updates and places it once a frame.
class UnitInfo : public SimplePoolableObject {
public:
    EInfoKind kind = EInfoKind::Unit;
    float barWidth = 0;  // 0: depends on the size of the unit
    float barHeight = 8;
    bool isFramed = false;  // see UnitBar::Look
    bool alwaysShowHealth = false, alwaysShowLevel = false, showHealthNumber = false;
    bool showBulletCooldown = false, showDivider = false;
    int dividerUnit = 500;                                       // amount of health between two tick marks
    float percentHealthWarning = MatchEntityAttributes::Danger;  // from there on, an own bar blinks
    float ownBelow = 0;  // of the player's side: so many cells below the entity's middle, instead of above it

    MatchEntity* GetEntity() const { return entity_.get(); }
    void SetEntity(MatchEntity* entity);
    void ClearEntity();
    void ShowHealth(bool show) { showsHealth_ = show; }
    void ShowLevel(bool show) { showsLevel_ = show; }
    void SetShown(bool shown);  // hidden for members of a group except the first

    void ForcePosition(Vec2 ground, float rise = 0) { lockedAt_ = ground, lockedRise_ = rise; }  // up the screen
    void RemovePositionLock() { lockedAt_.reset(); }
    // Above the entity or the position set by ForcePosition(), or below it: see ownBelow.
    Vec3 WorldPosition() const;

    void Refresh(float seconds, std::span<const PlacedUnit> placed);

    bool IsBelow() const { return ownBelow > 0 && !isEnemy_; }
    Rect Area() const { return bar_->IsHidden() ? Rect() : bar_->Area(); }
    float Raise(float to, float seconds);  // moves towards `to`, and returns the current height
    float Raised() const { return raised_; }

protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    float TotalHealth() const;
    void UpdateHealth(float health);
    bool IsUnseen() const;
    void ShowCooldowns(UnitBar::Look& look, double matchTime) const;

    std::shared_ptr<MatchEntity> entity_;
    Ref<UnitBar> bar_;
    std::optional<Vec2> lockedAt_;
    float lockedRise_ = 0;  // in cells
    Color side_;
    float currentHealth_ = 0;
    float raised_ = 0;
    int reportedHealth_ = 0;  // polled every frame, because a subscription would allocate memory at each spawn
    bool isEnemy_ = false, showsHealth_ = false, showsLevel_ = false;
};

}  // namespace Korrund
