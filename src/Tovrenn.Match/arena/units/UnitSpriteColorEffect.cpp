/*
 * Animates a multiplying colour on a UnitSprite, either as an effect that the sprite itself runs
 * through Begin, Apply and End, or as a behaviour of an animator state. Both register their own
 * operation once and then change its colour in place; the sprite's Update shows the change.
 */
#include "Tovrenn.Match/arena/units/UnitSpriteColorEffect.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

namespace {

// Doubles an effect's colours, so that a channel of 0.5 leaves the sprite unchanged and 1 doubles
// it. The animator behaviour below uses its colours undoubled.
constexpr Color twice{2, 2, 2, 2};

Color Blended(Color from, Color to, float share) {
    const float t = std::clamp(share, 0.0f, 1.0f);
    return {std::lerp(from.r, to.r, t), std::lerp(from.g, to.g, t), std::lerp(from.b, to.b, t),
            std::lerp(from.a, to.a, t)};
}

// At time 7.5 a period of 2 gives 1.5, so users of the same period run in step. The check avoids a
// division by 0, which would give NaN.
float GameTimeWithin(float period) {
    return period > 0 ? static_cast<float>(std::fmod(Clock::Time(), period)) : 0;
}

}  // namespace

float UnitSpriteColorEffect::Duration() const {
    // -1 stands for the length of the curve: the time of its last key.
    if (duration != -1) return duration;
    return interpolation.keys.empty() ? 0 : interpolation.keys.back().x;
}

void UnitSpriteColorEffect::Begin(UnitSprite& sprite) {
    colorOperation = {startColor * twice, EColorOperation::multiply};
    sprite.AddSpriteColorOperation(colorOperation);
}

void UnitSpriteColorEffect::Apply(float time) {
    // A looping effect ignores its own timer and follows the game time.
    const float share = interpolation.At(loop ? GameTimeWithin(Duration()) : time);
    colorOperation.color = Blended(startColor, endColor, share) * twice;
}

void UnitSpriteColorEffect::End(UnitSprite& sprite) const {
    sprite.RemoveSpriteColorOperation(colorOperation);
}

void SpriteColorAnimationBehavior::OnStateEnter(Animator& animator, const AnimatorState&, int) {
    if (!unitSprite_) unitSprite_ = animator.Object().Get<UnitSprite>();
    colorOperation_ = {startColor, EColorOperation::multiply};
    if (unitSprite_) unitSprite_->AddSpriteColorOperation(colorOperation_);
    timer_ = 0;
}

void SpriteColorAnimationBehavior::OnStateUpdate(Animator& animator, const AnimatorState& state, int) {
    // A frame of 0.02 at speeds 2 and 1.5 advances the timer by 0.06.
    if (!useGameTime) timer_ += Clock::DeltaTime() * state.speed * animator.speed;
    const float time = useGameTime ? GameTimeWithin(duration) : timer_;
    colorOperation_.color = Blended(startColor, endColor, interpolation.At(time));
}

void SpriteColorAnimationBehavior::OnStateExit(Animator&, const AnimatorState&, int) {
    Destroyed();
}

// Needed even without a state exit, because the sprite holds a pointer to a member of this object.
// A second call finds nothing to remove.
void SpriteColorAnimationBehavior::Destroyed() {
    if (unitSprite_) unitSprite_->RemoveSpriteColorOperation(colorOperation_);
}

ELEMENT(SpriteColorAnimationBehavior)
    .Value("startColor", &SpriteColorAnimationBehavior::startColor)
    .Value("endColor", &SpriteColorAnimationBehavior::endColor)
    .Value("interpolation", &SpriteColorAnimationBehavior::interpolation)
    .Value("useGameTime", &SpriteColorAnimationBehavior::useGameTime)
    .Value("duration", &SpriteColorAnimationBehavior::duration);

}  // namespace Korrund
