#pragma once

#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"
#include "Tovrenn.Match/arena/figures/FigureAnimation.h"
#include "Tovrenn.Match/arena/figures/Pin.h"

namespace Korrund {

class MatchEntityScene;

constexpr float waveRadius = 60;  // radius of the ring in its picture

// Paints a whole figure in one call: its stand, its picture in the current pose, and the extras of a movement (the ring
// of a spawn, the crescent of a blow, the firefly of a death). The sprite player of its object provides the animation,
// the direction and the time.
class FigureRenderer : public SpriteRenderer {
public:
    // For a gun, `carrier` is the renderer of the figure that carries it.
    FigureRenderer(std::shared_ptr<const FigureLook> look, MatchEntityScene& view, FigureRenderer* carrier = nullptr);

    const FigureLook& Look() const { return *look_; }
    MatchEntityScene& View() const { return view_; }
    void CastShadow();  // call it once, before the component is created
    void Flinch() { sinceHit_ = 0; }
    void ShowStun(bool stunned);  // without effect on a view with an entity, whose own state is shown
    float Presence() const;       // 0 to 1: rises during the spawn, falls during the death

    void Created();
    void Enabled();
    void LateUpdate();
    void Paint(Painter& painter) override;

protected:
    EUnitState State() const { return animation_ ? animation_->state : EUnitState::Default; }
    float Time() const { return time_; }  // time within the movement
    FigureShader::Look::Kind Solidity() const;
    float Veil() const { return veil_; }  // opacity; a building that hides a fighter becomes translucent

private:
    void StartBlend();
    void SizeShadow();
    Pose PoseNow() const;
    float Ahead() const { return FlipX() ? -1.0f : 1.0f; }
    Pin Ground() const;
    Pin Foot() const;
    float SinceStep() const;

    void PaintStand(Painter& painter) const;
    void PaintBody(Painter& painter) const;
    void PaintAttack(Painter& painter) const;
    void PaintLights(Painter& painter) const;

    const std::shared_ptr<const FigureLook> look_;
    // These belong to the same template, and live as long as this object.
    MatchEntityScene& view_;
    FigureRenderer* const carrier_;
    SpriteAnimationPlayer* player_ = nullptr;
    SceneObject* shadow_ = nullptr;

    const SpriteAnimation* played_ = nullptr;
    const FigureAnimation* animation_ = nullptr;  // the same
    float time_ = 0, sinceChange_ = 0, sinceHit_ = 0;
    Pose pose_, poseBefore_;  // current pose, and the one at the last change of movement
    float veil_ = 1;
    bool isStunned_ = false;
};

}  // namespace Korrund
