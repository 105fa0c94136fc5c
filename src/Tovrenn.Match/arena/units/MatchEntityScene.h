#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/PendingLoads.h"
#include "Tovrenn.Match/arena/units/Crowd.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"
#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchMotion.h"

namespace Korrund {

// The view of one entity of a match: a unit, a hero, a building, a spell. It comes from a pool, turns the model's ticks
// into a smooth movement, and answers queries of the match's screens. Without an entity it is the preview of a card
// that is being placed.
class MatchEntityScene : public SimplePoolableObject, public IEntityView, public IUnitData {
public:
    // sent once for each view, when it is first shown
    static Signal<MatchEntityScene&>& onEntitySceneCreated();
    static MatchEntityScene* Of(const MatchEntity* entity);  // null for an entity without a view

    // --- set by the template
    Ref<SceneObject> hitLocation;                 // where hits land; by default its own object
    Ref<SpriteAnimationPlayer> mainSpritePlayer;  // by default the first one below it
    bool displayStatusBar = true;
    float statusBarOffset = 2;  // height of the status bar above the ground, in world units
    Vec2 bodyHalf;         // half the size of the area that it covers on the screen, see CrowdBody; 0: it covers none
    float bodyLift = 0;    // height of that area above the ground
    float auraVolume = 0;  // above 0: radius for effects that buffs draw under it

    // --- for the match's screens
    MatchEntity* GetEntity() const { return entity_.get(); }  // null in the pool
    UnitSprite* GetUnitSprite() const { return unitSprite_.Get(); }
    bool IsValid() const { return isValid_; }  // true when it has an entity and can show it
    bool IsEnnemy() const { return isEnemy_; }
    float ViewRadius() const;  // radius of the entity's body
    EUnitState State() const { return stateMachine_ ? stateMachine_->CurrentState() : EUnitState::Default; }
    Rect ScreenRect() const;  // see UnitSprite; empty when it can't be tapped
    bool IsTappedAt(Vec2 point) const { return !ignoreInteraction && unitSprite_ && unitSprite_->IsTappedAt(point); }
    float StatusBarOffset() const { return statusBarOffset; }
    int IsInRangeCount() const { return inRangeCount_; }  // number of cards being placed whose range includes it
    void SetIsInRangeCount(int count);
    virtual void SetPlacementState();
    void ForceAnimationSpeed(float speed);  // for the states Idle and Produce
    SceneObject& GetHitLocator() const { return *hitLocation; }
    SceneObject& GetSkillLocator() const;  // the point from which its next shot starts

    // --- called by the model
    void SetEntity(std::shared_ptr<MatchEntity> entity) override;
    void SetWorldPosition(Vec3 position, bool force) override;
    Vec3 WorldPosition() const override { return Object().Place().Position(); }
    void OnTickLogic(float deltaTime) override;
    void OnSpawn() override;
    void OnDie() override;
    void OnTakeDamage() override;
    void OnWillChangeTarget(int, double) override {}
    void OnTargetChanged(int, double) override {}
    void OnUseSkill(int) override {}
    void OnEndSkill(int, const MatchSkillEndData&) override {}
    void OnChainSkill(const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target) override;
    void ReturnToPool() override { PutInPool(); }

    // --- among the others
    CrowdBody Body();
    void StandAside(const CrowdBody& body);
    bool HidesSomeone() const { return hidesSomeone_; }

    // --- queries of its states
    double MatchTime() const override;  // 0 without a match
    void OnPlacing() override;
    void OnStopPlacing() override;
    void OnDead() override { PutInPool(); }
    void PlayBullet() override {}
    void StartAttack() override {}
    void StopAttack() override {}
    void EnsureBulletWasPlayed() override {}
    MESSAGES(PlayBullet)

    virtual void Created();
    void Started() override;
    virtual void Update();
    void Animate();

protected:
    void OnActivate() override;
    void OnDeactivate() override;
    virtual void InitStatemachines();
    virtual void UpdateOrientation();

    // null before the start, and without a sprite player
    UnitStateMachine* BodyMachine() const { return stateMachine_.get(); }
    // The context for a machine that animates that player; events of frames are sent to this object.
    UnitContext MakeContext(SpriteAnimationPlayer& player);
    void Face(Vec3 direction);  // turns the main player and all players below it

private:
    void Enter(EUnitState state, bool isPossible);
    float EntitySpeed() const;
    void PlaceAt(Vec2 position);
    Vec2 DrawnPosition() const { return motion_.Position() + aside_; }

    std::shared_ptr<MatchEntity> entity_;
    std::unique_ptr<UnitStateMachine> stateMachine_;
    std::vector<Ref<SpriteAnimationPlayer>> animationPlayers_;
    Ref<UnitSprite> unitSprite_;
    std::optional<EUnitState> defaultState_;  // requested before the machine existed
    PendingLoads tokens_;
    int inRangeCount_ = 0;
    bool isValid_ = false, isMobile_ = true, isEnemy_ = false, hidesSomeone_ = false;

    // Interpolates between the positions of the last two ticks.
    MatchMotion motion_;
    Vec2 lastPosition_;
    Vec2 aside_;  // shift to where it is drawn, so that it is visible in a crowd
    float tickLength_ = 0, tickProgress_ = 1;
};

}  // namespace Korrund
