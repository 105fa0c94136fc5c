#pragma once

#include "Engine/Animation/Curve.h"
#include "Tovrenn.Match/arena/buffs/MatchBuffScene.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Corvane {
class SpriteAnimationPlayer;
}

namespace Korrund {

// Tints the figure, and may outline it. A grey of 0.5 changes nothing.
class MatchBuffColor : public MatchBuffComponent {
public:
    Color color = FigureShader::neutral;
    bool outline = false;
    Color outlineColor;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Deactivate() override;
    virtual void Update() { ApplySettings(); }
    void Destroyed() { Deactivate(); }  // removes its colour operations from the figure

protected:
    void SetTint(Color tint);

private:
    void ApplySettings();

    ColorOperation colorOperation_{{}, EColorOperation::multiply}, outlineOperation_ = colorOperation_;
    Ref<UnitSprite> unitSprite_;  // set while the figure is tinted
};

// Alternates the tint between two colours.
class MatchBuffAnimatedColor : public MatchBuffColor {
public:
    Color secondColor;
    Curve anim;  // share of the second colour over seconds; repeats after its last key

    void Update() override;
};

// Scales its object to the size of the figure, or of its aura.
class MatchBuffDecal : public MatchBuffComponent {
public:
    float scale = 1;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Update();

private:
    bool hasSetVolume_ = false;
};

// Shows the effect of the InstancePoolableObject on its object when the buff begins.
class MatchBuffInstanceFX : public MatchBuffComponent {
public:
    void Init(std::shared_ptr<MatchEntity> entity) override;
};

// Connects the SpriteTrail below it with a sprite renderer of its own, or with the figure's.
class MatchBuffSpriteTrail : public MatchBuffComponent {
public:
    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Update();

private:
    bool ApplySettings();

    bool settingsApplied_ = false;
    Ref<SpriteAnimationPlayer> spriteAnimationPlayer_;
};

// Places on a figure.
// body     where hits land
// head     just above it
// beside   at its side, below other objects there
// wake     at its body, with z pointing in the direction of movement
ENUM(BuffPlace, body, head, beside, wake)

// Puts its object at a place of the figure, whatever its height.
class MatchBuffAnchor : public MatchBuffComponent {
public:
    BuffPlace place = BuffPlace::body;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Deactivate() override;
    void Update();
    void Destroyed() { Deactivate(); }

private:
    int row_ = 0;  // row among the objects beside the same figure
};

}  // namespace Korrund
