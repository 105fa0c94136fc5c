/*
 * Plays the view of a deployment by converting the match times of its actions to the engine clock.
 * SetData works out duration, target and end times, and then calls Init for the first state and
 * frame. Update turns the elapsed time into progress, passes it to UpdateAnimation and calls OnEnd
 * once at 1. The view of several areas waits at the first area, then travels to the last while
 * impacts appear. OnDeactivate clears the data, which stops Update.
 */
#include "Tovrenn.Match/arena/deployments/MatchDeploymentScene.h"

#include "Corvane.Runtime/rendering/sprites/SpriteAnimationPlayer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/effects/AreaMarks.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {
namespace {

Vec3 PlaceOf(const MatchDeployActionData& action) {
    return {action.posX, 0, action.posY};
}

double SecondsLeft(const MatchDeployActionData& action) {
    const double left = action.endTime - MatchManager::FrameTime();
    // An action that is already over still gets 0.1 seconds, while one ending exactly now gives 0.
    return left < 0 ? MatchDeploymentScene::MINBULLET_TIME : left;
}

}  // namespace

void MatchDeploymentScene::SetData(Vec3 target, std::shared_ptr<MatchDeploymentData> data) {
    data_ = std::move(data);
    targetPos_ = target;
    visualStartTime_ = Clock::Time();
    const std::vector<MatchDeployActionData>& actions = data_->actions;
    const bool isPoint = data_->behaviour == "SinglePoint";
    duration_ = MINBULLET_TIME;
    if (!actions.empty() && isPoint) {
        duration_ = SecondsLeft(actions.front());
    } else if (!actions.empty() && (data_->behaviour == "SingleLine" || data_->behaviour == "MultiArea")) {
        duration_ = SecondsLeft(actions.back());
        if (!stayAtSpawn) targetPos_ = {actions.back().posX, target.y, actions.back().posY};
    }

    auto* marks = Object().GetInChildren<AreaMarks>();
    endTimes_.clear();
    for (const MatchDeployActionData& action : actions) {
        // An action with 3 seconds left at clock time 100 ends at 103; one that is already over
        // ends at 100.1.
        endTimes_.push_back(visualStartTime_ + SecondsLeft(action));
        // Not raised to a minimum like the end times, so the start lies in the past for an action
        // that has already begun.
        const double hitsIn = action.startTime - MatchManager::FrameTime();
        if (marks) marks->Add(isPoint ? target : PlaceOf(action), data_->volume, visualStartTime_ + hitsIn);
    }
    // Must be reset before Init, whose first UpdateAnimation can already show an impact.
    impacts_ = 0;
    const MatchGame* match = MatchGame::Instance();
    const MatchPlayer* owner = match ? match->FindPlayerByOwnerId(data_->playerId) : nullptr;
    SetSide(owner ? owner->GetColor() : BottomPlayerColor);
    // Comes last because overrides read the data, duration and target set above.
    Init();
}

void MatchDeploymentScene::Init() {
    hasEnded_ = false;
    // A subclass that has chosen the start state keeps it; otherwise the view begins in playing.
    if (stateMachine_.CurrentState() != EDeploymentState::start)
        stateMachine_.SetCurrentState(EDeploymentState::playing);
    UpdateAnimation(0);
}

void MatchDeploymentScene::Update() {
    constexpr float fieldHalfWidth = 10, fieldHalfLength = 20;
    if (!data_) return;
    const double passed = timeOffset + Clock::Time() - visualStartTime_;
    // A deployment without a duration moves at the speed of the shortest one.
    const auto progress = static_cast<float>(duration_ > 0 ? passed / duration_ : 1 + passed / MINBULLET_TIME);
    UpdateAnimation(progress);
    // Progress keeps growing past 1, so the flag is what keeps OnEnd from running in each later
    // frame.
    if (progress >= 1 && !hasEnded_) OnEnd();
    const Vec3 position = Object().Place().Position();
    if (hasEnded_ && poolWhenOutsideScreen &&
        (std::abs(position.x) > fieldHalfWidth || std::abs(position.z) > fieldHalfLength))
        PutInPool();
}

