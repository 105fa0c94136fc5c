/*
 * Draws an entity of the match: it turns the entity's events into states of the animation and
 * smooths its movement between ticks. SetEntity and Started may come in either order, and the view
 * is valid once it has both an entity and a state machine. OnTickLogic advances the motion, and
 * Animate draws the way from the previous position to the new one. Body and StandAside exchange
 * the shift that keeps figures from covering each other. OnDeactivate clears what belongs to one
 * entity, because the pool reuses the view.
 */
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"

#include <algorithm>

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Tovrenn.Match/arena/figures/Pin.h"
#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

constexpr ColorOperation placingColorOperation{{1.7f, 1.7f, 1.7f, 0.375f}, EColorOperation::multiply};

// Used for a template without a UnitSprite.
struct NoConfigurations : IConfigurationProvider {
    const AnimationStateConfiguration* GetStateConfiguration(const std::string&) override { return nullptr; }
} noConfigurations;

}  // namespace

Signal<MatchEntityScene&>& MatchEntityScene::onEntitySceneCreated() {
    static Signal<MatchEntityScene&> signal;
    return signal;
}

MatchEntityScene* MatchEntityScene::Of(const MatchEntity* entity) {
    return entity ? dynamic_cast<MatchEntityScene*>(entity->GetScene()) : nullptr;
}

// --- its life in the pool

void MatchEntityScene::Created() {
    unitSprite_ = Object().Get<UnitSprite>();
    if (!hitLocation) hitLocation = &Object();
    if (unitSprite_) unitSprite_->HitLocation = hitLocation;
    if (!mainSpritePlayer) mainSpritePlayer = Object().GetInChildren<SpriteAnimationPlayer>();
    // Without a player, InitStatemachines makes no state machine, so the view never becomes valid
    // and OnDie returns it to the pool directly.
    if (!mainSpritePlayer) return;
    for (SpriteAnimationPlayer* player : mainSpritePlayer->Object().GetAllInChildren<SpriteAnimationPlayer>())
        animationPlayers_.emplace_back(player);
    const Camera* camera = Camera::Seeing(Object());
    if (!camera) return;
    // The arena's camera never turns, so the picture is turned to it only once. Locators and parts below it can then be
    // placed in the coordinates of the picture.
    mainSpritePlayer->Object().Place().SetLocalRotation(camera->Object().Place().WorldRotation());
    mainSpritePlayer->SetOrientation(camera->Object().Place().World().z);
}

void MatchEntityScene::Started() {
    InitStatemachines();
    isValid_ = entity_ && stateMachine_;
    onEntitySceneCreated()(*this);
    // Enters the state that Enter had to put off. The exchange empties defaultState_, so that it
    // is entered only once.
    if (stateMachine_ && defaultState_) stateMachine_->ChangeState(*std::exchange(defaultState_, std::nullopt));
    SimplePoolableObject::Started();
}

void MatchEntityScene::InitStatemachines() {
    if (mainSpritePlayer)
        stateMachine_ = std::make_unique<UnitStateMachine>(MakeContext(*mainSpritePlayer), EUnitState::Default);
}

UnitContext MatchEntityScene::MakeContext(SpriteAnimationPlayer& player) {
    player.SetMessageTarget(&Object());
    IConfigurationProvider& provider =
        unitSprite_ ? static_cast<IConfigurationProvider&>(*unitSprite_) : noConfigurations;
    return {{player.Object().Name(), &player, Object().Get<ClipPlayer>(), Object().Get<AudioController>(), provider},
            *this};
}

void MatchEntityScene::OnActivate() {
    isAttacking = isShotting = isInterupt = hasTarget = false;
    motion_.Reset();
    aside_ = {};
    hidesSomeone_ = false;
    // 0 means that there has been no tick yet: SetWorldPosition then places the figure directly,
    // and Animate does nothing.
    tickLength_ = 0;
    SimplePoolableObject::OnActivate();
}

