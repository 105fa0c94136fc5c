// Actions of the player and the scenario in the match of a FakeMatchManager.
#include <limits>

#include "Engine/Scenes.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchPresenter.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

// Stays in the middle of several entities, and is destroyed with the last of them.
class AverageEntityPosition : public Component {
public:
    // Null entries are skipped. Shared ownership keeps each entity in memory while this component
    // follows it, even if the match has already dropped it.
    explicit AverageEntityPosition(const std::vector<MatchEntity*>& entities) {
        for (MatchEntity* entity : entities)
            if (entity) entities_.push_back(entity->shared_from_this());
    }
    void LateUpdate() {
        // Whoever has died or left the match is removed before averaging, so the divisor below is
        // at least 1. With units at x = 2 and x = 6 the object stands at 4; when the second one
        // dies, it moves to 2 in the next call.
        std::erase_if(entities_, [](const auto& entity) { return entity->IsDead() || !entity->Match(); });
        if (entities_.empty()) return Object().Destroy();
        Vec3 sum;
        for (const auto& entity : entities_) sum = sum + entity->worldPos();
        Object().Place().SetPosition(sum * (1 / static_cast<float>(entities_.size())));
    }

private:
    std::vector<std::shared_ptr<MatchEntity>> entities_;
};

// The entity must belong to a player, as its player is used without a check.
void MakeHeroOfItsPlayer(MatchEntity& entity) {
    entity.player->data.titanObjId = entity.data.objectId;
    entity.player->ClearTitan();
}

EntityId CardOf(const MatchEntity* entity) {
    return entity ? StaticDataManager::GetCardForMatchObject(entity->data.staticId) : NoEntity;
}

}  // namespace

// --- cards

CardPlay FakeMatchManager::OnPlayCard(int slot, Vec3 worldPos) {
    // No match or no card in the slot ends the play before anything is paid or drawn.
    const MatchCardData* card = match_ ? deck_.At(slot) : nullptr;
    if (!card) return {SpawnCardResult::invalidSlot};
    const auto cost = static_cast<float>(card->commandPoints);
    // The result also carries the missing points plus a margin of 0.1: a card for 4 with 3.5
    // points in hand gives 0.6.
    if (commandPoints_ < cost) return {SpawnCardResult::soonEnoughEnergy, cost - commandPoints_ + 0.1f};

    // The field is flat, so the height of worldPos is dropped and its z becomes the second
    // coordinate. The slot is refilled only further down, because card still refers to what lies
    // in it.
    match_->PlayCard(card->staticId, {worldPos.x, worldPos.z}, match_->Side(false), true, GetCardLevel(card->staticId));
    commandPoints_ -= cost;
    deck_.Replace(slot);
    deckChanged_ = true;
    return {SpawnCardResult::success};
}

// A card with a unit is placed at the hero; a spell is placed at the enemy nearest to him.
CardPlay FakeMatchManager::OnAutoPlaceCard(int slot) {
    const MatchCardData* data = deck_.At(slot);
    if (!data) return {SpawnCardResult::invalidSlot};
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(data->staticId);
    const MatchEntity* target = controlledEntity_;
    // A card whose matchObj has no GMatchObj component counts as a spell. Without a controlled
    // hero both kinds of card end up with no target and are refused below.
    if (target && !StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj))
        target = GetClosestTargetableEnemy(target->pos);
    constexpr float nowhere = std::numeric_limits<float>::infinity();
    if (!target) return {SpawnCardResult::invalidPosition, 0, {nowhere, nowhere, nowhere}};
    const Vec3 place = target->worldPos();
    // OnPlayCard is virtual, so the rules of a derived class apply to automatic placement too. The
    // place is added to the result even if the play was refused, for example for lack of points.
    CardPlay play = OnPlayCard(slot, place);
    play.worldPos = place;
    return play;
}

void FakeMatchManager::ConfigureGridForCard(GameGrid& gameGrid, int slotIndex) const {
    const MatchCardData* data = deck_.At(slotIndex);
    if (!data) return;
    std::vector<AreaType> blocked;
    // The guards are asked on each call, so an area opens the next time the grid is configured
    // after its guard has died. An area without a registered guard isn't in this list.
    for (const auto& [area, guard] : areaTargets_)
        if (!guard->IsDead()) blocked.push_back(area);
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(data->staticId);
    gameGrid.SetUpBlockedArea(card->enemyAreaCheck, card->lvlVolCheck, blocked);
}

void FakeMatchManager::PlayCard(EntityId cardId, Vec2 pos, bool enemy, bool seek) {
    // Unlike OnPlayCard, this costs no command points, leaves the hand alone and doesn't ask
    // GetCardLevel: -1 selects the default level.
    match_->PlayCard(cardId, pos, match_->Side(enemy), seek, -1);
}

// --- units

