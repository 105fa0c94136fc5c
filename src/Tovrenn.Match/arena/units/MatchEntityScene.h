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

// What is seen of one entity of a match: a unit, a hero, a building, a spell. It comes from a pool, turns the model's
// ticks into a smooth picture, and answers what the match's screens want to know of it. Without an entity it is the
// ghost of a card that is being placed.
class MatchEntityScene : public Corvane::SimplePoolableObject, public IEntityView, public IUnitData {
public:
    static Corvane::Signal<MatchEntityScene&>& onEntitySceneCreated();  // once for each, when it is first shown
    static MatchEntityScene* Of(const MatchEntity* entity);             // null while it has none

    // --- of the template
    Corvane::Ref<Corvane::SceneObject> hitLocation;                 // where hits land; else its own object
    Corvane::Ref<Corvane::SpriteAnimationPlayer> mainSpritePlayer;  // else the first one below it
    bool displayStatusBar = true;
    float statusBarOffset = 2;  // world units above the ground
    Corvane::Vec2 bodyHalf;     // of what it covers on the screen, in cells (CrowdBody); 0: it takes no room
    float bodyLift = 0;         // from the ground to that
    float auraVolume = 0;       // above 0: the radius of what buffs draw under it

    // --- for the match's screens
    MatchEntity* GetEntity() const { return entity_.get(); }  // null in the pool
    UnitSprite* GetUnitSprite() const { return unitSprite_.Get(); }
    bool IsValid() const { return isValid_; }  // it has an entity, and can show it
    bool IsEnnemy() const { return isEnemy_; }
    float ViewRadius() const;  // of the entity
    EUnitState State() const { return stateMachine_ ? stateMachine_->CurrentState() : EUnitState::Default; }
    Corvane::Rect ScreenRect() const;  // where it is tapped, as UnitSprite has it; empty while it can't be
    float StatusBarOffset() const { return statusBarOffset; }
    int IsInRangeCount() const { return inRangeCount_; }  // how many cards that are being placed would reach it
    void SetIsInRangeCount(int count);
    virtual void SetPlacementState();
    void ForceAnimationSpeed(float speed);  // of idling and producing
    Corvane::SceneObject& GetHitLocator() const { return *hitLocation; }
    Corvane::SceneObject& GetSkillLocator() const;  // where its next shot starts

    // --- for the model
    void SetEntity(std::shared_ptr<MatchEntity> entity) override;
    void SetWorldPosition(Corvane::Vec3 position, bool force) override;
    Corvane::Vec3 WorldPosition() const override { return Object().Place().Position(); }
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

    // --- for its states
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

    UnitStateMachine* BodyMachine() const { return stateMachine_.get(); }  // null before the start, or without a player
    // For a machine that shows its states on that player; the events of its frames come to this object.
    UnitContext MakeContext(Corvane::SpriteAnimationPlayer& player);
    void Face(Corvane::Vec3 direction);  // the main player and all below it

private:
    void Enter(EUnitState state, bool isPossible);
    float EntitySpeed() const;
    void PlaceAt(Corvane::Vec2 position);
    Corvane::Vec2 DrawnPosition() const { return motion_.Position() + aside_; }

    std::shared_ptr<MatchEntity> entity_;
    std::unique_ptr<UnitStateMachine> stateMachine_;
    std::vector<Corvane::Ref<Corvane::SpriteAnimationPlayer>> animationPlayers_;
    Corvane::Ref<UnitSprite> unitSprite_;
    std::optional<EUnitState> defaultState_;  // asked for before there was a machine
    PendingLoads tokens_;
    int inRangeCount_ = 0;
    bool isValid_ = false, isMobile_ = true, isEnemy_ = false, hidesSomeone_ = false;

    // It is drawn on the way from its place of the tick before to that of the last one.
    MatchMotion motion_;
    Corvane::Vec2 lastPosition_;
    Corvane::Vec2 aside_;  // from its place, so that it is seen in a crowd
    float tickLength_ = 0, tickProgress_ = 1;
};

}  // namespace Korrund
