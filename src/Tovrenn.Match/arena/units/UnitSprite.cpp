/*
 * Composes the colours of a unit's picture and places its effects and shots. Colour operations are
 * kept as pointers in two lists, one for the sprite and one for the outline; ShowColors folds each
 * list into one colour and writes it to the renderers collected by Created. Timed effects add an
 * operation when they begin, change its colour in place during Update, and remove it when they
 * end. Effects from pools are placed at named locators, at the hit location, or at the current
 * start point of the active weapon slot.
 */
#include "Tovrenn.Match/arena/units/UnitSprite.h"

#include <algorithm>
#include <limits>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

namespace {

// Writes the locator's world rotation as a local rotation, so the two agree only while the effect
// has no rotated parent. PlayFX therefore detaches effects that follow a locator before it calls
// this.
SimplePoolableObject* AlignedTo(SimplePoolableObject* effect, const SceneObject& locator) {
    if (!effect) return nullptr;
    effect->Object().Place().SetPosition(locator.Place().Position());
    effect->Object().Place().SetLocalRotation(locator.Place().WorldRotation());
    return effect;
}

}  // namespace

void UnitSprite::Created() {
    SceneObject* main = Object().FindBelow("Main");
    for (SpriteRenderer* renderer : (main ? *main : Object()).GetAllInChildren<SpriteRenderer>()) {
        renderer->SetMaterial(FigureMaterial());
        rdr_.emplace_back(renderer);
    }
    // number of simultaneous flashes for which memory is reserved, so that hits don't allocate
    constexpr std::size_t inACrowd = 32;
    effectsOperations_.reserve(inACrowd);
    sprite_.operations.reserve(inACrowd);
    outline_.operations.reserve(inACrowd);
    ShowColors();
}

const UnitAnimationStateConfiguration* UnitSprite::GetStateConfiguration(const std::string& path) {
    if (!stateConfiguration) return nullptr;
    const auto found = stateConfiguration->find(path);
    return found == stateConfiguration->end() ? nullptr : &found->second;
}

// --- colours

Color UnitSprite::Composed::Result() const {
    // Operations apply in the order in which they were added, which matters when both kinds are
    // mixed: 0.5 times 2 plus 0.25 gives 1.25, but 0.5 plus 0.25 times 2, step by step, gives 1.5.
    // Only the final alpha is clamped; red, green and blue may exceed 1.
    Color result = base;
    for (const ColorOperation* step : operations) {
        const Color c = step->color;
        result = step->operation == EColorOperation::multiply
                     ? result * c
                     : Color{result.r + c.r, result.g + c.g, result.b + c.b, result.a + c.a};
    }
    return result.WithAlpha(std::clamp(result.a, 0.0f, 1.0f));
}

// Keeps the address, not a copy: the operation must stay alive and in place until it is removed,
// and its owner may change its colour meanwhile.
void UnitSprite::Add(Composed& colour, const ColorOperation& operation) {
    colour.operations.push_back(&operation);
    ShowColors();
}

// Matches by address, so an equal operation elsewhere doesn't count. One call removes one entry;
// an unknown operation is ignored, which makes a late removal after ResetColor harmless.
void UnitSprite::Remove(Composed& colour, const ColorOperation& operation) {
    const auto found = std::ranges::find(colour.operations, &operation);
    if (found == colour.operations.end()) return;
    colour.operations.erase(found);
    ShowColors();
}

void UnitSprite::ShowColors() {
    const Color color = sprite_.operations.empty() ? FigureShader::neutral : sprite_.Result();
    const Color outline = outline_.operations.empty() ? ownOutline : outline_.Result();
    for (const Ref<SpriteRenderer>& renderer : rdr_) {
        if (!renderer) continue;
        FigureShader::SetColor(*renderer, color);
        FigureShader::SetOutlineColor(*renderer, outline);
    }
}

void UnitSprite::SetColor(Color color) {
    sprite_.base = color;
    ShowColors();
}

void UnitSprite::SetOutlineColor(Color color) {
    outline_.base = color;
    ShowColors();
}

void UnitSprite::SetPlayerColor(Color color) {
    playerColor_ = color;
    for (const Ref<SpriteRenderer>& renderer : rdr_)
        if (renderer && supportTeamColor) FigureShader::SetTeamColor(*renderer, color, accent);
    for (const Ref<Renderer>& renderer : additionalTeamColorRdr)
        if (renderer) FigureShader::SetTeamColor(*renderer, color);
}

// Empties the lists directly instead of ending each effect. Clearing inRange_ matters too:
// otherwise the next SetInRange(true) would see no change and add no mark.
void UnitSprite::ResetColor() {
    sprite_.base = FigureShader::neutral;
    outline_.base = {};
    sprite_.operations.clear();
    outline_.operations.clear();
    effectsOperations_.clear();
    inRange_ = false;
    ShowColors();
}

// --- colours that change

void UnitSprite::OnHit() {
    ApplyEffect(hitEffect);
    onHit();
}

void UnitSprite::SetInRange(bool inRange) {
    // Acts only on a change, so that additions and removals stay paired: for true, true, false the
    // second call does nothing, and the last one removes the single outline operation.
    if (std::exchange(inRange_, inRange) == inRange) return;
    if (inRangeEffect) inRange ? ApplyEffect(inRangeEffect) : RemoveEffect(*inRangeEffect);
    if (inRangeOutline) inRange ? Add(outline_, *inRangeOutline) : Remove(outline_, *inRangeOutline);
}