void MatchDeploymentScene::OnEnd() {
    hasEnded_ = true;
    if (!poolWhenOutsideScreen) PutInPoolAfter(poolDelay);
}

void MatchDeploymentScene::OnPlacing() {
    stateMachine_.SetCurrentState(EDeploymentState::placing);
    for (auto* player : Object().GetAllInChildren<SpriteAnimationPlayer>()) player->SetOrientation({0, 0, -1});
}

void MatchDeploymentScene::OnDeactivate() {
    data_ = nullptr;
    stateMachine_.SetCurrentState(EDeploymentState::none);
    SideEffect::OnDeactivate();
    // Emptied before the call, so the callback runs once and may set a new one without losing it.
    if (onReturned) std::exchange(onReturned, nullptr)();
}

void MatchDeploymentScene::SpawnImpactFx(Vec3 position) const {
    const SimplePoolableObject* impact = PlayAt(impactFX, position);
    if (auto* sized = impact ? impact->Object().Get<ScaleByAuraRadius>() : nullptr) sized->SetVolume(data_->volume);
}

void MatchDeploymentScene::SpawnDueImpact(std::size_t ofFirst) {
    // Shows at most one impact per call, so several overdue ones appear in successive frames. They
    // follow list order: an action that ends later holds back those behind it.
    if (impacts_ < std::min(ofFirst, endTimes_.size()) && timeOffset + Clock::Time() >= endTimes_[impacts_])
        SpawnImpactFx(PlaceOf(data_->actions[impacts_++]));
}

// --- several areas

void MatchMultiAreaDeploymentScene::Init() {
    // With stayAtSpawn this equals the target, so the way between them is zero and the view stands
    // still.
    startPos_ = targetPos_;
    startMovingProgress_ = 0;
    if (!data_->actions.empty()) {
        const MatchDeployActionData& first = data_->actions.front();
        if (duration_ > 0)
            startMovingProgress_ = static_cast<float>((first.endTime - MatchManager::FrameTime()) / duration_);
        if (!stayAtSpawn) startPos_ = PlaceOf(first);
    }
    // Set before the base Init, which would otherwise choose playing, and whose UpdateAnimation(0)
    // may move on from start at once.
    stateMachine_.SetCurrentState(EDeploymentState::start);
    MatchDeploymentScene::Init();
}

void MatchMultiAreaDeploymentScene::UpdateAnimation(float progress) {
    float way = 0;
    if (progress >= startMovingProgress_) {
        if (stateMachine_.CurrentState() == EDeploymentState::start)
            stateMachine_.SetCurrentState(EDeploymentState::move);
        // With a start at 0.25, progress 0.625 gives 0.375 / 0.75 = 0.5, halfway. A single area
        // gives a start of 1, where the division would be by zero, so the view goes straight to
        // its target. The limit of 1 holds it there afterwards.
        way = startMovingProgress_ < 1 ? std::min((progress - startMovingProgress_) / (1 - startMovingProgress_), 1.0f)
                                       : 1;
    }
    Object().Place().SetPosition(startPos_ + (targetPos_ - startPos_) * way);
    SpawnDueImpact(data_->actions.size());
}

void MatchMultiAreaDeploymentScene::OnEnd() {
    stateMachine_.SetCurrentState(EDeploymentState::end);
    MatchDeploymentScene::OnEnd();
}

ELEMENT(MatchDeploymentScene)
    .Value("timeOffset", &MatchDeploymentScene::timeOffset)
    .Value("poolDelay", &MatchDeploymentScene::poolDelay)
    .Value("poolWhenOutsideScreen", &MatchDeploymentScene::poolWhenOutsideScreen)
    .Value("stayAtSpawn", &MatchDeploymentScene::stayAtSpawn)
    .Value("impactFX", &MatchDeploymentScene::impactFX);
ELEMENT(MatchMultiAreaDeploymentScene).Like("MatchDeploymentScene");

}  // namespace Korrund
