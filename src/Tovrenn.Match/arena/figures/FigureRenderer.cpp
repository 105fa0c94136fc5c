/*
 * Paints a figure or its gun from a pose that follows the time of the sprite player. LateUpdate
 * notices a change of animation, starts a blend, and stores the time and the pose; Paint then
 * draws from them, from the stand up to the lights, and draws nothing without a FigureAnimation. A
 * gun has a renderer of its own that borrows its carrier's foot, light and solidity, and so moves
 * and fades with it.
 */
#include "Tovrenn.Match/arena/figures/FigureRenderer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Tovrenn.Match/arena/figures/GroundShadow.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

namespace {

// Stands for "not yet" in the times since a hit or a step, so it must exceed the length of the hit
// and of the waves.
constexpr float longAgo = 100;
constexpr std::size_t mostQuads = 20;               // limit, reached by an outlined figure during a special attack
constexpr float blendTime = 0.08f;                  // seconds of the transition between two movements
constexpr float glowRadius = 40, burstRadius = 20;  // radii in the drawn pictures

float Share(float time, float from, float to) {
    return std::clamp((time - from) / (to - from), 0.0f, 1.0f);
}

}  // namespace

FigureRenderer::FigureRenderer(std::shared_ptr<const FigureLook> look, MatchEntityScene& view, FigureRenderer* carrier)
    : look_(std::move(look)), view_(view), carrier_(carrier) {}

void FigureRenderer::CastShadow() {
    const bool stands = look_->stand == FigureLook::Stand::Leaf || look_->stand == FigureLook::Stand::Raft;
    const float radius = look_->kind == FigureLook::Kind::Tower    ? towerShadowRadius
                         : look_->kind == FigureLook::Kind::Pickup ? 26
                         : stands                                  ? 1.25f * look_->radius
                                                                   : 0;
    if (radius > 0) shadow_ = &AddGroundShadow(view_.Object(), *look_->kit, radius);
}

void FigureRenderer::SizeShadow() {
    const Vec3 size = Vec3{1, 1, 1} * Presence();
    if (shadow_ && shadow_->Place().LocalScale() != size) shadow_->Place().SetLocalScale(size);
}

void FigureRenderer::Created() {
    player_ = Object().Get<SpriteAnimationPlayer>();
}

// Prepares the object for another use. With no animation left, the next change skips the blend, so
// the old pose does not show through.
void FigureRenderer::Enabled() {
    played_ = animation_ = nullptr;
    sinceHit_ = longAgo;
    isStunned_ = false;
    veil_ = 1;
}

// --- its pose

void FigureRenderer::LateUpdate() {
    sinceChange_ += Clock::DeltaTime();
    sinceHit_ += Clock::DeltaTime();
    constexpr float seenThrough = 0.5f, fadingSeconds = 0.3f;
    const float fading = Clock::DeltaTime() / fadingSeconds;
    veil_ = std::clamp(veil_ + (view_.HidesSomeone() ? -fading : fading), seenThrough, 1.0f);
    // StartBlend must come before the new animation is stored: it asks whether there was an old
    // one, and saves the last pose before PoseNow replaces it.
    if (const SpriteAnimation* played = player_->CurrentAnimation().get(); played != played_) {
        StartBlend();
        played_ = played;
        animation_ = dynamic_cast<const FigureAnimation*>(played);
    }
    if (const MatchEntity* entity = view_.GetEntity(); entity && !carrier_)
        ShowStun(!entity->IsDead() && entity->IsSilent());
    Repaint();
    if (animation_) {
        time_ = animation_->MovementTime(player_->NormalizedTime());
        pose_ = PoseNow();
    }
    SizeShadow();
}

void FigureRenderer::ShowStun(bool stunned) {
    if (std::exchange(isStunned_, stunned) != stunned) StartBlend();
}

// Also restarts the clock of the stun, which PoseNow reads from sinceChange_. Without an animation
// before, the blend counts as finished. A turn of 350 degrees is saved as -10.
void FigureRenderer::StartBlend() {
    sinceChange_ = animation_ ? 0 : blendTime;
    poseBefore_ = pose_;
    poseBefore_.turn = std::remainder(pose_.turn, 360.0f);  // a rolling figure turns back the shorter way
}

// Works in layers: the stun or the movement, then the hit, then the damping by a raft, and last
// the blend from the pose before, which is halfway at 0.04 s. The light takes its new value at
// once, as its sign decides whether PaintBody shows the lamp.
Pose FigureRenderer::PoseNow() const {
    const FigureKit& kit = *look_->kit;
    Pose pose = isStunned_ ? kit.stun.At(std::fmod(sinceChange_, kit.stun.Length())) : animation_->movement->At(time_);
    if (sinceHit_ < kit.hit.Length() && State() != EUnitState::Dead) pose = pose.With(kit.hit.At(sinceHit_));
    if (look_->stand == FigureLook::Stand::Raft && State() != EUnitState::Dead) pose.x *= 0.3f, pose.turn *= 0.3f;
    if (sinceChange_ >= blendTime) return pose;
    Pose blended = poseBefore_.Towards(pose, sinceChange_ / blendTime);
    blended.light = pose.light;
    return blended;
}

