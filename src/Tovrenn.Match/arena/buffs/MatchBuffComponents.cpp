/*
 * Implements what a buff shows on an entity: tint and outline, scaling, a pooled effect, a sprite
 * trail and objects anchored to the figure. Init stores the entity through the base class first,
 * because looking up the view depends on it. Tint, size, trail and anchor try again in Update
 * while the view is absent. Deactivate takes back what was registered with the figure or in the
 * shared anchor list before the base class drops the entity.
 */
#include "Tovrenn.Match/arena/buffs/MatchBuffComponents.h"

#include "Corvane.Runtime/ui/pools/Instances.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/effects/SpriteTrail.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "base/Blend.h"

namespace Korrund {

// --- colours

void MatchBuffColor::Init(std::shared_ptr<MatchEntity> entity) {
    MatchBuffComponent::Init(std::move(entity));
    outlineOperation_.color = outlineColor;
    SetTint(color);
    ApplySettings();
}

void MatchBuffColor::SetTint(Color tint) {
    // The operation multiplies, so doubling makes 0.5 the neutral value: 0.5 becomes a factor of
    // 1, 0.25 halves a channel and 1 doubles it.
    colorOperation_.color = tint * Color{2, 2, 2, 2};
}

void MatchBuffColor::ApplySettings() {
    // A set unitSprite_ means that the operations are already on the figure; adding them in each
    // Update would stack them. A null sprite leaves the work to the next Update.
    if (unitSprite_ || !(unitSprite_ = EntitySprite())) return;
    unitSprite_->AddSpriteColorOperation(colorOperation_);
    if (outline) unitSprite_->AddOutlineColorOperation(outlineOperation_);
}

void MatchBuffColor::Deactivate() {
    // Uses the remembered sprite, because EntitySprite returns null for an inactive view. Clearing
    // it afterwards makes a second call, as from Destroyed, harmless.
    if (unitSprite_) unitSprite_->RemoveSpriteColorOperation(colorOperation_);
    if (unitSprite_ && outline) unitSprite_->RemoveOutlineColorOperation(outlineOperation_);
    unitSprite_ = nullptr;
    MatchBuffComponent::Deactivate();
}

void MatchBuffAnimatedColor::Update() {
    MatchBuffColor::Update();
    const float length = anim.keys.empty() ? 0 : anim.keys.back().x;
    // The time wraps at the last key: with a length of 2, clock time 5.5 gives 1.5. A curve
    // without a positive length stays at 0, as fmod by zero would give NaN.
    const float time = length > 0 ? static_cast<float>(std::fmod(Clock::Time(), length)) : 0;
    SetTint(Blend(color, secondColor, std::clamp(anim.At(time), 0.0f, 1.0f)));
}

// --- size

void MatchBuffDecal::Init(std::shared_ptr<MatchEntity> entity) {
    MatchBuffComponent::Init(std::move(entity));
    // The component may serve another entity after Deactivate, so the size has to be determined
    // again.
    hasSetVolume_ = false;
    Update();
}

void MatchBuffDecal::Update() {
    if (!entity_ || hasSetVolume_) return;
    const MatchEntityScene* scene = EntityScene();
    // Until a view with a positive aura volume exists, the size comes from the entity's data and
    // is set again in each Update. After that it stays fixed.
    hasSetVolume_ = scene && scene->auraVolume > 0;
    const float size = (hasSetVolume_ ? scene->auraVolume : entity_->data.viewVolume) * scale;
    Object().Place().SetLocalScale({size, size, size});
}

void MatchBuffInstanceFX::Init(std::shared_ptr<MatchEntity> entity) {
    MatchBuffComponent::Init(std::move(entity));
    if (auto* effect = Object().Get<InstancePoolableObject>()) effect->InstanceFX();
}

// --- trails

void MatchBuffSpriteTrail::Init(std::shared_ptr<MatchEntity> entity) {
    MatchBuffComponent::Init(std::move(entity));
    settingsApplied_ = false;
    Update();
}

bool MatchBuffSpriteTrail::ApplySettings() {
    spriteAnimationPlayer_ = Object().GetInChildren<SpriteAnimationPlayer>();
    Ref<SpriteRenderer> source = Object().GetInChildren<SpriteRenderer>();
    // A renderer below this object takes precedence; the figure is asked when there is none.
    if (const UnitSprite* sprite = source ? nullptr : EntitySprite(); sprite && !sprite->Renderers().empty())
        source = sprite->Renderers().front();
    if (auto* trail = Object().GetInChildren<SpriteTrail>()) {
        trail->SetSource(source);
        trail->SetEnabled(true);
    }
    return static_cast<bool>(source);
}

void MatchBuffSpriteTrail::Update() {
    if (!entity_) return;
    if (!settingsApplied_) settingsApplied_ = ApplySettings();
    if (spriteAnimationPlayer_) spriteAnimationPlayer_->SetOrientation(entity_->worldDir());
}

// --- places on the figure

namespace {

std::vector<MatchBuffAnchor*> anchorsBeside;

}  // namespace

void MatchBuffAnchor::Init(std::shared_ptr<MatchEntity> entity) {
    MatchBuffComponent::Init(std::move(entity));
    if (place == BuffPlace::beside) {
        const auto isNeighbour = [this](const MatchBuffAnchor* other) { return other->entity_ == entity_; };
        // Counted before this anchor joins the list, so the first beside an entity gets row 0 and
        // the third row 2.
        row_ = static_cast<int>(std::ranges::count_if(anchorsBeside, isNeighbour));
        anchorsBeside.push_back(this);
    }
    Update();
}

void MatchBuffAnchor::Deactivate() {
    // Closes the gap: when row 1 of 0, 1 and 2 leaves, row 2 becomes 1. This must precede the base
    // call, which clears the entity_ compared here. An anchor that is not in the list moves no
    // others.
    if (std::erase(anchorsBeside, this))
        for (MatchBuffAnchor* other : anchorsBeside)
            if (other->entity_ == entity_ && other->row_ > row_) other->row_--;
    MatchBuffComponent::Deactivate();
}

void MatchBuffAnchor::Update() {
    constexpr float belowBar = 0.55f, besideBody = 0.5f, rowHeight = 0.66f;
    const MatchEntityScene* scene = EntityScene();
    if (!scene) return;
    const Vec3 head{0, scene->statusBarOffset - belowBar, 0};
    Vec3 at = place == BuffPlace::head ? head : scene->GetHitLocator().Place().Position() - scene->WorldPosition();
    if (place == BuffPlace::beside) {
        const Axes camera = Axes::OfCamera(Object());
        // Offsets follow the camera's axes, so the rows keep their place as seen on screen. Half a
        // row centres each one: row 0 lies 0.33 below the head position, row 1 lies 0.99 below.
        at = head + camera.x * (std::max(scene->auraVolume, scene->ViewRadius()) + besideBody) -
             camera.y * (rowHeight * (static_cast<float>(row_) + 0.5f));
    }
    if ((at - Object().Place().LocalPosition()).Length() > 1e-3f) Object().Place().SetLocalPosition(at);
    if (place == BuffPlace::wake) Object().Place().SetLocalRotation(LookRotation(entity_->worldDir()));
}

// Giving outlineColor in a scene file also switches the outline on.
ELEMENT(MatchBuffColor)
    .Value("color", &MatchBuffColor::color)
    .Value("outlineColor", [](MatchBuffColor& buff, Color color) { buff.outline = true, buff.outlineColor = color; });
ELEMENT(MatchBuffAnimatedColor)
    .Like("MatchBuffColor")
    .Value("secondColor", &MatchBuffAnimatedColor::secondColor)
    .Value("anim", &MatchBuffAnimatedColor::anim);
ELEMENT(MatchBuffDecal).Value("times", &MatchBuffDecal::scale);
ELEMENT(MatchBuffInstanceFX);
ELEMENT(MatchBuffSpriteTrail);
ELEMENT(MatchBuffAnchor).Value("place", &MatchBuffAnchor::place);

}  // namespace Korrund