MatchEntity* FakeMatchManager::CreateAndSpawnUnit(EntityId index, Vec2 spawnPos, bool enemy, int rarity,
                                                  std::uint32_t level) {
    // Rarity affects the unit only through this modifier; the level itself is passed on as well.
    const float levelModifier = StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), rarity);
    return match_->CreateAndSpawnEntity(index, spawnPos, levelModifier, level, match_->Side(enemy));
}

MatchEntity* FakeMatchManager::GetClosestTargetableEnemy(Vec2 pos) const {
    return match_->Game().GetClosestTargetableEnemy(pos);
}

void FakeMatchManager::SetVictoryTarget(MatchEntity& entity) {
    MakeHeroOfItsPlayer(*(winTarget_ = &entity));
    // A target can be set before a window exists, and then nothing is marked here. The presenter
    // is stored as a PresenterBase, and the cast to a reference throws if it doesn't implement
    // IFakeMatchPresenter.
    if (presenter_) dynamic_cast<IFakeMatchPresenter&>(*presenter_).MarkAsHero(entity);
}

void FakeMatchManager::SetDefeatTarget(MatchEntity& entity) {
    MakeHeroOfItsPlayer(*(defeatTarget_ = &entity));
    if (presenter_) dynamic_cast<IFakeMatchPresenter&>(*presenter_).MarkAsHero(entity);
}

void FakeMatchManager::SetControlledEntity(MatchEntity& entity) {
    // The controlled hero is also the one whose fall counts as the defeat. A later SetDefeatTarget
    // can replace that role without changing who is controlled.
    SetDefeatTarget(entity);
    controlledEntity_ = &entity;
    // Sent last, so that listeners who read ControlledEntity() get the new hero.
    onControlledEntityChanged();
}

void FakeMatchManager::UpdateCameraTarget() {
    if (cameraTargets_.empty()) return;
    const MatchEntity* first = cameraTargets_.front();
    // A null first entry discards the whole request, since the camera offset is derived from the
    // first entity.
    if (!first) return cameraTargets_.clear();
    const MatchEntityScene* view = MatchEntityScene::Of(first);
    GameCamera* camera = GameCamera::Instance();
    // The list is kept when the entity's view or the camera isn't there yet, so a later call tries
    // again.
    if (!view || !camera) return;
    // With a statusBarOffset of 2, team 0 gets -5 - 1.4 = -6.4 and any other team 5 - 1.4 = 3.6.
    if (first->player)
        camera->targetOffset = {0, 0, (first->player->data.teamId == 0 ? -5.0f : 5.0f) - 0.7f * view->statusBarOffset};
    camera->cameraTarget = &Object().OwnScene().AddObject("CameraTarget");
    // The exchange empties the list, so one request creates one object. Calling LateUpdate at once
    // puts it between the entities before the camera can follow it to its initial position.
    camera->cameraTarget->Add<AverageEntityPosition>(std::exchange(cameraTargets_, {})).LateUpdate();
}

// --- windows

void FakeMatchManager::SetShowCards(bool shown) {
    // Remembered even without a window, because a training window reads it when it opens.
    showCards_ = shown;
    if (FakeMatchPresenter* window = WindowPresenter()) window->SetShowCards(shown);
}

void FakeMatchManager::SetInteractive(bool interactive) {
    // Only a real change is passed on, and interactive_ already has the new value by then.
    if (std::exchange(interactive_, interactive) != interactive) OnInterativityChanged(interactive);
}

void FakeMatchManager::OnInterativityChanged(bool interactable) {
    if (FakeMatchPresenter* window = WindowPresenter()) window->SetInteractable(interactable);
}

void FakeMatchManager::Say(MatchEntity* entity, const std::string& sentence) {
    if (FakeMatchPresenter* window = WindowPresenter(); window && entity) window->Say(*entity, sentence);
}

std::string FakeMatchManager::PlayerName() const {
    return controlledEntity_ ? controlledEntity_->data.assetId : "Player";
}

std::string FakeMatchManager::OpponantName() const {
    return winTarget_ ? winTarget_->data.assetId : "Opponant";
}

FakeMatchResult FakeMatchManager::GetMatchResult() const {
    constexpr int allStars = 3;
    // After a victory the loser is the opponent's target, otherwise the player's. Win() and Lose()
    // can end a match while both live, so his death is checked separately from the score, which is
    // 3:0 or 0:3.
    const MatchEntity* losing = hasWon_ ? winTarget_ : defeatTarget_;
    return {.playerName = PlayerName(),
            .opponantName = OpponantName(),
            .playerHero = CardOf(controlledEntity_),
            .opponantHero = CardOf(winTarget_),
            .playerScore = hasWon_ ? allStars : 0,
            .opponantScore = hasWon_ ? 0 : allStars,
            .won = hasWon_,
            .heroFell = losing && losing->IsDead()};
}

}  // namespace Korrund
