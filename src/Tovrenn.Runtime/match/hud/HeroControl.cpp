#include "Tovrenn.Runtime/match/hud/HeroControl.h"

#include "Engine/Camera.h"
#include "Engine/Screen.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {

using namespace Corvane;

namespace {

constexpr std::uint32_t walks = 1, attacks = 2;  // states of a hero

enum class TapMeaning { Nothing, Fetch, Attack, Invalid };

TapMeaning MeaningOfTapOn(const MatchEntity& entity, const MatchEntity& hero) {
    if (!entity.player || entity.IsDead()) return TapMeaning::Nothing;
    const auto* consumable = StaticDataManager::GetEntityComponent<GMatchConsumable>(entity.data.staticId);
    const bool isEnemy = entity.player->IsEnemy();
    if (!consumable && !isEnemy) return TapMeaning::Nothing;
    if (consumable && (consumable->teamSelection == "None" || (consumable->teamSelection == "Ally" && !isEnemy)))
        return TapMeaning::Fetch;
    const bool canAttack = entity.attr.targetable && std::ranges::count(hero.data.targets, entity.data.type) > 0;
    return canAttack ? TapMeaning::Attack : TapMeaning::Invalid;
}

std::optional<Vec3> GroundUnder(Vec2 screenPos) {
    const GameCamera* camera = GameCamera::Instance();
    if (!camera) return std::nullopt;
    const Vec3 from = camera->GetCam().ScreenToWorldPoint({screenPos.x, screenPos.y, 0});
    const Vec3 ahead = camera->GetCam().Eye().z;
    return ahead.y < 0 ? std::optional(from - ahead * (from.y / ahead.y)) : std::nullopt;
}

}  // namespace

HeroControl::HeroControl(Ref<MatchWindow> window, MatchGame& match) : window_(std::move(window)), match_(match) {
    subscriptions_ += MatchManager::onTick().Connect([this] { CheckArrival(); });
    subscriptions_ += MatchManager::onHeroOrderMove().Connect([this](Vec3 pos) { OnHeroOrderMove(pos); });
    subscriptions_ += MatchManager::onHeroOrderAttack().Connect([this](MatchEntity& foe) { OnHeroOrderAttack(foe); });
    subscriptions_ += MatchManager::onHeroOrderMoveTarget().Connect([this](MatchEntity& target) {
        walksTo_ = target.worldPos();
        window_->ShowHeroMove(target, match_.HumanTitan());
    });
    subscriptions_ += window_->onCardSelected.Connect([this] { UpdateHighlight(); });
    subscriptions_ += window_->onCardUnselected.Connect([this] { UpdateHighlight(); });
    subscriptions_ += match.onEntityVisible.Connect([this](MatchEntity&) { UpdateHighlight(); });  // he may come late
    UpdateHighlight();

    MatchEntity* hero = match.HumanTitan();
    if (!hero) return;
    subscriptions_ += hero->onAttributeChanged.Connect([this](const MatchEntityAttributes& now) { CheckDanger(now); });
    CheckDanger(hero->attr);
    InitHeroState(*hero);
}

// The screen may open in the middle of an order.
void HeroControl::InitHeroState(const MatchEntity& hero) {
    if (!hero.titanAttr) return;
    const MatchTitanAttributes& order = *hero.titanAttr;
    if (order.state == walks) OnHeroOrderMove({order.targetPosX, 0, order.targetPosY});
    if (MatchEntity* target = order.state == attacks ? match_.FindEntityOverObjectId(order.targetId) : nullptr)
        OnHeroOrderAttack(*target);
}

void HeroControl::OnControlHero(Vec2 screenPos) {
    const MatchEntity* hero = match_.HumanTitan();
    if (!hero) return;
    if (hero->attr.health < 1 && !hero->IsDead())
        DebugLogger::LogException(Error("Trying to move hero with 0 health but not yet dead in matchState: " +
                                        std::string(EnumName(MatchManager::MatchState()))));

    const Vec2 tap{screenPos.x, static_cast<float>(Screen::Height()) - screenPos.y};  // as the views measure
    const MatchEntity* nearest = nullptr;
    float least = 0;
    bool hitInvalid = false;
    for (const MatchEntity* entity : match_.Entities()) {
        const MatchEntityScene* view = MatchEntityScene::Of(entity);
        if (!view || !view->ScreenRect().Contains(tap)) continue;
        const TapMeaning meaning = MeaningOfTapOn(*entity, *hero);
        hitInvalid |= meaning == TapMeaning::Invalid;
        if (meaning != TapMeaning::Fetch && meaning != TapMeaning::Attack) continue;
        const float distance = (view->ScreenRect().Center() - tap).Length();
        if (!nearest || distance < least) nearest = entity, least = distance;
    }

    if (nearest && MeaningOfTapOn(*nearest, *hero) == TapMeaning::Fetch)
        MatchManager::HeroMove(*nearest);
    else if (nearest)
        MatchManager::HeroAttack(*nearest);
    else if (hitInvalid)
        window_->ShowInvalidTargetAt(screenPos);
    else if (const std::optional<Vec3> ground = GroundUnder(screenPos))
        MatchManager::HeroMove(*ground);
}

void HeroControl::OnHeroOrderMove(Vec3 pos) {
    walksTo_ = pos;
    window_->ShowHeroMove(pos);
}

void HeroControl::OnHeroOrderAttack(MatchEntity& target) {
    walksTo_.reset();
    wasWalking_ = false;
    window_->ShowHeroAttack(target, match_.HumanTitan());
}

void HeroControl::CheckArrival() {
    const MatchEntity* hero = walksTo_ ? match_.HumanTitan() : nullptr;
    if (!hero) return;
    // A broad hero stops as soon as his body touches the place.
    const bool isWalking = hero->titanAttr && hero->titanAttr->state == walks;
    const bool hasStopped = std::exchange(wasWalking_, isWalking) && !isWalking;
    if (!hasStopped && (hero->worldPos() - *walksTo_).Length() >= std::sqrt(0.5f)) return;
    wasWalking_ = false;
    walksTo_.reset();
    window_->ClearBeacon();
}

void HeroControl::CheckDanger(const MatchEntityAttributes& hero) {
    window_->ShowDanger(hero.maxhealth > 0 &&
                        static_cast<float>(hero.health) / static_cast<float>(hero.maxhealth) <= 0.4f);
}

// Where a tap on the field plays the selected card, the outline tells that it would now lead the hero.
void HeroControl::UpdateHighlight() {
    Highlight(window_->ControlScheme() == EControlScheme::selectAndPlay && window_->SelectedCardSlot() < 0);
}

void HeroControl::Highlight(bool on) {
    if (on == static_cast<bool>(highlighted_)) return;
    if (!on) return std::exchange(highlighted_, nullptr)->RemoveOutlineColorOperation(selectColorOperation_);
    if (const MatchEntityScene* view = MatchEntityScene::Of(match_.HumanTitan())) highlighted_ = view->GetUnitSprite();
    if (highlighted_) highlighted_->AddOutlineColorOperation(selectColorOperation_);
}

}  // namespace Korrund