void MatchEntityScene::OnDeactivate() {
    // The entity may have another view by now, which must stay visible.
    if (entity_ && entity_->GetScene() == this) entity_->HideScene(true);
    entity_ = nullptr;
    isValid_ = hasFixedSpeed = false;
    defaultState_.reset();
    inRangeCount_ = 0;
    // The callback in OnChainSkill uses this view and its entity_, so a load that is still pending
    // must not finish during the view's next use.
    tokens_.Cancel();
    if (stateMachine_) stateMachine_->ChangeState(EUnitState::Default);
    if (mainSpritePlayer) mainSpritePlayer->Stop();  // stopped, because its next use may begin with the same animation
    if (unitSprite_) unitSprite_->ResetColor();
    SimplePoolableObject::OnDeactivate();
}

void MatchEntityScene::SetEntity(std::shared_ptr<MatchEntity> entity) {
    entity_ = std::move(entity);
    isValid_ = entity_ && stateMachine_;
    const auto* mobile =
        entity_ ? StaticDataManager::GetEntityComponent<GMatchMobile>(entity_->data.staticId) : nullptr;
    // A figure without speed jumps to each new position instead of gliding, and Body gives it the
    // weight 0.
    isMobile_ = mobile && mobile->speed > 0;
    if (!entity_ || !entity_->player) return;
    isEnemy_ = entity_->player->IsEnemy();
    if (unitSprite_) unitSprite_->SetPlayerColor(entity_->player->GetColor());
}

// --- where it is

double MatchEntityScene::MatchTime() const {
    return entity_ && entity_->Match() ? entity_->Match()->FrameTime() : 0;
}

float MatchEntityScene::EntitySpeed() const {
    return entity_ ? entity_->attr.speed : 1;
}

void MatchEntityScene::SetWorldPosition(Vec3 position, bool force) {
    const Vec2 before = DrawnPosition();
    // A moving figure that has had a tick is normally left to Animate. It is placed here only when
    // its drawn position has jumped.
    const bool isSynced = force || !isMobile_ || tickLength_ == 0;
    motion_.SetPosition({position.x, position.z}, MatchTime(), EntitySpeed(), force || !isMobile_);
    isMoving = motion_.IsMoving();
    movingSpeed = motion_.MovingSpeed();
    if (!isSynced && DrawnPosition() == before) return;
    lastPosition_ = DrawnPosition();  // a jump doesn't count as movement
    PlaceAt(lastPosition_);
}

void MatchEntityScene::OnTickLogic(float deltaTime) {
    // Read before the motion advances, because Animate starts from here.
    lastPosition_ = DrawnPosition();
    motion_.Update(deltaTime, EntitySpeed());
    isMoving = motion_.IsMoving();
    movingSpeed = motion_.MovingSpeed();
    // A tick of length 0 keeps the earlier length, because Animate divides by it.
    if (deltaTime > 0) tickLength_ = deltaTime;
    // Ticks arrive with frames, slightly late. Keeping the remainder makes the movement even.
    tickProgress_ -= 1;
}

void MatchEntityScene::Animate() {
    if (tickLength_ == 0) return;
    // With ticks of 0.1 s, a frame of 0.02 s adds 0.2. If a tick arrives at 0.9, the progress
    // falls to -0.1 and the next frame shows 0.1. At 1 the figure waits for the next tick.
    tickProgress_ = std::clamp(tickProgress_ + Clock::DeltaTime() / tickLength_, 0.0f, 1.0f);
    PlaceAt(lastPosition_ + (DrawnPosition() - lastPosition_) * tickProgress_);
}

void MatchEntityScene::PlaceAt(Vec2 position) {
    Object().Place().SetPosition({position.x, 0, position.y});
}

// Upwards on the screen is the field's negative z.
CrowdBody MatchEntityScene::Body() {
    // Flips and squashes the field's z to get the screen's y, for the position and the shift
    // alike. The entity must be set, because it is read without a check.
    const Vec2 onScreen{1, -groundSquash};
    const bool isHero = entity_->Match() && entity_->Match()->IsTitan(*entity_);
    // The weights decide how a push is shared: a hero of weight 3 beside a unit of weight 1 takes
    // a quarter of it and the unit three quarters, while a weight of 0 keeps a building in place.
    return {this,     motion_.Position() * onScreen,        aside_ * onScreen, bodyHalf,
            bodyLift, !isMobile_ ? 0 : isHero ? 3.0f : 1.0f};
}

