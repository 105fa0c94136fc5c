/*
 * Shows a running match on screen: clock, banners, scores and number of spectators. Follow first
 * sets everything from the current state and then connects handlers that keep it up to date. A
 * death goes through OnEntityDied to SendStar, which opens the score and sends a pooled star to
 * the collector of the side that scored. The star raises the score in StarWidget::Collect. The
 * handlers hold the board and the match without owning them, so the subscriptions must end before
 * either is gone.
 */
#include "Tovrenn.Runtime/match/widgets/MatchBoard.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Engine/Camera.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "base/Format.h"

namespace Korrund {

namespace {

// Counts the heroes and towers at the start of the match, minus those that are still alive.
int FallenOfSide(const MatchGame& match, bool isLocal) {
    // With two side towers and one hero at the start and one tower lost, this gives 2 + 1 - 2 = 1.
    const MatchSceneTeam team = isLocal ? MatchSceneTeam::TeamB0 : MatchSceneTeam::TeamA0;
    int fallen = 0;
    for (const MatchSceneDesc* desc : MatchSceneDesc::Active())
        if (const auto* tower = dynamic_cast<const MatchSceneEntityDesc*>(desc)) fallen += tower->teamType == team;
    for (const MatchPlayer* player : match.GetPlayers()) fallen += match.IsTeamB(player) == isLocal;
    for (const MatchEntity* entity : match.Entities())
        if (match.IsTitan(*entity) || match.IsSideTower(*entity))
            fallen -= !entity->IsDead() && match.IsTeamB(entity->player.get()) == isLocal;
    return std::max(fallen, 0);
}

}  // namespace

// Ends a count that still runs. It jumps to its end, so that no star is lost.
void StarWidget::Enabled() {
    if (collector) collector->ShowValue(collector->GetTargetValue());
}

void StarWidget::Collect() {
    // The collector has to get the value before the star is marked for its pool, where it waits
    // for its next use.
    if (collector) collector->Collect(value);
    if (auto* pooled = Object().Get<SimplePoolableObject>()) pooled->MarkForPool();
}

void MatchBoard::Follow(MatchGame& match, Subscriptions& subscriptions) {
    SetMatchTime(MatchManager::MatchTimer());
    SetState(MatchManager::MatchMode());
    // A side's score is the number of losses on the other side, so the player gets the fallen of
    // the side that isn't local.
    SetScores(FallenOfSide(match, false), FallenOfSide(match, true));
    SetSpectatorCount(match.GetSpectatorCount());

    subscriptions += MatchManager::onTick().Connect([this] {
        // Outside combat the clock keeps the last time it showed.
        if (MatchManager::MatchState() == EMatchState::Combat) SetMatchTime(MatchManager::MatchTimer());
    });
    subscriptions += MatchManager::onMatchModeChanged().Connect([this](EMatchCombatState mode) { SetState(mode); });
    subscriptions += match.onEntityDie.Connect([this, &match](MatchEntity& entity) { OnEntityDied(match, entity); });
    const auto count = [this, &match](MatchSpectator&) { SetSpectatorCount(match.GetSpectatorCount()); };
    subscriptions += match.onSpectatorAdded.Connect(count);
    subscriptions += match.onSpectatorRemoved.Connect(count);
}

std::string MatchBoard::ClockText(int seconds) {
    return Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

void MatchBoard::SetMatchTime(double seconds) {
    constexpr int countdown = 10;
    const int time = static_cast<int>(seconds);
    // Ticks within the same second end here, so the countdown at 10 starts once and isn't started
    // again by 10.4 after 10.9.
    if (std::exchange(lastTime_, time) == time) return;
    timeField->SetText(ClockText(time));
    if (time != countdown) return;
    counter->count = countdown;
    counter->Object().SetActive(true);
}

void MatchBoard::SetState(EMatchCombatState state) {
    using enum EMatchCombatState;
    // The banners mark a step from one state to the next. Since state_ begins as Normal, a board
    // that joins in Boost shows blitzMode, while one that joins in Overtime shows neither.
    if (state == Boost && state_ == Normal) blitzMode->SetActive(true);
    if (state == Overtime && state_ == Boost) extraTime->SetActive(true);
    if (state == Normal) {
        blitzMode->SetActive(false);
        extraTime->SetActive(false);
    }
    state_ = state;
    battleMode->SetState(std::string(EnumName(state)));
}

void MatchBoard::SetSpectatorCount(int count) {
    // The test asks whether there was an earlier count, so an earlier 0 also passes. A step from 3
    // to 5 collects 2, and a step from 5 to 3 collects -2.
    if (const std::optional<int> last = std::exchange(lastSpectatorCount_, count))
        spectatorCount->Collect(count - *last);
    else
        spectatorCount->ShowValue(count);
    spectatorCount->Object().Parent()->SetActive(count > 0);
}

void MatchBoard::SetScores(int player, int opponant) {
    playerScore->ShowValue(player);
    opponantScore->ShowValue(opponant);
}

void MatchBoard::HideScoreIn(double seconds) {
    // Stops the earlier wait, so that a second star keeps the score open for its own full time.
    closingScore_.Stop();
    closingScore_ = StartRoutine(CloseScore(seconds));
}

Routine MatchBoard::CloseScore(double seconds) {
    co_await Seconds(seconds);
    scoreWidget->Close();
}

void MatchBoard::OnEntityDied(const MatchGame& match, const MatchEntity& entity) {
    const bool hero = match.IsTitan(entity);
    if (!hero && !match.IsSideTower(entity)) return;
    Collector& score = match.IsTeamB(entity.player.get()) ? *opponantScore : *playerScore;
    const GameCamera* camera = GameCamera::Instance();
    // Without a camera there is no starting point for a star. The point is added to the target
    // value, because the shown value may still be counting up to it.
    if (!camera) return score.ShowValue(score.GetTargetValue() + 1);
    const Vec3 point = camera->GetCam().WorldToScreenPoint(entity.worldPos());
    SendStar(score, {point.x, point.y}, hero);
}

void MatchBoard::SendStar(Collector& score, Vec2 screenPos, bool hero) {
    ShowScore();
    HideScoreIn(5);
    SceneObject& star =
        SimplePoolManager::GetObjectFromPool<SimplePoolableObject>(hero ? *heroStar : *towerStar)->Object();
    star.SetParent(&Object());
    Utilities::SetAtScreenPosition(star, screenPos);
    star.Get<StarWidget>()->collector = &score;
}

ELEMENT(ScoreWidget);
ELEMENT(StarWidget).With<SimplePoolableObject>().Value("value", &StarWidget::value);
ELEMENT(MatchBoard);

}  // namespace Korrund
