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

// The picture of a unit: its colours, the start points of effects and shots, and where it can be tapped. It manages the
// sprite renderers at and below its child "Main", or below itself if there is none.
class UnitSprite : public Component, public IConfigurationProvider {
public:
    using ColorOperation = Korrund::ColorOperation;
    using Locators = std::vector<Ref<SceneObject>>;

    static constexpr int OutlineSize = 4;  // width in pixels
    inline static float forcedDPI = 0;     // above 0: replaces the screen's density

    // --- set by the template before it is created
    bool ignoreInteraction = false;
    bool supportTeamColor = false;
    Locators locators;
    Locators projectileLocators, secondaryWeapondLocators;  // start points of shots, which each weapon uses in turn
    std::shared_ptr<UnitSpriteColorEffect> hitEffect, inRangeEffect;
    std::optional<ColorOperation> inRangeOutline;
    Color ownOutline = FigureShader::noOutline;         // the outline while no effect sets another one
    float accent = 0;                                   // see FigureShader::SetTeamColor
    std::vector<Ref<Renderer>> additionalTeamColorRdr;  // renderers that always have the side's colour
    std::shared_ptr<const UnitStateConfigurations> stateConfiguration;

    Ref<SceneObject> HitLocation;  // set by the view
    Signal<> onHit;

    const UnitAnimationStateConfiguration* GetStateConfiguration(const std::string& path) override;
    const std::vector<Ref<SpriteRenderer>>& Renderers() const { return rdr_; }

    // --- colours. An operation that was added twice must be removed twice.
    void AddSpriteColorOperation(const ColorOperation& operation) { Add(sprite_, operation); }
    void RemoveSpriteColorOperation(const ColorOperation& operation) { Remove(sprite_, operation); }
    void AddOutlineColorOperation(const ColorOperation& operation) { Add(outline_, operation); }
    void RemoveOutlineColorOperation(const ColorOperation& operation) { Remove(outline_, operation); }
    // The base colours. They have an effect only while there are operations.
    Color GetColor() const { return sprite_.base; }
    void SetColor(Color color);
    Color OutlineColor() const { return outline_.base; }
    void SetOutlineColor(Color color);
    Color PlayerColor() const { return playerColor_; }
    void SetPlayerColor(Color color);
    void ResetColor();  // resets base colours and operations

    void OnHit();
    void SetInRange(bool inRange);  // marks it as in the range of a card that is being placed
    void ApplyEffect(const std::shared_ptr<UnitSpriteColorEffect>& effect);
    void RemoveEffect(const UnitSpriteColorEffect& effect);

    // --- effects from pools; null without a template. An effect is placed at the locator that its InstanceAtLocator
    // names, else where hits land.
    SimplePoolableObject* PlayFX(const Prefab& effect);
    SimplePoolableObject* PlayHitFx(const Prefab& effect);
    SimplePoolableObject* PlayProjectileFX(const Prefab& effect);

    // --- start points of shots. Slot 0 is the primary weapon, 1 the secondary one; others have none.
    void SetActiveSlot(int slot) { activeSlot_ = slot; }
    void NextProjectileSpawn();
    SceneObject& GetCurrentProjectileSpawnTx() const;  // its own object when there is no such point
    const Locators& GetAllProjectilesSpawn(int slot) const;

    // The area of the picture, in screen pixels from the upper left corner, y down. Empty without a game camera, and
    // when it can't be tapped.
    Rect ScreenRect() const;
    // The same around its own position, for a given scale.
    Rect GetScreenSpaceVisualRect(float screenPixelPerUnit) const;
    // A finger may miss the picture slightly. Farther away, the tap is for the ground.
    bool IsTappedAt(Vec2 point) const;

    void Created();
    void Update();

    // Called by frames of animations, which name a template by its path.
    template <class Self>
    static constexpr auto MessageList() {
        return std::to_array<Message>({{"PlayFX", PlayByPath<&UnitSprite::PlayFX>},
                                       {"PlayHitFx", PlayByPath<&UnitSprite::PlayHitFx>},
                                       {"PlayProjectileFX", PlayByPath<&UnitSprite::PlayProjectileFX>},
                                       CORVANE_MESSAGE(SetActiveSlot) CORVANE_MESSAGE(NextProjectileSpawn)});
    }

private:
    struct Composed {
        Color base;
        std::vector<const ColorOperation*> operations{};
        Color Result() const;
    };
    struct EffectOperation {
        std::shared_ptr<UnitSpriteColorEffect> effect;
        float duration, timer = 0;
    };

    template <auto play>
    static void PlayByPath(Component& sprite, const Value& path) {
        (static_cast<UnitSprite&>(sprite).*play)(Prefab(Corvane::detail::TextOf(path)));
    }
    void Add(Composed& colour, const ColorOperation& operation);
    void Remove(Composed& colour, const ColorOperation& operation);
    void ShowColors();
    SceneObject& HitPlace() const { return HitLocation ? *HitLocation : Object(); }
    SceneObject* FindLocator(std::string_view name) const;

    std::vector<EffectOperation> effectsOperations_;
    Composed sprite_{FigureShader::neutral}, outline_{};
    Color playerColor_;
    std::vector<Ref<SpriteRenderer>> rdr_;
    std::array<std::size_t, 2> projectileIndex_{};  // index of the next shot's start point, for each weapon slot
    int activeSlot_ = 0;
    bool inRange_ = false;
};

// On an effect: the locator of a unit at which UnitSprite::PlayFX places it.
class InstanceAtLocator : public Component {
public:
    std::string locator;
    bool parent = false;  // becomes a child of the locator, and follows it
};

// Marks the object that a part of a template turns to.
class OrientationTarget : public Component {
public:
    Ref<SceneObject> target;
};

// Copies the sprite of one renderer to another one.
class SyncSpriteRenderer : public Component {
public:
    Ref<SpriteRenderer> source, rdr;

    void Created();
    void LateUpdate();
};

}  // namespace Korrund