void UnitSprite::ApplyEffect(const std::shared_ptr<UnitSpriteColorEffect>& effect) {
    if (!effect) return;
    effect->Begin(*this);
    // The entry shares ownership of the effect, which keeps alive the operation that Begin has
    // just put in the sprite's list. A looping effect doesn't run out by its timer; RemoveEffect
    // or ResetColor stops it.
    effectsOperations_.push_back({effect, effect->loop ? std::numeric_limits<float>::max() : effect->Duration()});
}

// Removes all runs of the effect, with one End for each, because each ApplyEffect added the
// operation once more. Going backwards keeps the remaining indices right after an erase.
void UnitSprite::RemoveEffect(const UnitSpriteColorEffect& effect) {
    for (std::size_t i = effectsOperations_.size(); i-- > 0;) {
        if (effectsOperations_[i].effect.get() != &effect) continue;
        effect.End(*this);
        effectsOperations_.erase(effectsOperations_.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

void UnitSprite::Update() {
    for (std::size_t i = effectsOperations_.size(); i-- > 0;) {
        EffectOperation& running = effectsOperations_[i];
        running.timer += Clock::DeltaTime();
        // Runs of the same effect share one operation. As the loop goes backwards, the oldest run
        // writes its colour last and wins, while the operation still counts once for each run.
        running.effect->Apply(running.timer);
        // With a duration of 0.1 and frames of 0.04, the timer reads 0.04, 0.08 and 0.12, so the
        // effect ends in the third frame.
        if (running.timer < running.duration) continue;
        running.effect->End(*this);
        effectsOperations_.erase(effectsOperations_.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // Colours change behind the stored pointers without a call to Add or Remove, so they are
    // composed again each frame while there are operations.
    if (!sprite_.operations.empty() || !outline_.operations.empty()) ShowColors();
}

// --- effects and shots

SceneObject* UnitSprite::FindLocator(std::string_view name) const {
    SceneObject* found = nullptr;  // takes the last one of that name
    // The order of the lists decides between equal names: one in locators wins over the start
    // points of shots.
    for (const Locators* list : {&projectileLocators, &secondaryWeapondLocators, &locators})
        for (const Ref<SceneObject>& locator : *list)
            if (locator && locator->Name() == name) found = locator.Get();
    return found;
}

SimplePoolableObject* UnitSprite::PlayFX(const Prefab& effect) {
    SimplePoolableObject* instance = effect.Take();
    if (!instance) return nullptr;
    SceneObject& object = instance->Object();
    const auto* wish = object.Get<InstanceAtLocator>();
    SceneObject* locator = wish && !wish->locator.empty() ? FindLocator(wish->locator) : nullptr;
    if (wish && wish->parent) object.SetParent(nullptr);  // it may still hang below the unit of its last use
    if (!locator) {
        object.Place().SetPosition(HitPlace().Place().Position());
        object.Place().SetLocalRotation({});
        return instance;
    }
    AlignedTo(instance, *locator);
    if (wish->parent) {
        object.SetParentKeepingPlace(locator);
        // Undoes any scale that was adjusted to keep the effect's size, so that it takes on the
        // scale of the locator.
        object.Place().SetLocalScale({1, 1, 1});
    }
    return instance;
}

SimplePoolableObject* UnitSprite::PlayHitFx(const Prefab& effect) {
    return AlignedTo(effect.Take(), HitPlace());
}

SimplePoolableObject* UnitSprite::PlayProjectileFX(const Prefab& effect) {
    return AlignedTo(effect.Take(), GetCurrentProjectileSpawnTx());
}

// Gives the secondary list for any slot but 0; the two methods below check the slot themselves.
const UnitSprite::Locators& UnitSprite::GetAllProjectilesSpawn(int slot) const {
    return slot == 0 ? projectileLocators : secondaryWeapondLocators;
}

// Each slot keeps its own index, which wraps around: with two points it goes 0, 1, 0. Playing a
// shot's effect doesn't advance it.
void UnitSprite::NextProjectileSpawn() {
    const std::size_t count = GetAllProjectilesSpawn(activeSlot_).size();
    if ((activeSlot_ != 0 && activeSlot_ != 1) || count == 0) return;
    std::size_t& index = projectileIndex_[static_cast<std::size_t>(activeSlot_)];
    index = (index + 1) % count;
}

SceneObject& UnitSprite::GetCurrentProjectileSpawnTx() const {
    if (activeSlot_ != 0 && activeSlot_ != 1) return Object();
    const Locators& points = GetAllProjectilesSpawn(activeSlot_);
    const std::size_t index = projectileIndex_[static_cast<std::size_t>(activeSlot_)];
    return index < points.size() && points[index] ? *points[index] : Object();
}

// --- small components

void SyncSpriteRenderer::Created() {
    // The material is copied only once, whereas LateUpdate copies the sprite each time.
    if (source && rdr) rdr->SetMaterial(source->GetMaterial());
}

void SyncSpriteRenderer::LateUpdate() {
    if (source && rdr) rdr->SetSprite(source->GetSprite());
}

ELEMENT(InstanceAtLocator).Value("locator", &InstanceAtLocator::locator).Value("parent", &InstanceAtLocator::parent);
ELEMENT(OrientationTarget).Value("target", &OrientationTarget::target);
ELEMENT(SyncSpriteRenderer).Value("source", &SyncSpriteRenderer::source).Value("rdr", &SyncSpriteRenderer::rdr);

}  // namespace Korrund
