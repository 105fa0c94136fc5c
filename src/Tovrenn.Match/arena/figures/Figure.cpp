/*
 * Assembles the whole object of a unit from the look that its scene element names: sprite, sound,
 * view, and children with renderers and animation players. Build stores the look and the sprite
 * before it calls the helpers, since AddView reads the one and AddPlayer writes to the other.
 * Sizes in a look are pixels and are turned into cells here. The play methods later use what Build
 * has stored.
 */
#include "Tovrenn.Match/arena/figures/Figure.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/arena/figures/AuraRenderer.h"
#include "Tovrenn.Match/arena/figures/EnergySign.h"
#include "Tovrenn.Match/arena/figures/TowerRenderer.h"
#include "Tovrenn.Match/arena/shots/MatchEntityShot.h"
#include "Tovrenn.Match/arena/units/HeroMasteryVisualization.h"
#include "Tovrenn.Match/arena/units/MatchEntityFactory.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {

namespace {

constexpr float seenOfHeight = 0.688f;  // factor by which the camera's angle shortens upright lengths

}  // namespace

void Figure::Build(std::string_view name) {
    using Kind = FigureLook::Kind;
    look_ = FigureLook::Find(name);
    const FigureLook& look = *look_;
    const bool isSolid = look.kind == Kind::Figure || look.kind == Kind::Tower;

    UnitSprite& sprite = Object().Add<UnitSprite>();
    sprite_ = &sprite;
    sprite.supportTeamColor = true;
    sprite.ignoreInteraction = look.kind == Kind::Spell;
    sprite.hitEffect = look.kit->hitEffect;
    sprite.inRangeEffect = look.kit->inRangeEffect;
    sprite.inRangeOutline = {Color::FromHex(0xfffbe0ff)};
    sprite.accent = look.accent;
    if (look.isHero) sprite.ownOutline = Color::FromHex(0xffd25eff);
    sprite.stateConfiguration = {look_, &look.states};
    Object().Add<AudioController>().useLocalSource = false;

    MatchEntityScene& view = AddView();
    view_ = &view;
    const float barGap = look.kind == Kind::Tower ? 52 : look.isHero ? 32 : 24;
    // Dividing by the factor makes up for the camera's angle. A height of 62 without lift and a
    // gap of 24 should look 86 pixels high, which takes an upright length of 125. A negative lift
    // counts as 0, so it doesn't lower the bar.
    view.statusBarOffset = (look.height + std::max(look.lift, 0.0f) + barGap) / pixelsPerCell / seenOfHeight;
    view.displayStatusBar = isSolid;
    if (isSolid) {
        // The body includes the stand. The picture has a margin, so its width counts less.
        const float foot = look.stand == FigureLook::Stand::Ring ? look.lift : -groundSquash * look.radius;
        const float width =
            std::max(0.9f * look.front->size.x / look.front->pixelsPerUnit * pixelsPerCell, 2 * look.radius);
        // Half of the full extent, hence the factor 2. The height runs from the foot to the top of
        // the figure: with a ring, a lift of 10 and a height of 60, the foot is at 10 and the full
        // height is 60.
        view.bodyHalf = Vec2{width, look.lift + look.height - foot} / (2 * pixelsPerCell);
        view.bodyLift = foot / pixelsPerCell;
    }
    view.auraVolume = look.radius / pixelsPerCell;

    SceneObject& main = Object().AddChild("Main");
    FigureRenderer& body =
        look.kind == Kind::Tower ? main.Add<TowerRenderer>(look_, view) : main.Add<FigureRenderer>(look_, view);
    body.CastShadow();
    // With a separate gun, the muzzle belongs to the gun's player below, so the body's player gets
    // none.
    view.mainSpritePlayer = &AddPlayer(main, look.weapon != FigureLook::Weapon::None && !look.gun);
    view.hitLocation = &main.AddChild("Hit");
    view.hitLocation->Place().SetLocalPosition({0, (look.lift + look.height / 2) / pixelsPerCell, 0});
    sprite.locators.push_back(view.hitLocation);
    // The handler holds a reference to the body, so the connection kept in flinching_ must not
    // outlast that renderer.
    flinching_ = sprite.onHit.Connect([&body] { body.Flinch(); });
    if (look.gun) {
        SceneObject& gun = main.AddChild("Shot");
        gun.Add<FigureRenderer>(look.gun, view, &body).SortBy(&main, 1);
        // Relies on AddView having added a MatchEntityShot, so a look with a gun must have a
        // weapon and must not produce units.
        Object().Get<MatchEntityShot>()->shotPlayer = &AddPlayer(gun, true);
    }
    if (look.hasAura) sprite.additionalTeamColorRdr.emplace_back(&main.AddChild("Aura").Add<AuraRenderer>(body));

    if (look.isHero) {
        sprite.locators.emplace_back(&Object().AddChild("Ground"));
        Object().Add<HeroMasteryVisualization>().Load("visual_rewards");
    }
    if (look.stand == FigureLook::Stand::Raft) Object().Add<SetMainSpeedBasedOnEnergyCostTick>();
    if (!look.yields.empty()) Object().Add<EnergySign>(Prefab(look.yields));
    if (look.isGiant) step_ = SoundEvent::Find("step-giant");
    remains_ = Prefab(look.remains);
}

// Adds exactly one view. Production is tested first, so a look that produces gets a factory even
// if it also has a weapon.
MatchEntityScene& Figure::AddView() {
    if (look_->produces) return Object().Add<MatchEntityFactory>();
    if (look_->weapon == FigureLook::Weapon::None) return Object().Add<MatchEntityScene>();
    auto& view = Object().Add<MatchEntityShot>();
    view.targetEffectPrefab = Prefab(look_->aims);
    return view;
}

SpriteAnimationPlayer& Figure::AddPlayer(SceneObject& object, bool hasMuzzle) {
    auto& player = object.Add<SpriteAnimationPlayer>();
    player.playOnStart = false;  // the state machine starts animations
    if (hasMuzzle) {
        player.locators.emplace_back(&object.AddChild("Muzzle"));
        // Replaces the sprite's list, so projectiles start at the muzzle that was added last.
        sprite_->projectileLocators = player.locators;
    }
    return player;
}

// Build looks up the step sound for giants only.
void Figure::PlayStep() {
    Object().Get<AudioController>()->PlaySound(step_).LetPlayOut();
}

void Figure::PlayRemains() {
    SimplePoolableObject* remains = remains_.TakeAt(Object().Place().Position());
    // A cast of null gives null, so a look that leaves nothing behind passes both branches. The
    // stump gets a null match when the view no longer has an entity.
    if (auto* stump = dynamic_cast<TowerStump*>(remains))
        stump->Show(sprite_->PlayerColor(), view_->GetEntity() ? view_->GetEntity()->Match() : nullptr);
    else if (remains)
        ShowSide(remains->Object(), sprite_->PlayerColor());
}

// Build is bound as the setter of "figure", so reading that value is what assembles the object.
ELEMENT(Figure).Value("figure", &Figure::Build);

}  // namespace Korrund
