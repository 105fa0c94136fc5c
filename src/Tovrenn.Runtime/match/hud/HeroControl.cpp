/*
 * Turns taps into orders for the player's hero and shows in the match window what he is doing. A
 * tap only sends an order to MatchManager; the beacon is set by the order signals, or by
 * FollowWalk when the hero heads somewhere else. On each tick FollowWalk compares the hero with
 * walksTo_ and goal_, and clears the beacon once he has arrived or stopped. The hero's outline
 * depends on the control scheme and the selected card.
 */
#include "Tovrenn.Runtime/match/hud/HeroControl.h"

#include "Engine/Camera.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/match/hud/FieldTap.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {

// The handlers capture `this`. subscriptions_ is declared last, so it is destroyed before the
// other fields that they use.
HeroControl::HeroControl(Ref<MatchWindow> window, MatchGame& match) : window_(std::move(window)), match_(match) {
    subscriptions_ += MatchManager::onTick().Connect([this] { FollowWalk(); });
    subscriptions_ += MatchManager::onHeroOrderMove().Connect([this](Vec3 pos) { OnHeroOrderMove(pos); });
    subscriptions_ += MatchManager::onHeroOrderAttack().Connect([this](MatchEntity& foe) { OnHeroOrderAttack(foe); });
    subscriptions_ += MatchManager::onHeroOrderMoveTarget().Connect([this](MatchEntity& target) {
        walksTo_ = target.worldPos();
        window_->ShowHeroMove(target, match_.HumanTitan());
    });
    subscriptions_ += window_->onCardSelected.Connect([this] { UpdateHighlight(); });
    subscriptions_ += window_->onCardUnselected.Connect([this] { UpdateHighlight(); });
    subscriptions_ +=
        match.onEntityVisible.Connect([this](MatchEntity&) { UpdateHighlight(); });  // he may appear later
    UpdateHighlight();

    MatchEntity* hero = match.HumanTitan();
    if (!hero) return;
    subscriptions_ += hero->onAttributeChanged.Connect([this](const MatchEntityAttributes& now) { CheckDanger(now); });
    subscriptions_ += match.onEntityDie.Connect([this, hero](MatchEntity& fallen) {
        if (&fallen == hero) window_->ShowDanger(false);  // the match may go on with the teammate
    });
    // The signals report only later changes, so the present state is read once here.
    CheckDanger(hero->attr);
    InitHeroState(*hero);
}

// The window may open while the hero is carrying out an order.
void HeroControl::InitHeroState(const MatchEntity& hero) {
    if (!hero.titanAttr) return;
    // A running order goes through the same handlers as a new one, which keeps walksTo_ and the
    // beacon in step. The second ground coordinate becomes z.
    const MatchTitanAttributes& order = *hero.titanAttr;
    if (order.state == MatchTitanAttributes::Walks) OnHeroOrderMove({order.targetPosX, 0, order.targetPosY});
    if (MatchEntity* target =
            order.state == MatchTitanAttributes::Attacks ? match_.FindEntityOverObjectId(order.targetId) : nullptr)
        OnHeroOrderAttack(*target);
}

void HeroControl::OnControlHero(Vec2 screenPos) {
    const MatchEntity* hero = match_.HumanTitan();
    if (!hero) return;
    // This is only logged; the order is still sent.
    if (hero->attr.health < 1 && !hero->IsDead())
        DebugLogger::LogException(Error("Trying to move hero with 0 health but not yet dead in matchState: " +
                                        std::string(EnumName(MatchManager::MatchState()))));

    const FieldTap tap(screenPos, match_, *hero);
    if (tap.meaning == FieldTap::Walk) MatchManager::HeroMove(tap.ground);
    if (tap.meaning == FieldTap::Fetch) MatchManager::HeroMove(*tap.target);
    if (tap.meaning == FieldTap::Attack) MatchManager::HeroAttack(*tap.target);
    // The hint appears only if he walks. If something else under the finger can be fetched or
    // attacked, that order counts and the foe he can't attack is ignored.
    if (tap.meaning == FieldTap::Walk && tap.isOnInvalidTarget) window_->ShowInvalidTargetAt(screenPos);
}

void HeroControl::OnHeroOrderMove(Vec3 pos) {
    walksTo_ = pos;
    window_->ShowHeroMove(pos);
}

void HeroControl::OnHeroOrderAttack(MatchEntity& target) {
    // An attack has no place to arrive at; without walksTo_, FollowWalk doesn't clear the attack
    // beacon.
    walksTo_.reset();
    window_->ShowHeroAttack(target, match_.HumanTitan());
}

void HeroControl::FollowWalk() {
    const MatchEntity* hero = match_.HumanTitan();
    if (!hero) return;
    std::optional<Vec3> goal;
    if (hero->titanAttr && hero->titanAttr->state == MatchTitanAttributes::Walks)
        goal = Vec3{hero->titanAttr->targetPosX, 0, hero->titanAttr->targetPosY};
    // A first goal counts as a turn, too. The beacon is moved only if the goal is more than 0.1
    // away from it, so an order that has already set walksTo_ isn't marked twice.
    const bool hasTurned = goal && goal != goal_, hasStopped = goal_ && !goal;
    goal_ = goal;
    // He also turns by himself, when he has driven a foe away.
    if (hasTurned && (!walksTo_ || (*goal - *walksTo_).Length() > 0.1f)) OnHeroOrderMove(*goal);
    // A large hero stops before his centre reaches the target.
    if (!walksTo_ || (!hasStopped && (hero->worldPos() - *walksTo_).Length() >= std::sqrt(0.5f))) return;
    // Reached when he has stopped or is closer than about 0.71: at an offset of 0.4 and 0.5 the
    // distance is 0.64, so the beacon goes.
    walksTo_.reset();
    window_->ClearBeacon();
}

void HeroControl::CheckDanger(const MatchEntityAttributes& hero) {
    window_->ShowDanger(hero.health > 0 && hero.IsInDanger());
}

// In the scheme selectAndPlay, the outline shows that a tap on the field moves the hero instead of playing a card.
void HeroControl::UpdateHighlight() {
    Highlight(window_->ControlScheme() == EControlScheme::selectAndPlay && window_->SelectedCardSlot() < 0);
}

void HeroControl::Highlight(bool on) {
    // highlighted_ is also the on/off state. If the hero has no view yet it stays null, and the
    // next UpdateHighlight tries again.
    if (on == static_cast<bool>(highlighted_)) return;
    if (!on) return std::exchange(highlighted_, nullptr)->RemoveOutlineColorOperation(selectColorOperation_);
    if (const MatchEntityScene* view = MatchEntityScene::Of(match_.HumanTitan())) highlighted_ = view->GetUnitSprite();
    if (highlighted_) highlighted_->AddOutlineColorOperation(selectColorOperation_);
}

}  // namespace Korrund
