#pragma once

#include <memory>

#include "Engine/Drawing/LineRenderer.h"

// Small helpers on the templates of effects and units, and in arenas.
namespace Corvane {
class ParticleSystem;
}

namespace Korrund {

class MatchEntity;

// Makes its object as large as the aura of the entity whose view it is part of, a frame after it is switched on.
class ScaleByAuraRadius : public Corvane::Component {
public:
    float offset = 0;

    void SetVolume(float radius);

    void Enabled() { dirty_ = true; }
    void Update();

private:
    bool dirty_ = true;
};

// The particles of its object live just long enough to reach the target.
class AdjustLifeTimeToTarget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> target;

    void Created();
    void Update();

private:
    Corvane::Ref<Corvane::ParticleSystem> pSystem_;
};

// The particles of its object bounce off the ground.
class CollideWithWorldPlane : public Corvane::Component {
public:
    void Created();
};

// Keeps "_CloudOffset" in the material of its renderer at the game's time times `speed`.
class SetCloudSpeed : public Corvane::Component {
public:
    float speed = 0;

    void Started();
    void Update();

private:
    Corvane::MaterialPtr material_;
};

// A building that makes energy every `baseTickTime` seconds moves as it was drawn; one that is quicker, quicker.
class SetMainSpeedBasedOnEnergyCostTick : public Corvane::Component {
public:
    float baseTickTime = 8;

    void Enabled() { dirty_ = true; }
    void Update();

private:
    bool dirty_ = true;
};

// The line on its object leads from a hero to that object, and its picture runs along.
class TitanPathRenderer : public Corvane::Component {
public:
    float offsetSpeed = -1;  // pictures a second

    void SetEntity(MatchEntity* entity);

    void Enabled();
    void Disabled();
    void Update();

private:
    std::weak_ptr<MatchEntity> titanEntity_;
    Corvane::Ref<Corvane::LineRenderer> lineRenderer_;
    float offset_ = 0;
};

}  // namespace Korrund
