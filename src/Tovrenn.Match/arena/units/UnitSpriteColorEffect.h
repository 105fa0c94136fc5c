#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Curve.h"

namespace Korrund {

class UnitSprite;

enum class EColorOperation { add, multiply };

// One step in the computation of a sprite's colour from its base colour. The caller owns it, may change it while it is
// added, and must remove it before it is destroyed.
struct ColorOperation {
    Color color;
    EColorOperation operation = EColorOperation::multiply;
};

// A colour that changes over time, such as the flash of a hit. All units that play it share one instance.
struct UnitSpriteColorEffect {
    Color startColor, endColor;       // as they appear on the neutral base colour
    Curve interpolation;              // share of endColor over seconds
    bool loop = false;                // repeats by the game's clock, so that all units are in step
    float duration = -1;              // -1: up to the last key of the curve
    ColorOperation colorOperation{};  // set by the last unit that has applied the effect

    float Duration() const;
    void Begin(UnitSprite& sprite);
    void Apply(float time);
    void End(UnitSprite& sprite) const;
};

// In a state of an animator: tints the UnitSprite of the animated object while the state lasts.
class SpriteColorAnimationBehavior : public AnimatorHook {
public:
    Color startColor, endColor;  // factors
    Curve interpolation;
    bool useGameTime = false;  // repeats every `duration` seconds
    float duration = 1;

    void OnStateEnter(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState& state, int layer) override;
    void Destroyed();

private:
    ColorOperation colorOperation_;
    Ref<UnitSprite> unitSprite_;
    float timer_ = 0;
};

}  // namespace Korrund
