#include "Engine/Drawing/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"
#include "base/Blend.h"

namespace Corvane {
namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

// White, and round with a soft edge.
SpritePtr SoftDot() {
    static std::weak_ptr<const Sprite> shared;
    SpritePtr dot = shared.lock();
    if (dot) return dot;
    constexpr int side = 64;
    Picture picture{side, side, {}};
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++) {
            const float away = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) / 32;
            const float light = std::pow(std::clamp(1 - away, 0.0f, 1.0f), 2.0f);
            picture.pixels.insert(picture.pixels.end(), 4, static_cast<std::uint8_t>(light * 255));
        }
    dot = MakeSprite(picture, "soft dot");
    shared = dot;
    return dot;
}

}  // namespace

void ParticleSystem::SetLook(Look look) {
    look_ = std::move(look);
    if (!look_.sprite) look_.sprite = SoftDot();
    Repaint();
}

void ParticleSystem::Play() {
    Clear();
    Begin();
}

void ParticleSystem::Begin() {
    playing_ = true;
    time_ = due_ = 0;
    Emit(look_.burst);
}

void ParticleSystem::Stop() {
    playing_ = false;
}

void ParticleSystem::Clear() {
    particles_.clear();
    Repaint();
}

void ParticleSystem::Disabled() {
    Stop();
    Clear();
}

float ParticleSystem::Pick(Range range) {
    return range.least + (range.most - range.least) * std::uniform_real_distribution<float>(0, 1)(random_);
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; i++) {
        const float angle = Pick(look_.angle) * degree, place = Pick({0, 360}) * degree;
        const float away = look_.radius * std::sqrt(Pick({0, 1}));
        const float speed = Pick(look_.speed);
        Particle one;
        one.position = {away * std::cos(place), away * std::sin(place), 0};
        one.velocity = {speed * std::cos(angle), speed * std::sin(angle), 0};
        if (look_.inWorld) {
            const Matrix& world = Object().Place().World();
            one.position = world.Point(one.position);
            one.velocity = world.Direction(one.velocity);
        }
        one.remainingLifetime = one.startLifetime = Pick(look_.lifetime);
        one.size = Pick(look_.size);
        one.rotation = Pick(look_.rotation);
        one.spin = Pick(look_.spin);
        one.color = look_.color;
        particles_.push_back(one);
    }
    if (count > 0) Repaint();
}

void ParticleSystem::Move(float seconds) {
    const float kept = std::max(1 - look_.drag * seconds, 0.0f);
    for (Particle& one : particles_) {
        one.remainingLifetime -= seconds;
        one.velocity = (one.velocity + look_.gravity * seconds) * kept;
        one.position = one.position + one.velocity * seconds;
        one.rotation += one.spin * seconds;
    }
    std::erase_if(particles_, [](const Particle& one) { return one.remainingLifetime <= 0; });
}

void ParticleSystem::Update() {
    if (!IsAlive()) return;
    const float seconds = Clock::DeltaTime();
    Move(seconds);
    if (playing_) {
        time_ += seconds;
        due_ += look_.rate * std::min(seconds, look_.loops ? seconds : look_.duration - time_ + seconds);
        const int born = static_cast<int>(std::max(due_, 0.0f));
        due_ -= static_cast<float>(born);
        Emit(born);
        if (time_ >= look_.duration) look_.loops ? Begin() : Stop();
    }
    Repaint();
}

void ParticleSystem::Paint(Painter& painter) {
    if (!look_.sprite) return;
    const Rect& uv = look_.sprite->uv;
    const Matrix toHere = look_.inWorld ? Object().Place().World().Inverse() : Matrix();
    const bool changesColor = look_.endColor != look_.color;  // otherwise each keeps the one that it was given
    for (const Particle& one : particles_) {
        if (one.remainingLifetime <= 0) continue;
        const float age = std::clamp(1 - one.remainingLifetime / one.startLifetime, 0.0f, 1.0f);
        Color color = Blend(one.color, look_.endColor, changesColor ? age : 0);
        if (age < look_.fadeIn) color.a *= age / look_.fadeIn;
        const float half = one.size * (1 + (look_.endSize - 1) * age) / 2;
        const float turn = one.rotation * degree;
        const Vec2 x{std::cos(turn) * half, std::sin(turn) * half}, y{-x.y, x.x};
        const Vec3 middle = toHere.Point(one.position);
        const Vec2 at{middle.x, middle.y};
        painter.Quad(look_.sprite->texture, {{{at - x - y, {uv.x, uv.y}, color},
                                              {at - x + y, {uv.x, uv.Top()}, color},
                                              {at + x + y, {uv.Right(), uv.Top()}, color},
                                              {at + x - y, {uv.Right(), uv.y}, color}}});
    }
}

ELEMENT(ParticleSystem)
    .Value("picture",
           [](ParticleSystem& system, const std::string& name) {
               ParticleSystem::Look look = system.GetLook();
               look.sprite = Pictures::Find(name);
               system.SetLook(look);
           })
    .Value("size", [](ParticleSystem& system, float size) {
        ParticleSystem::Look look = system.GetLook();
        look.size = {size, size};
        system.SetLook(look);
    });

}  // namespace Corvane
