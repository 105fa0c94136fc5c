#pragma once

#include "Tovrenn.Match/arena/deployments/MatchDeploymentScene.h"
#include "Tovrenn.Match/arena/effects/FlightPath.h"

namespace Korrund {

// Flies from behind its owner's side to its target. An animator on it gets the trigger "end" there.
class MatchProjectileDeploymentScene : public MatchDeploymentScene {
public:
    FlightPath path;
    bool forceVertical = false;  // it comes straight up or down the field

    void OffsetSource(Corvane::Vec3 offset) { path.source = path.source + offset; }

protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
    void OnEnd() override;
};

// The same, and it strikes each place of a line on its way.
class MatchLineDeploymentScene : public MatchProjectileDeploymentScene {
protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
};

// Sends several deployment views, one after the other, strewn over what it hits.
class MatchMultiProjectileDeploymentScene : public MatchDeploymentScene {
public:
    Prefab projectile;
    int quantity = 10;
    float interval = 0.1f;     // seconds
    float emissionRadius = 0;  // by which their sources are strewn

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
