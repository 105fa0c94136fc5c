#pragma once

#include "Tovrenn.Match/arena/effects/FlightPath.h"
#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"

namespace Corvane {
class ParticleSystem;
}

namespace Korrund {

class FlyingSprite;

// A flying shot. After the hit its pictures disappear and its trails fade.
class MatchBulletScene : public MatchAmmoScene {
public:
    FlightPath path;
    bool tracking = true;  // it follows its target
    bool faceDestination = true;
    Prefab impactFX;
    float delayBeforeDestroy = 0.5f;  // seconds

    void Created() override;

protected:
    void Begin() override;
    void Advance() override;

private:
    void ShowImpact();

    std::vector<Ref<FlyingSprite>> pictures_;
    std::vector<Ref<ParticleSystem>> particles_;
    bool hasImpact_ = false;
};

}  // namespace Korrund
