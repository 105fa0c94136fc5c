/*
 * Simulates particles and paints each living one as a quad. Play empties the system and, once the
 * delay is over, Begin emits the burst; each Update then moves the living, lets them bounce and
 * adds those due by the rate. Positions are stored in the object's coordinates or, with `inWorld`,
 * in the world's, and every step chooses its matrices to match. Colour and size at the present age
 * are worked out only while painting, so a particle keeps its values from birth.
 */
#include "Engine/Drawing/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"
#include "Engine/Vectors.h"
#include "base/Blend.h"

namespace Corvane {
namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

// White, and round with a soft edge.
SpritePtr SoftDot() {
    // Systems share one dot, which goes when the last holder drops it and is made again on demand.
    static std::weak_ptr<const Sprite> shared;
    SpritePtr dot = shared.lock();
    if (dot) return dot;
    constexpr int side = 64;
    Picture picture{side, side, {}};
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++) {
            // The middle of 64 pixels lies between 31 and 32. Pixels next to it get 243, while
            // corners lie farther than 1 away and are clamped to 0.
            const float away = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) / 32;
            const float light = std::pow(std::clamp(1 - away, 0.0f, 1.0f), 2.0f);
            // The same value in all four channels is white already multiplied by its opacity, as
            // pictures store it.
            picture.pixels.insert(picture.pixels.end(), 4, static_cast<std::uint8_t>(light * 255));
        }
    dot = MakeSprite(picture, "soft dot");
    shared = dot;
    return dot;
}

// The look of a particle at its present age.
struct Aged {
    Aged(const Particle& one, const ParticleSystem::Look& look) {
        // 0.5 of 2 seconds remaining gives 0.75. The paint methods skip particles without time
        // left, so one born with a lifetime of 0 never divides by 0 here.
        const float age = std::clamp(1 - one.remainingLifetime / one.startLifetime, 0.0f, 1.0f);
        const bool changesColor = look.endColor != look.color;  // false: each particle keeps its start colour
        color = Blend(one.color, look.endColor, changesColor ? age : 0);
        // Can't divide by 0, since an age below `fadeIn` means that `fadeIn` is positive.
        if (age < look.fadeIn) color.a *= age / look.fadeIn;
        if (!look.fade.keys.empty()) color.a *= look.fade.At(age);
        // With `endSize` 3, a particle is twice its first size at half its life. The curve is a
        // further factor on top.
        size = one.size * (1 + (look.endSize - 1) * age);
        if (!look.grow.keys.empty()) size *= look.grow.At(age);
    }
    Color color;
    float size;
};

std::size_t MostAtOnce(const ParticleSystem::Look& look) {
    // Counts the bursts whose particles can overlap: a lifetime of 3 and a duration of 2 give 3.
    // With a burst of 10 and a rate of 5 that makes 30 + 15 + 2 = 47.
    const float bursts = look.loops && look.duration > 0 ? std::ceil(look.lifetime.most / look.duration) + 1 : 1;
    return static_cast<std::size_t>(static_cast<float>(look.burst) * bursts + look.rate * look.lifetime.most) + 2;
}

Axes AxesOf(ParticlePlane plane, const SceneObject& seen) {
    return plane == ParticlePlane::flat     ? Axes()
           : plane == ParticlePlane::screen ? Axes::OfCamera(seen)
                                            : Axes::OfGround(seen);
}

}  // namespace

void ParticleSystem::SetLook(Look look) {
    look_ = std::move(look);
    // Has to agree with the paint methods: PaintFlat writes points in the object's coordinates,
    // PaintInSpace in the world's.
    SetFacing(look_.pose == ParticlePose::flat ? Facing::Object : Facing::World);
    Repaint();
}

void ParticleSystem::Play() {
    Clear();
    particles_.reserve(MostAtOnce(look_));
    playing_ = true;
    isDelayed_ = look_.delay > 0;
    // Time runs up from below 0 during the delay, and Update calls Begin once it reaches 0.
    time_ = -look_.delay;
    if (!isDelayed_) Begin();
}

void ParticleSystem::Begin() {
    isDelayed_ = false;
    // Also runs at each new loop, where time beyond the duration and the fraction of a particle
    // still due are dropped.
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
    // Each call advances the generator, so adding or reordering picks changes what a given seed
    // produces.
    return range.least + (range.most - range.least) * std::uniform_real_distribution<float>(0, 1)(random_);
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count; i++)
        particles_.push_back(
            Bear(look_.evenly ? (static_cast<float>(i) + 0.5f) / static_cast<float>(count) : Pick({0, 1})));
    if (count > 0) Repaint();
}

