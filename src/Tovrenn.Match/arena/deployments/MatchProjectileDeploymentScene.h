#pragma once

#include "Tovrenn.Match/arena/deployments/MatchDeploymentScene.h"
#include "Tovrenn.Match/arena/effects/FlightPath.h"

namespace Korrund {

// Flies from behind its owner's side to its target. An animator on it gets the trigger "end" on arrival.
class MatchProjectileDeploymentScene : public MatchDeploymentScene {
public:
    FlightPath path;
    bool forceVertical = false;  // flies straight up or down the field

    void OffsetSource(Vec3 offset) { path.source = path.source + offset; }

protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
    void OnEnd() override;
};

// The same, with an impact at each place of a line.
class MatchLineDeploymentScene : public MatchProjectileDeploymentScene {
protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
};

// Shows several deployment views one after the other, scattered over the area.
class MatchMultiProjectileDeploymentScene : public MatchDeploymentScene {
public:
    Prefab projectile;
    int quantity = 10;
    float interval = 0.1f;     // seconds
    float emissionRadius = 0;  // radius in which their sources are scattered

protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
    void OnEnd() override;

private:
    void SpawnProjectile();

    int spawned_ = 0;
    float timer_ = 0;
};

}  // namespace Korrund
