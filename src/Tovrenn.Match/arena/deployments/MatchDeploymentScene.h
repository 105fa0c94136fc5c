#pragma once

#include <memory>
#include <vector>

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Tovrenn.Match/arena/effects/Effect.h"
#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/MatchDeploymentData.h"

namespace Korrund {

// Behaviours below a deployment's view know them as "MatchDeploymentScene.playing". Only the view of several areas goes
// through start, move and end, and that in place of playing.
ENUM(EDeploymentState, none, playing, placing, start, move, end)

// What is seen of a card that comes onto the field over time. It runs in game time, from SetData to the end of the
// deployment's deciding action, and then goes back to its pool.
class MatchDeploymentScene : public SideEffect, public IDeploymentView, public Corvane::IStateMachineDriver {
public:
    static constexpr float MINBULLET_TIME = 0.1f;  // seconds for what has ended already

    double timeOffset = 0;               // seconds by which it is ahead of the match
    float poolDelay = 0;                 // seconds that it stays after its end
    bool poolWhenOutsideScreen = false;  // instead, it goes on until it has left the field
    bool stayAtSpawn = false;            // its target is where the card was put, not the last action
    Prefab impactFX;

    void SetData(Corvane::Vec3 target, std::shared_ptr<MatchDeploymentData> data) override;
    const std::shared_ptr<MatchDeploymentData>& GetData() const { return data_; }
    void ReturnToPool() override { PutInPool(); }
    void OnPlacing();  // it is the preview of a card that the player holds over the field

    Corvane::IObservableStateMachine* StateMachine() override { return &stateMachine_; }

    void Update();

protected:
    virtual void Init();
    virtual void UpdateAnimation(float progress) = 0;  // 1 at its end, and beyond when it stays
    virtual void OnEnd();
    void OnDeactivate() override;

    void SpawnImpactFx(Corvane::Vec3 position) const;  // as large as what the deployment hits
    void SpawnDueImpact(std::size_t ofFirst);          // the next one of that many actions, if its time has come

    Corvane::EnumStateMachine<EDeploymentState> stateMachine_{"MatchDeploymentScene", false, EDeploymentState::none};
    std::shared_ptr<MatchDeploymentData> data_;
    Corvane::Vec3 targetPos_;
    double duration_ = 0;  // seconds; 0 when it ends at once

private:
    double visualStartTime_ = 0;
    std::vector<double> endTimes_;  // of the actions, in game time
    std::size_t impacts_ = 0;
    bool hasEnded_ = false;
};

// Strikes its areas one after the other, moving from the first to the last.
class MatchMultiAreaDeploymentScene : public MatchDeploymentScene {
protected:
    void Init() override;
    void UpdateAnimation(float progress) override;
    void OnEnd() override;

private:
    Corvane::Vec3 startPos_;
    float startMovingProgress_ = 0;
};

}  // namespace Korrund