// `share`: where in the range of angles it flies off, 0 to 1.
Particle ParticleSystem::Bear(float share) {
    const Axes plane = AxesOf(look_.plane, Object());
    const Vec3 direction = plane.Turned(look_.angle.least + (look_.angle.most - look_.angle.least) * share).x;
    Particle one;
    // The square root spreads births evenly over the disc: a quarter of them fall within half the
    // radius, which is a quarter of the area. Without it they would crowd in the middle.
    one.position = look_.onEdge ? direction * look_.radius
                                : plane.Turned(Pick({0, 360})).x * (look_.radius * std::sqrt(Pick({0, 1})));
    one.velocity = direction * Pick(look_.speed) + Vec3{0, Pick(look_.rise), 0};
    if (look_.inWorld) {
        const Matrix& world = Object().Place().World();
        // Only the flat plane is given in the object's axes. Directions of the others count as the
        // world's already, so just the object's place is added.
        const bool turnsWithObject = look_.plane == ParticlePlane::flat;
        one.position = turnsWithObject ? world.Point(one.position) : world.origin + one.position;
        if (turnsWithObject) one.velocity = world.Direction(one.velocity);
    }
    one.remainingLifetime = one.startLifetime = Pick(look_.lifetime);
    one.size = Pick(look_.size);
    one.rotation = Pick(look_.rotation);
    one.spin = Pick(look_.spin);
    one.color = look_.color;
    return one;
}

void ParticleSystem::Move(float seconds) {
    // Not below 0, or a strong drag in a long frame would reverse the flight: drag 2 over 0.6
    // seconds gives -0.2.
    const float kept = std::max(1 - look_.drag * seconds, 0.0f);
    const float cos = std::cos(look_.orbit * degree * seconds), sin = std::sin(look_.orbit * degree * seconds);
    const Vec3 axis = look_.inWorld ? Object().Place().Position() : Vec3();
    for (Particle& one : particles_) {
        one.remainingLifetime -= seconds;
        one.velocity = (one.velocity + look_.gravity * seconds) * kept;
        one.position = one.position + one.velocity * seconds;
        one.rotation += one.spin * seconds;
        if (look_.orbit == 0) continue;
        const Vec3 out = one.position - axis;
        // Turns the place about a vertical line through the object and leaves height and velocity
        // as they are.
        one.position = axis + Vec3{out.x * cos - out.z * sin, out.y, out.x * sin + out.z * cos};
    }
    std::erase_if(particles_, [](const Particle& one) { return one.remainingLifetime <= 0; });
}

void ParticleSystem::Collide() {
    // Brings the plane into the coordinates in which the particles are stored, so they needn't be
    // converted.
    const Matrix toHere = look_.inWorld ? Matrix() : Object().Place().World().Inverse();
    const Matrix plane = toHere * collisionPlane_->Place().World();
    const Vec3 up = Normalized(plane.y);
    for (Particle& one : particles_) {
        const float height = Dot(one.position - plane.origin, up), rising = Dot(one.velocity, up);
        if (height >= 0) continue;
        one.position = one.position - up * height;
        // One that already moves away is only put back on the plane; mirroring its velocity would
        // send it in again.
        if (rising >= 0) continue;
        // Mirrors the part across the plane, then slows the whole velocity: falling at 4 with a
        // bounce of 0.35 becomes rising at 1.4.
        one.velocity = (one.velocity - up * (2 * rising)) * look_.bounce;
        one.spin *= look_.bounce;
    }
}

void ParticleSystem::Update() {
    if (!IsAlive()) return;
    const float seconds = Clock::DeltaTime();
    Move(seconds);
    if (collisionPlane_) Collide();
    if (playing_) time_ += seconds;
    if (playing_ && isDelayed_) {
        if (time_ >= 0) Begin();
    } else if (playing_) {
        // `time_` already includes this frame, so the last term is what was left before it. With
        // duration 1, a step from 0.98 to 1.03 bears particles for 0.02 seconds only.
        due_ += look_.rate * std::min(seconds, look_.loops ? seconds : look_.duration - time_ + seconds);
        // The fraction is carried over: at 0.48 a frame, the third frame bears one and keeps 0.44.
        // The sum can fall below 0 if the duration is shortened during play.
        const int born = static_cast<int>(std::max(due_, 0.0f));
        due_ -= static_cast<float>(born);
        Emit(born);
        if (time_ >= look_.duration) look_.loops ? Begin() : Stop();
    }
    Repaint();
}

