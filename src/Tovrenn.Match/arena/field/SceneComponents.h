#pragma once

#include <memory>

#include "Engine/Drawing/LineRenderer.h"

// Small components for the templates of effects and units, and for arenas.
namespace Corvane {
class ParticleSystem;
}

namespace Korrund {

class MatchEntity;

// Scales its object to the aura of the entity whose view it belongs to, a frame after it is switched on.
class ScaleByAuraRadius : public Component {
public:
    float offset = 0;

    void SetVolume(float radius);

    void Enabled() { dirty_ = true; }
    void Update();

private:
    bool dirty_ = true;
};

// Sets the lifetime of its particles so that they just reach the target.
class AdjustLifeTimeToTarget : public Component {
public:
    Ref<SceneObject> target;

    void Created();
    void Update();

private:
    Ref<ParticleSystem> pSystem_;
};

// Lets its particles bounce off the ground.
class CollideWithWorldPlane : public Component {
public:
    void Created();
};

// Sets "_CloudOffset" in the material of its renderer to the game's time multiplied by `speed`.
class SetCloudSpeed : public Component {
public:
    float speed = 0;

    void Started();
    void Update();

private:
    MaterialPtr material_;
};

// Sets the animation speed of a building by its production of energy: `baseTickTime` seconds is the normal speed.
class SetMainSpeedBasedOnEnergyCostTick : public Component {
public:
    float baseTickTime = 8;

    void Enabled() { dirty_ = true; }
    void Update();

private:
    bool dirty_ = true;
};

// Draws the line on its object from a hero to that object, with a moving picture.
class TitanPathRenderer : public Component {
public:
    float offsetSpeed = -1;  // pictures a second

    void SetEntity(MatchEntity* entity);

    void Enabled();
    void Disabled();
    void Update();

private:
    std::weak_ptr<MatchEntity> titanEntity_;
    Ref<LineRenderer> lineRenderer_;
    float offset_ = 0;
};

}  // namespace Korrund