// A death of 2 s stays whole for 1.1 s and then shrinks to nothing by its end; at 1.55 s half is
// left. Deaths start at 0, so "to" is their length.
float FigureRenderer::Presence() const {
    if (State() == EUnitState::Spawn) return Share(time_, 0, 0.16f);
    if (State() == EUnitState::Dead) return 1 - Share(time_ / animation_->to, 0.55f, 1);
    return animation_ ? 1 : 0;
}

// Steps still ahead in this round count from the round before, once a whole round has passed since
// the change. In a gait of 1 s with steps at 0.25 and 0.75, the time 0.1 gives 0.1 - 0.75 + 1 =
// 0.35 s.
float FigureRenderer::SinceStep() const {
    float since = longAgo;
    if (look_->isGiant && !isStunned_)
        for (const float step : animation_->movement->steps)
            if (time_ >= step || sinceChange_ > animation_->to)
                since = std::min(since, time_ - step + (time_ < step ? animation_->to : 0));
    return since;
}

// Where the figure stands; the steps of a giant shake it.
Pin FigureRenderer::Ground() const {
    const float since = SinceStep();
    return {{0, since < 0.15f ? -3 * std::cos(since * 60) * (1 - since / 0.15f) : 0}};
}

// Poses give offsets in hundredths of the height, so 10 means 8 pixels at height 80. A figure that
// turns about its middle is raised by half its height, turned, and lowered again, which leaves the
// pin at the foot. A gun starts from its carrier's finished foot, turn and squash included, so the
// carrier needs an animation too; Paint checks this.
Pin FigureRenderer::Foot() const {
    Pin stood = Ground().Moved({0, look_->lift});
    if (carrier_) stood = carrier_->Foot().Moved({look_->mount.x * carrier_->Ahead(), look_->mount.y});
    const float height = look_->height, axle = animation_->movement->turnsAboutMiddle ? height / 2 : 0;
    return stood.Moved({pose_.x * Ahead() * height / 100, pose_.up * height / 100 + axle})
        .Turned(pose_.turn * Ahead())
        .Moved({0, -axle})
        .Scaled(pose_.w, pose_.h);
}

// A gun has no Placement state, so its carrier's state decides.
FigureShader::Look::Kind FigureRenderer::Solidity() const {
    const EUnitState state = carrier_ ? carrier_->State() : State();
    return state == EUnitState::Placement ? FigureShader::Look::Kind::Ghost : FigureShader::Look::Kind::Solid;
}

// --- painting

void FigureRenderer::Paint(Painter& painter) {
    painter.Reserve(mostQuads);
    if (!animation_ || !GetSprite() || (carrier_ && !carrier_->animation_)) return;
    PaintStand(painter);
    PaintBody(painter);
    if (State() == EUnitState::Shot || State() == EUnitState::SpecialShot) PaintAttack(painter);
    PaintLights(painter);
}

void FigureRenderer::PaintStand(Painter& painter) const {
    const FigureKit& kit = *look_->kit;
    const float presence = Presence(), radius = std::max(look_->radius, 26.0f);
    const Pin ground = Ground().Scaled(presence);
    if (look_->isHero || look_->kind == FigureLook::Kind::Pickup)
        PaintPinned(painter, *kit.glow, ground.Scaled(1, groundSquash).Scaled(2.1f * radius / glowRadius),
                    Untinted(0.8f));

    // Halfway, a wave from 1 to 1.5 around a radius of 40 has a radius of 50, and an alpha of 0.55
    // has dropped to 0.275. At 0 and 1 nothing is drawn, which drops waves that have not begun or
    // are over.
    const auto wave = [&](float share, float from, float to, float alpha) {
        if (share <= 0 || share >= 1) return;
        const Pin pin = Pin().Scaled(radius * std::lerp(from, to, share) / waveRadius);
        PaintPinned(painter, *kit.wave, pin, Untinted(alpha * (1 - share)));
    };
    if (const float since = SinceStep(); since < longAgo)
        for (const float delay : {0.0f, 0.1f}) wave(Share(since, delay, delay + 0.4f), 1, 1.5f, 0.55f);

    if (look_->stand != FigureLook::Stand::None) {
        bool isMirrored = false;
        const auto direction =
            static_cast<std::size_t>(animation_->GetDirectionIndex(player_->Direction(), isMirrored));
        FigureShader::Look look = Untinted(presence);
        look.kind = Solidity();
        PaintPinned(painter, *look_->stands[direction], ground.Scaled(Ahead(), 1).Scaled(look_->standScale), look);
    }
    if (State() == EUnitState::Spawn) wave(Share(time_, 0, 0.4f), 0.6f, 1.8f, 1);
}

