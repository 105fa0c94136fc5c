#pragma once

#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"

namespace Korrund {

// Several bullets one after the other, scattered over the area of the skill.
class MatchMultiBulletScene : public MatchAmmoScene {
public:
    Prefab bullet, muzzleFlash, impactFX;
    int quantity = 10;
    float interval = 0.1f;  // seconds

protected:
    void Begin() override;
    void Advance() override;
    void OnDeactivate() override;

private:
    void SpawnBullet();

    HeldEffects salveBullets_;
    int spawned_ = 0;
};

}  // namespace Korrund