void MatchEntityScene::StandAside(const CrowdBody& body) {
    // Reverses the conversion in Body, so that the shift is in field coordinates again.
    aside_ = {body.aside.x, -body.aside.y / groundSquash};
    hidesSomeone_ = body.hidesSomeone;
}

void MatchEntityScene::Face(Vec3 direction) {
    for (const Ref<SpriteAnimationPlayer>& player : animationPlayers_)
        if (player) player->SetOrientation(direction);
}

void MatchEntityScene::UpdateOrientation() {
    Face(entity_->worldDir());
}

// --- what it does

void MatchEntityScene::Update() {
    // UpdateOrientation reads the entity and the next step the state machine, and a valid view has
    // both.
    if (!isValid_) return;
    UpdateOrientation();
    stateMachine_->Update(Clock::DeltaTime());
}

// Only one state is remembered: a later request replaces an earlier one that Started hasn't
// entered yet.
void MatchEntityScene::Enter(EUnitState state, bool isPossible) {
    if (isPossible)
        stateMachine_->ChangeState(state);
    else
        defaultState_ = state;
}

void MatchEntityScene::OnSpawn() {
    Activate();
    Enter(EUnitState::Spawn, isValid_);
}

void MatchEntityScene::SetPlacementState() {
    // Needs only the state machine, so a view can be shown for placement before it has an entity.
    Enter(EUnitState::Placement, stateMachine_ != nullptr);
}

void MatchEntityScene::OnDie() {
    if (isValid_)
        stateMachine_->ChangeState(EUnitState::Dead);
    else
        PutInPool();
}

void MatchEntityScene::OnTakeDamage() {
    if (unitSprite_) unitSprite_->OnHit();
}

void MatchEntityScene::OnChainSkill(const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target) {
    // The ammo may be ready only later, so the callback shares ownership of the skill's record and
    // the target. The shooter is read from entity_ when the callback runs.
    InstanceAmmo(tokens_, *skill,
                 [this, skill, next = target ? target->shared_from_this() : nullptr](MatchAmmoScene& ammo) {
                     ammo.Init(0, *skill, entity_.get(), next.get(), true);
                 });
}

void MatchEntityScene::OnPlacing() {
    // Negative z is upwards on the screen, so the figure looks up the field.
    Face({0, 0, -1});
    if (!unitSprite_) return;
    unitSprite_->SetPlayerColor(BottomPlayerColor);
    unitSprite_->AddSpriteColorOperation(placingColorOperation);
}

void MatchEntityScene::OnStopPlacing() {
    // Passes the same constant that OnPlacing added, so the two calls have to keep using one
    // value.
    if (unitSprite_) unitSprite_->RemoveSpriteColorOperation(placingColorOperation);
}

void MatchEntityScene::ForceAnimationSpeed(float speed) {
    animationSpeed = speed;
    // The fixed speed lasts until OnDeactivate clears this flag.
    hasFixedSpeed = true;
}

// --- what the screens ask

float MatchEntityScene::ViewRadius() const {
    return entity_ ? entity_->data.viewVolume : 0;
}

Rect MatchEntityScene::ScreenRect() const {
    // An empty rectangle leaves nothing to tap.
    return ignoreInteraction || !unitSprite_ ? Rect{} : unitSprite_->ScreenRect();
}

void MatchEntityScene::SetIsInRangeCount(int count) {
    inRangeCount_ = count;
    if (unitSprite_) unitSprite_->SetInRange(count > 0);
}

SceneObject& MatchEntityScene::GetSkillLocator() const {
    return unitSprite_ ? unitSprite_->GetCurrentProjectileSpawnTx() : Object();
}

}  // namespace Korrund
