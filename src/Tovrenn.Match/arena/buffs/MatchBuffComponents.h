#pragma once

#include "Engine/Animation/Curve.h"
#include "Tovrenn.Match/arena/buffs/MatchBuffScene.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Corvane {
class SpriteAnimationPlayer;
}

namespace Korrund {

// Tints the figure, and may draw a line round it. A grey of 0.5 leaves it as it is.
class MatchBuffColor : public MatchBuffComponent {
public:
    Corvane::Color color = FigureShader::neutral;
    bool outline = false;
    Corvane::Color outlineColor;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Deactivate() override;
    virtual void Update() { ApplySettings(); }
    void Destroyed() { Deactivate(); }  // the figure must not keep its operations

protected:
    void SetTint(Corvane::Color tint);

private:
    void ApplySettings();

    ColorOperation colorOperation_{{}, EColorOperation::multiply}, outlineOperation_ = colorOperation_;
    Corvane::Ref<UnitSprite> unitSprite_;  // once it is tinted
};

// The tint goes to and fro between two colours.
class MatchBuffAnimatedColor : public MatchBuffColor {
public:
    Corvane::Color secondColor;
    Corvane::Curve anim;  // how much of that, by seconds; it starts over at its last key

    void Update() override;
};

// Sizes its object to the figure, or to its aura.
class MatchBuffDecal : public MatchBuffComponent {
public:
    float scale = 1;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Update();

private:
    bool hasSetVolume_ = false;
};

// Has the InstancePoolableObject of its object show its effect when the buff begins.
class MatchBuffInstanceFX : public MatchBuffComponent {
public:
    void Init(std::shared_ptr<MatchEntity> entity) override;
};

// Feeds the SpriteTrail below it: with a sprite renderer of its own, or with the figure.
class MatchBuffSpriteTrail : public MatchBuffComponent {
public:
    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Update();

private:
    bool ApplySettings();

    bool settingsApplied_ = false;
    Corvane::Ref<Corvane::SpriteAnimationPlayer> spriteAnimationPlayer_;
};

//   body     where the figure is hit
//   head     just above it
//   beside   at its side, below the others that stand there
//   wake     at its body, with z pointing where it goes
ENUM(BuffPlace, body, head, beside, wake)

// Puts its object at a part of the figure, however tall that is and however high it flies.
class MatchBuffAnchor : public MatchBuffComponent {
public:
    BuffPlace place = BuffPlace::body;

    void Init(std::shared_ptr<MatchEntity> entity) override;
    void Deactivate() override;
    void Update();
    void Destroyed() { Deactivate(); }

private:
    int row_ = 0;  // among those beside the same figure
};

}  // namespace Korrund
