#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Tovrenn.Match/arena/effects/Effect.h"
#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchDeploymentData.h"

namespace Korrund {

// States of a deployment's view. Behaviours below it know them as "MatchDeploymentScene.playing". A view of several
// areas goes through start, move and end instead of playing.
ENUM(EDeploymentState, none, playing, placing, start, move, end)

// The view of a deployment that takes time. It runs in game time, from SetData to the end of the deployment's deciding
// action, and then returns to its pool.
class MatchDeploymentScene : public SideEffect, public IDeploymentView, public IStateMachineDriver {
public:
    // minimum duration in seconds, for deployments that have ended already
    static constexpr float MINBULLET_TIME = 0.1f;

    double timeOffset = 0;               // seconds by which it runs ahead of the match
    float poolDelay = 0;                 // seconds between its end and its return to the pool
    bool poolWhenOutsideScreen = false;  // instead of poolDelay: moves on until it has left the screen
    bool stayAtSpawn = false;            // its target is the place of the card instead of that of the last action
    Prefab impactFX;

    void SetData(Vec3 target, std::shared_ptr<MatchDeploymentData> data) override;
    const std::shared_ptr<MatchDeploymentData>& GetData() const { return data_; }
    void ReturnToPool() override { PutInPool(); }
    void OnPlacing();  // turns it into the preview of a card that the player is placing

    IObservableStateMachine* StateMachine() override { return &stateMachine_; }

    void Update();

protected:
    virtual void Init();
    virtual void UpdateAnimation(float progress) = 0;  // `progress` is 1 at its end, and larger while it stays
    virtual void OnEnd();
    void OnDeactivate() override;

    void SpawnImpactFx(Vec3 position) const;   // scaled to the area that the deployment hits
    void SpawnDueImpact(std::size_t ofFirst);  // shows the next of the first `ofFirst` actions, if it is due

    EnumStateMachine<EDeploymentState> stateMachine_{"MatchDeploymentScene", false, EDeploymentState::none};
    std::shared_ptr<MatchDeploymentData> data_;
    Vec3 targetPos_;
    double duration_ = 0;  // seconds; 0: ends at once

private:
    double visualStartTime_ = 0;
    std::vector<double> endTimes_;  // end of each action in game time
    std::size_t impacts_ = 0;
    bool hasEnded_ = false;
};

// Hits its areas one after the other, moving from the first to the last.
class MatchMultiAreaDeploymentScene : public MatchDeploymentScene {
protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
    void OnEnd() override;

private:
    Vec3 startPos_;
    float startMovingProgress_ = 0;
};

}  // namespace Korrund
