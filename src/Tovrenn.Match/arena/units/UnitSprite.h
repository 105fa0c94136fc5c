#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Drawing/Renderer.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/arena/units/FigureShader.h"
#include "Tovrenn.Match/arena/units/UnitSpriteColorEffect.h"
#include "Tovrenn.Match/arena/units/UnitStateMachine.h"
#include "base/Signal.h"

namespace Korrund {

// The animations of a unit's states, by their paths: "Main.Idle", "Shot.PreShot".
using UnitStateConfigurations = std::map<std::string, UnitAnimationStateConfiguration, std::less<>>;

// The picture of a unit: its colours, the start points of effects and shots, and its area for taps. It manages the
// sprite renderers at and below its child "Main", or below itself if there is none.
class UnitSprite : public Corvane::Component, public Corvane::IConfigurationProvider {
public:
    using ColorOperation = Korrund::ColorOperation;
    using Locators = std::vector<Corvane::Ref<Corvane::SceneObject>>;

    static constexpr int OutlineSize = 4;  // width in pixels
    inline static float forcedDPI = 0;     // above 0: replaces the screen's density

    // --- set by the template before it is created
    bool ignoreInteraction = false;
    bool supportTeamColor = false;
    Locators locators;
    Locators projectileLocators, secondaryWeapondLocators;  // start points of shots, which each weapon uses in turn
    std::shared_ptr<UnitSpriteColorEffect> hitEffect, inRangeEffect;
    std::optional<ColorOperation> inRangeOutline;
    Corvane::Color ownOutline = FigureShader::noOutline;  // while nobody asks for another one
    float accent = 0;                                     // of its sprites, within the side's colour (FigureShader)
    std::vector<Corvane::Ref<Corvane::Renderer>>
        additionalTeamColorRdr;  // renderers that always have the side's colour
    std::shared_ptr<const UnitStateConfigurations> stateConfiguration;

    Corvane::Ref<Corvane::SceneObject> HitLocation;  // set by the view
    Corvane::Signal<> onHit;

    const UnitAnimationStateConfiguration* GetStateConfiguration(const std::string& path) override;
    const std::vector<Corvane::Ref<Corvane::SpriteRenderer>>& Renderers() const { return rdr_; }

    // --- colours. An operation that was added twice must be removed twice.
    void AddSpriteColorOperation(const ColorOperation& operation) { Add(sprite_, operation); }
    void RemoveSpriteColorOperation(const ColorOperation& operation) { Remove(sprite_, operation); }
    void AddOutlineColorOperation(const ColorOperation& operation) { Add(outline_, operation); }
    void RemoveOutlineColorOperation(const ColorOperation& operation) { Remove(outline_, operation); }
    // The base colours. They have an effect only while there are operations.
    Corvane::Color GetColor() const { return sprite_.base; }
    void SetColor(Corvane::Color color);
    Corvane::Color OutlineColor() const { return outline_.base; }
    void SetOutlineColor(Corvane::Color color);
    Corvane::Color PlayerColor() const { return playerColor_; }
    void SetPlayerColor(Corvane::Color color);
    void ResetColor();  // resets base colours and operations

    void OnHit();
    void SetInRange(bool inRange);  // marks it as in the range of a card that is being placed
    void ApplyEffect(const std::shared_ptr<UnitSpriteColorEffect>& effect);
    void RemoveEffect(const UnitSpriteColorEffect& effect);

    // --- effects from pools; null without a template. An effect is placed at the locator that its InstanceAtLocator
    // names, else where hits land.
    Corvane::SimplePoolableObject* PlayFX(const Prefab& effect);
    Corvane::SimplePoolableObject* PlayHitFx(const Prefab& effect);
    Corvane::SimplePoolableObject* PlayProjectileFX(const Prefab& effect);

    // --- start points of shots. Slot 0 is the primary weapon, 1 the secondary one; others have none.
    void SetActiveSlot(int slot) { activeSlot_ = slot; }
    void NextProjectileSpawn();
    Corvane::SceneObject& GetCurrentProjectileSpawnTx() const;  // its own object when there is no such point
    const Locators& GetAllProjectilesSpawn(int slot) const;

    // The area for taps, in screen pixels from the upper left corner, y down. Empty without a game camera.
    Corvane::Rect ScreenRect() const;
    // The same around its own position, for a given scale; at least as large as a fingertip.
    Corvane::Rect GetScreenSpaceVisualRect(float screenPixelPerUnit) const;

    void Created();
    void Update();

    // Called by frames of animations, which name a template by its path.
    template <class Self>
    static constexpr auto MessageList() {
        return std::to_array<Corvane::Message>({{"PlayFX", PlayByPath<&UnitSprite::PlayFX>},
                                                {"PlayHitFx", PlayByPath<&UnitSprite::PlayHitFx>},
                                                {"PlayProjectileFX", PlayByPath<&UnitSprite::PlayProjectileFX>},
                                                CORVANE_MESSAGE(SetActiveSlot) CORVANE_MESSAGE(NextProjectileSpawn)});
    }

private:
    struct Composed {
        Corvane::Color base;
        std::vector<const ColorOperation*> operations{};
        Corvane::Color Result() const;
    };
    struct EffectOperation {
        std::shared_ptr<UnitSpriteColorEffect> effect;
        float duration, timer = 0;
    };

    template <auto play>
    static void PlayByPath(Corvane::Component& sprite, const Corvane::Value& path) {
        (static_cast<UnitSprite&>(sprite).*play)(Prefab(Corvane::detail::TextOf(path)));
    }
    void Add(Composed& colour, const ColorOperation& operation);
    void Remove(Composed& colour, const ColorOperation& operation);
    void ShowColors();
    Corvane::SceneObject& HitPlace() const { return HitLocation ? *HitLocation : Object(); }
    Corvane::SceneObject* FindLocator(std::string_view name) const;

    std::vector<EffectOperation> effectsOperations_;
    Composed sprite_{FigureShader::neutral}, outline_{};
    Corvane::Color playerColor_;
    std::vector<Corvane::Ref<Corvane::SpriteRenderer>> rdr_;
    std::array<std::size_t, 2> projectileIndex_{};  // index of the next shot's start point, for each weapon slot
    int activeSlot_ = 0;
    bool inRange_ = false;
};

// On an effect: the locator of a unit at which UnitSprite::PlayFX places it.
class InstanceAtLocator : public Corvane::Component {
public:
    std::string locator;
    bool parent = false;  // becomes a child of the locator, and follows it
};

// Marks the object that a part of a template turns to.
class OrientationTarget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> target;
};

// Copies the sprite of one renderer to another one.
class SyncSpriteRenderer : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SpriteRenderer> source, rdr;

    void Created();
    void LateUpdate();
};

}  // namespace Korrund
