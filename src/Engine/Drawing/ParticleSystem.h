#pragma once

#include <cstdint>
#include <random>
#include <span>
#include <vector>

#include "Engine/Drawing/Renderer.h"
#include "Engine/Random.h"

namespace Corvane {

struct Particle {
    Vec3 position, velocity;  // world units, a second; from the system's object, or from the world's origin
    float remainingLifetime = 0, startLifetime = 0;  // seconds; it dies when none remain
    float size = 1;                                  // world units
    float rotation = 0, spin = 0;                    // degrees, a second; counter-clockwise
    Color color;
};

// Small pictures that are born, fly and fade. Whoever wants to steer them one by one changes Particles() after the
// updates of a frame.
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
        bool inWorld = false;  // particles stay behind when the object moves
        float radius = 0;      // they are born at most that far from the middle
        Range angle{0, 360};   // degrees in which they fly off, 0 to the right, counter-clockwise
        Range speed{1, 1}, lifetime{1, 1}, size{1, 1}, rotation{0, 0}, spin{0, 0};
        Vec3 gravity{};             // added to the velocity each second
        float drag = 0;             // the part of the velocity that is lost each second
        Color color{}, endColor{};  // from birth to death
        float fadeIn = 0;           // the part of the life in which it appears
        float endSize = 1;          // times the size at birth
    };

    const Look& GetLook() const { return look_; }
    void SetLook(Look look);

    void Play();   // from the start; on its own when the object is switched on
    void Stop();   // no more are born
    void Clear();  // and those that live are gone
    void Emit(int count);
    void SetSeed(std::uint32_t seed) { random_.seed(seed); }
    // Something lives or will still be born.
    bool IsAlive() const { return playing_ || !particles_.empty(); }
    std::span<Particle> Particles() { return particles_; }

    void Enabled() { Play(); }
    void Disabled();
    void Update();
    void Paint(Painter& painter) override;

private:
    void Begin();
    float Pick(Range range);
    void Move(float seconds);

    Look look_;
    std::vector<Particle> particles_;
    std::minstd_rand random_{Random::Number()};
    float time_ = 0, due_ = 0;  // since the start; parts of a particle that aren't born yet
    bool playing_ = false;
};

}  // namespace Corvane
