#pragma once

#include <cstdint>
#include <random>
#include <span>
#include <vector>

#include "Engine/Animation/Curve.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Random.h"
#include "base/Enum.h"

namespace Corvane {

struct Particle {
    Vec3 position,
        velocity;  // world units and units a second, relative to the system's object or to the world's origin
    float remainingLifetime = 0, startLifetime = 0;  // seconds; it dies when none remain
    float size = 1;                                  // world units
    float rotation = 0, spin = 0;                    // degrees, a second; counter-clockwise
    Color color;
};

// Where particles are born and fly off: in the object's x and y, as the camera sees the world, or along the ground.
ENUM(ParticlePlane, flat, screen, ground)
// How they are drawn. Flat: as squares in the object's x and y, `size` wide. All others: the picture about its pivot,
// `size` times as large as it is; facing the camera, the same but pointing where they fly, or lying on the ground.
ENUM(ParticlePose, flat, upright, ahead, lying)

// Small pictures that appear, fly and fade. To steer single particles, change Particles() after the updates of a frame.
class ParticleSystem : public Renderer {
public:
    struct Range {
        float least = 0, most = 0;
    };
    // How particles are born and what becomes of them.
    struct Look {
        SpritePtr sprite{};    // none: a soft dot of light
        float rate = 0;        // a second
        int burst = 0;         // at once when it starts
        float duration = 1;    // seconds in which particles are born
        bool loops = false;    // then it starts over
        bool inWorld = false;  // particles don't follow the object when it moves
        float radius = 0;      // they are born at most that far from the middle
        Range angle{0, 360};   // degrees in which they fly off, 0 to the right, counter-clockwise
        Range speed{1, 1}, lifetime{1, 1}, size{1, 1}, rotation{0, 0}, spin{0, 0};
        Vec3 gravity{};             // added to the velocity each second
        float drag = 0;             // the part of the velocity that is lost each second
        Color color{}, endColor{};  // from birth to death
        float fadeIn = 0;           // the part of the life in which it appears
        float endSize = 1;          // times the size at birth

        ParticlePlane plane = ParticlePlane::flat;
        ParticlePose pose = ParticlePose::flat;
        float delay = 0;         // seconds before the first one
        bool onEdge = false;     // they are born just `radius` from the middle, in the direction in which they fly off
        bool evenly = false;     // a burst spreads its particles evenly over `angle` instead of at random
        Range rise{0, 0};        // speed upwards, beside that in the plane
        float orbit = 0;         // degrees a second by which they circle round the object's y axis
        Curve grow{}, fade{};    // times size and opacity, over the life from 0 to 1
        bool keepsSize = false;  // the object's scale spreads particles out without enlarging them
        float bounce = 0.35f;    // the part of their speed that they keep when they hit the collision plane
    };

    const Look& GetLook() const { return look_; }
    void SetLook(Look look);

    void SetLifetime(float seconds) { look_.lifetime = {seconds, seconds}; }  // for particles that appear from now on
    // Particles bounce off the plane through that object, perpendicular to its y axis. Null: no plane.
    void SetCollisionPlane(Ref<SceneObject> plane) { collisionPlane_ = std::move(plane); }

    void Play();   // from the start; on its own when the object is switched on
    void Stop();   // no new particles; the living ones go on
    void Clear();  // also removes the living particles
    void Emit(int count);
    void SetSeed(std::uint32_t seed) { random_.seed(seed); }
    // True while particles live or will still appear.
    bool IsAlive() const { return playing_ || !particles_.empty(); }
    std::span<Particle> Particles() { return particles_; }

    void Enabled() { Play(); }
    void Disabled();
    void Update();
    void Paint(Painter& painter) override;

private:
    void Begin();
    float Pick(Range range);
    Particle Bear(float share);
    void Move(float seconds);
    void Collide();
    void PaintFlat(Painter& painter) const;
    void PaintInSpace(Painter& painter) const;

    Look look_;
    std::vector<Particle> particles_;
    Ref<SceneObject> collisionPlane_;
    std::minstd_rand random_{Random::Number()};
    float time_ = 0, due_ = 0;  // seconds since the start; fraction of a particle that is due
    bool playing_ = false, isDelayed_ = false;
};

bool FromText(std::string_view text, ParticleSystem::Range& range);  // "1 2", or one number for both

}  // namespace Corvane