void FigureRenderer::PaintBody(Painter& painter) const {
    const Pose& lit = carrier_ ? carrier_->pose_ : pose_;
    const Pin foot = Foot();
    // The pictures have their pivot on the ground (onGround in FigureLook.cpp), while Foot already
    // includes the lift, so it is taken off here.
    const Pin drawing = foot.Scaled(look_->looksAtUs ? 1 : Ahead(), 1).Moved({0, -look_->lift});
    PaintOutline(painter, *this, *GetSprite(), drawing, lit.alpha * veil_);
    PaintPinned(painter, *GetSprite(), drawing, {lit.light, lit.alpha * veil_, true, Solidity()});
    if (GetSprite() != look_->back || lit.light < 0) return;
    const float lampRadius = std::max(4.6f, 0.062f * look_->height);
    PaintPinned(painter, *look_->kit->lamp, foot.Moved({0, 0.46f * look_->height}).Scaled(lampRadius / 6),
                Untinted(lit.alpha));
}

void FigureRenderer::PaintAttack(Painter& painter) const {
    const FigureKit& kit = *look_->kit;
    const bool isMelee = look_->weapon == FigureLook::Weapon::Melee, isSpecial = State() == EUnitState::SpecialShot;
    const Pin ahead = Pin().Scaled(Ahead(), 1);
    const float height = look_->height;
    // The crescent turns from -15 to 30 degrees and passes 0 at 0.24 s, when the blow calls
    // PlayBullet.
    if (isMelee && time_ > 0.19f && time_ < 0.34f) {
        const Pin swing = ahead.Moved({0.34f * height, 0.46f * height + std::max(look_->lift, 0.0f)});
        PaintPinned(painter, *kit.crescent, swing.Turned((time_ - 0.24f) * 300).Scaled(height / 100), Untinted());
    }
    // A special melee attack flashes from 0.22 to 0.32 s, a ranged one from 0.02 to 0.12 s; a
    // plain melee attack has no flash.
    const float flash = time_ - (isMelee ? 0.2f : 0);
    if ((isMelee && !isSpecial) || flash <= 0.02f || flash >= 0.12f) return;
    const float radius = 0.17f * std::max(height, 60.0f) * (isSpecial ? 2 : 1);
    const Pin muzzle = ahead.Moved(look_->muzzle);
    PaintPinned(painter, *kit.glow, muzzle.Scaled(1.7f * radius / glowRadius), Untinted());
    PaintPinned(painter, *(isSpecial ? kit.amberBurst : kit.burst), muzzle.Scaled(radius / burstRadius), Untinted());
}

void FigureRenderer::PaintLights(Painter& painter) const {
    const float height = look_->height;
    if (State() == EUnitState::Dead && look_->kind == FigureLook::Kind::Figure && time_ > 0.25f) {
        // Climbs 1.9 heights a second from 0.3 of the height, and so is at 1.25 heights at 0.75 s,
        // where it begins to fade.
        const Vec2 at{std::sin(time_ * 7) * 10, std::max(look_->lift, 0.0f) + height * (0.3f + (time_ - 0.25f) * 1.9f)};
        PaintPinned(painter, *look_->kit->firefly, {at}, Untinted(1 - Share(time_, 0.75f, 0.9f)));
    }
    if (!look_->spark) return;
    const bool isPickup = look_->kind == FigureLook::Kind::Pickup;
    const int count = isPickup ? 1 : 3;
    for (int i = 0; i < count; i++) {
        // The whole part counts the rounds and shifts the side from one to the next; the fraction
        // is the way up. Three sparks start a third of a round apart, which is 0.8 s.
        const double rises = Clock::Time() / (isPickup ? 1 : 2.4) + static_cast<double>(i) / count;
        const auto share = static_cast<float>(rises - std::floor(rises));
        const auto side = static_cast<float>(std::sin(std::floor(rises) * 2.4 + i * 2.1 + share));
        const Pin pin{{side * 0.45f * height, look_->lift + 0.7f * height + 70 * share}};
        const float size = std::min(share * 6, 1.0f) * (1 - 0.6f * share);
        PaintPinned(painter, *look_->spark, pin.Scaled(size), Untinted(Presence() * (1 - Share(share, 0.7f, 1))));
    }
}

}  // namespace Korrund
