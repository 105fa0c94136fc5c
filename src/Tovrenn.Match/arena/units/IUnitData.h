#pragma once

namespace Korrund {

// The interface between the states of a unit and its view.
class IUnitData {
public:
    bool ignoreInteraction = false;  // the unit can't be tapped
    bool isMoving = false, hasTarget = false;
    float movingSpeed = 0;  // speed of the drawn movement in world units a second

    double bulletStart = 0;    // match time of the shot
    bool isAttacking = false;  // the skill has salvos and is running
    bool isShotting = false;   // a single shot is due
    bool isSpecialShot = false, hasShot = false, isInterupt = false;

    bool hasFixedSpeed = false;
    float animationSpeed = 1;

    virtual double MatchTime() const = 0;
    virtual void PlayBullet() = 0;
    virtual void OnDead() = 0;
    virtual void StartAttack() = 0;
    virtual void StopAttack() = 0;
    virtual void OnPlacing() = 0;
    virtual void OnStopPlacing() = 0;
    virtual void EnsureBulletWasPlayed() = 0;

protected:
    ~IUnitData() = default;
};

}  // namespace Korrund