void ParticleSystem::Paint(Painter& painter) {
    // Asks for the capacity rather than the present count, and before the return for no particles,
    // so memory is ready before they appear.
    painter.Reserve(particles_.capacity());
    if (particles_.empty()) return;
    if (!look_.sprite) look_.sprite = SoftDot();
    look_.pose == ParticlePose::flat ? PaintFlat(painter) : PaintInSpace(painter);
}

void ParticleSystem::PaintFlat(Painter& painter) const {
    const Rect& uv = look_.sprite->uv;
    const Matrix toHere = look_.inWorld ? Object().Place().World().Inverse() : Matrix();
    for (const Particle& one : particles_) {
        if (one.remainingLifetime <= 0) continue;
        const auto [color, size] = Aged(one, look_);
        const float turn = one.rotation * degree;
        // Half the sides of the square; y is x turned by 90 degrees. Size 2 without rotation gives
        // (1, 0) and (0, 1).
        const Vec2 x{std::cos(turn) * size / 2, std::sin(turn) * size / 2}, y{-x.y, x.x};
        const Vec3 middle = toHere.Point(one.position);
        const Vec2 at{middle.x, middle.y};
        painter.Quad(look_.sprite->texture, {{{at - x - y, {uv.x, uv.y}, color},
                                              {at - x + y, {uv.x, uv.Top()}, color},
                                              {at + x + y, {uv.Right(), uv.Top()}, color},
                                              {at + x - y, {uv.Right(), uv.y}, color}}});
    }
}

void ParticleSystem::PaintInSpace(Painter& painter) const {
    const Matrix toWorld = look_.inWorld ? Matrix() : Object().Place().World();
    // Measured along the object's x axis alone and applied to both directions of the picture.
    const float scale = look_.keepsSize ? 1 : toWorld.x.Length();
    const Axes axes = look_.pose == ParticlePose::lying ? Axes::OfGround(Object()) : Axes::OfCamera(Object());
    for (const Particle& one : particles_) {
        if (one.remainingLifetime <= 0) continue;
        const auto [color, size] = Aged(one, look_);
        const Axes turned = look_.pose == ParticlePose::ahead ? axes.Towards(toWorld.Direction(one.velocity))
                                                              : axes.Turned(one.rotation);
        PaintSprite(painter, *look_.sprite, toWorld.Point(one.position), turned * (size * scale), color);
    }
}

bool FromText(std::string_view text, ParticleSystem::Range& range) {
    Vec2 both;
    if (FromText(text, both.x))
        both.y = both.x;
    else if (!FromText(text, both))
        return false;
    // Written only on success, so a text that can't be read leaves the range unchanged.
    range = {both.x, both.y};
    return true;
}

namespace {

using Look = ParticleSystem::Look;

template <class Value>
auto LookSetter(Value Look::*member) {
    // Goes through SetLook instead of writing the field, so that facing and painting follow the
    // change.
    return [member](ParticleSystem& system, Value value) {
        Look look = system.GetLook();
        look.*member = std::move(value);
        system.SetLook(std::move(look));
    };
}

}  // namespace

// The field's name is also the name of the value, so renaming a field of Look changes what scene
// files must say.
#define LOOK(member) Value(#member, LookSetter(&Look::member))
ELEMENT(ParticleSystem)
    .Like("Renderer")
    .Value("picture", [](ParticleSystem& system,
                         const std::string& name) { LookSetter (&Look::sprite)(system, Pictures::Find(name)); })
    .Value("color",
           [](ParticleSystem& system, Color color) {
               // Sets both colours, so that a colour alone stays constant over the life. An
               // `endColor` has to be set after it, or it is overwritten.
               LookSetter (&Look::color)(system, color);
               LookSetter (&Look::endColor)(system, color);
           })
    .LOOK(endColor)
    .LOOK(rate)
    .LOOK(burst)
    .LOOK(duration)
    .LOOK(loops)
    .LOOK(inWorld)
    .LOOK(radius)
    .LOOK(angle)
    .LOOK(speed)
    .LOOK(lifetime)
    .LOOK(size)
    .LOOK(rotation)
    .LOOK(spin)
    .LOOK(gravity)
    .LOOK(drag)
    .LOOK(fadeIn)
    .LOOK(endSize)
    .LOOK(plane)
    .LOOK(pose)
    .LOOK(delay)
    .LOOK(onEdge)
    .LOOK(evenly)
    .LOOK(rise)
    .LOOK(orbit)
    .LOOK(grow)
    .LOOK(fade)
    .LOOK(keepsSize)
    .LOOK(bounce);
#undef LOOK

}  // namespace Corvane
