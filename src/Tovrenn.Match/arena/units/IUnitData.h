#pragma once

namespace Korrund {

// What the states of a unit know of its view, and what they ask of it.
class IUnitData {
public:
    bool ignoreInteraction = false;  // taps go past it
    bool isMoving = false, hasTarget = false;
    float movingSpeed = 0;  // as drawn, world units a second

    double bulletStart = 0;    // the match time at which the shot leaves
    bool isAttacking = false;  // with salvos
    bool isShotting = false;   // once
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
