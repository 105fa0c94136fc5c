#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Curve.h"

namespace Korrund {

class UnitSprite;

enum class EColorOperation { add, multiply };

// One step on the way from a sprite's base colour to the one that is shown. Who adds it to a sprite keeps it, may
// change it meanwhile, and removes it before it goes.
struct ColorOperation {
    Corvane::Color color;
    EColorOperation operation = EColorOperation::multiply;
};

// A colour that changes over time: the flash of a hit. One is shared by all units that play it.
struct UnitSpriteColorEffect {
    Corvane::Color startColor, endColor;  // as they are shown on the neutral base colour
    Corvane::Curve interpolation;         // from seconds to the share of endColor
    bool loop = false;                    // by the game's clock, so that all who play it keep time
    float duration = -1;                  // -1: up to the last key of the curve
    ColorOperation colorOperation{};      // the last one who applied the effect has set it

    float Duration() const;
    void Begin(UnitSprite& sprite);
    void Apply(float time);
    void End(UnitSprite& sprite) const;
};

// In a state of an animator: tints the UnitSprite of the animated object while the state lasts.
class SpriteColorAnimationBehavior : public Corvane::AnimatorHook {
public:
    Corvane::Color startColor, endColor;  // factors
    Corvane::Curve interpolation;
    bool useGameTime = false;  // over and over, every `duration` seconds
    float duration = 1;

    void OnStateEnter(Corvane::Animator& animator, const Corvane::AnimatorState& state, int layer) override;
    void OnStateUpdate(Corvane::Animator& animator, const Corvane::AnimatorState& state, int layer) override;
    void OnStateExit(Corvane::Animator& animator, const Corvane::AnimatorState& state, int layer) override;
    void Destroyed();

private:
    ColorOperation colorOperation_;
    Corvane::Ref<UnitSprite> unitSprite_;
    float timer_ = 0;
};

}  // namespace Korrund
