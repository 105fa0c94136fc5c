/*
 * Runs a match's clock and keeps track of who and what is in it. Registering an entity or
 * deployment links it with its owner, tells the feed and, while the scene is visible, loads its
 * view; unregistering undoes the link. Plain pointer lists hold what is present, while the
 * shared_ptr lists keep removed objects alive until CleanUp. Players must be registered before
 * their objects, or these find no owner.
 */
#include "Tovrenn.Match/model/MatchGame.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

std::unique_ptr<MatchGame> matchOnScreen;
IEntityViews* viewsOnScreen = nullptr;

}  // namespace

MatchGame* MatchGame::Instance() {
    return matchOnScreen.get();
}

MatchGame& MatchGame::CreateMatchInstance(MatchInstanceData data) {
    FreeInstance();
    matchOnScreen = std::make_unique<MatchGame>(std::move(data));
    // viewsOnScreen is kept apart from the match, so the next match gets the same views. It is
    // null until SetViewsOnScreen sets it.
    matchOnScreen->SetViews(viewsOnScreen);
    return *matchOnScreen;
}

void MatchGame::FreeInstance() {
    if (matchOnScreen) matchOnScreen->CleanUp();  // listeners to its end may still use it
    matchOnScreen.reset();
}

void MatchGame::SetViewsOnScreen(IEntityViews* views) {
    viewsOnScreen = views;
    if (matchOnScreen) matchOnScreen->SetViews(views);
}

MatchGame::MatchGame(MatchInstanceData data) : Data(std::move(data)) {}

MatchGame::~MatchGame() {
    CleanUp();
}

void MatchGame::CleanUp() {
    // Cleared first, so the feed hears nothing of the removals below, while listeners to onEnd
    // still find everything registered.
    feed_ = nullptr;
    onEnd();
    while (!entityList_.empty()) UnregisterEntity(*entityList_.back());
    while (!deployments_.empty()) UnregisterDeployment(*deployments_.front());
    while (!players_.empty()) UnregisterPlayer(*players_.front());

    // Other code may keep an entity alive, but not the entities that it refers to.
    for (const auto& entity : allEntities_) entity->LeaveMatch();
    for (const auto& deployment : allDeployments_) {
        deployment->CancelLoading();
        deployment->match_ = nullptr;
    }
    // Players hold plain pointers to their entities and deployments, which would dangle in a
    // player that outlives them.
    for (const auto& player : allPlayers_) {
        player->match_ = nullptr;
        player->titan_ = nullptr;
        player->entities.clear();
        player->deployments.clear();
    }
    skills_.Clear();
    allEntities_.clear();
    allDeployments_.clear();
    allPlayers_.clear();
}

void MatchGame::ReportTo(IMatchFeed* feed) {
    feed_ = feed;
    if (feed) feed->ShowInstance(*this);
}

// --- the clock

void MatchGame::Tick(const MatchTickData& tick) {
    // Stored before the feed and the listeners run, so that they work with the new tick. Entities
    // follow last, so places set during onTick enter the motion in the same tick.
    tick_ = tick;
    hasTicked_ = true;
    if (feed_) feed_->Tick(*this);
    onTick();
    OnTickLogic(tick_.deltaTime);
}

void MatchGame::OnTickLogic(float deltaTime) {
    // Goes by index, because an entity added meanwhile may move the list's storage. One that is
    // removed during its own turn makes the next one miss this tick.
    for (std::size_t i = 0; i < entityList_.size(); i++) entityList_[i]->OnTickLogic(deltaTime);
    if (views_) views_->Arrange(entityList_, deltaTime);
}

// --- who and what comes and goes

void MatchGame::RegisterPlayer(MatchPlayer& player) {
    sideTowers_.push_back(StaticDataManager::SideTower(static_cast<int>(player.data.level)));
    if (!human_ && player.data.isHuman) human_ = &player;
    if (Data.optInKi && player.IsAI()) {
        // An AI player called "Alpha" becomes "[BOT] Alpha". A name that has the prefix is left
        // alone, so it isn't added twice. AddPlayer comes later and gives the feed the changed
        // data.
        const std::string name = player.data.GetName();
        if (name != "Trainer" && !name.starts_with("[BOT]")) player.data.name = "[BOT] " + name;
    }
    players_.push_back(&player);
    allPlayers_.push_back(player.shared_from_this());
    if (feed_) feed_->AddPlayer(player);
}

void MatchGame::UnregisterPlayer(MatchPlayer& player) {
    if (human_ == &player) human_ = nullptr;
    std::erase(players_, &player);
    if (feed_) feed_->RemPlayer(player);
}

void MatchGame::RegisterDeployment(MatchDeployment& deployment) {
    deployments_.push_back(&deployment);
    allDeployments_.push_back(deployment.shared_from_this());
    if (MatchPlayer* owner = FindPlayerByOwnerId(deployment.data->playerId)) {
        deployment.player = owner->shared_from_this();
        owner->deployments.push_back(&deployment);
    }
    if (feed_) feed_->ShowDeployment(deployment);
    if (sceneIsVisible_) deployment.ShowScene();
}

void MatchGame::UnregisterDeployment(MatchDeployment& deployment) {
    if (sceneIsVisible_) deployment.HideScene(false);
    if (deployment.player) std::erase(deployment.player->deployments, &deployment);
    deployment.player = nullptr;
    std::erase(deployments_, &deployment);
    if (feed_) feed_->HideDeployment(deployment);
}

void MatchGame::RegisterEntity(MatchEntity& entity) {
    entity.isInMatch_ = true;
    entities_[entity.ctrlId] = &entity;
    entityList_.push_back(&entity);
    allEntities_.push_back(entity.shared_from_this());
    if (MatchPlayer* owner = FindPlayerByOwnerId(entity.data.playerId)) {
        entity.player = owner->shared_from_this();
        owner->entities.push_back(&entity);
    }
    if (feed_) feed_->ShowEntity(entity);
    // An entity without an asset is answered at once, so onEntityVisible can come before
    // onEntityAdded.
    if (sceneIsVisible_) LoadView(entity);
    onEntityAdded(entity);
}

void MatchGame::UnregisterEntity(MatchEntity& entity) {
    if (!entity.isInMatch_) return;
    if (sceneIsVisible_) {
        // In the Result state the views stay on the field; only loading and skills are stopped.
        if (state == EMatchState::Result)
            entity.Stop();
        else
            entity.HideScene(false);
    }
    // entity.player itself stays set, so the owner can still be read after the removal.
    if (entity.player) std::erase(entity.player->entities, &entity);
    // Must change together with entityList_: CleanUp repeats until that list is empty, and a
    // listed entity without this flag would return early above and never leave it.
    entity.isInMatch_ = false;
    entities_.erase(entity.ctrlId);
    std::erase(entityList_, &entity);
    if (feed_) feed_->HideEntity(entity);
    onEntityRemoved(entity);
}

MatchSpectator& MatchGame::AddSpectator(std::uint64_t id, MatchSpectatorData data) {
    // Each spectator is allocated on its own, so the returned reference holds while the vector
    // grows, until RemSpectator.
    spectators_.push_back(std::make_unique<MatchSpectator>(MatchSpectator{id, std::move(data)}));
    MatchSpectator& spectator = *spectators_.back();
    onSpectatorAdded(spectator);
    return spectator;
}

void MatchGame::RemSpectator(std::uint64_t id) {
    const auto found = std::ranges::find(spectators_, id, &MatchSpectator::ctrlId);
    if (found == spectators_.end()) return;
    // Moved out first, so listeners find the spectator gone from the list but still alive.
    const std::unique_ptr<MatchSpectator> gone = std::move(*found);
    spectators_.erase(found);
    onSpectatorRemoved(*gone);
}

// --- whether it is shown

void MatchGame::LoadView(MatchEntity& entity) {
    // The captured reference holds because allEntities_ owns the entity until CleanUp, where
    // LeaveMatch cancels the loading first.
    entity.ShowScene([this, &entity] { onEntityVisible(entity); });
}

void MatchGame::ShowScene() {
    if (!sceneIsVisible_) {
        // Works on a copy, because a completion may run at once and its listeners may add or
        // remove entities.
        const std::vector<MatchEntity*> all = entityList_;
        for (MatchEntity* entity : all)
            if (!entity->player || entity->player->data.titanObjId != entity->data.objectId) LoadView(*entity);
    }
    sceneIsVisible_ = true;
    onVisibilityChanged(true);
}

void MatchGame::ShowHeroes() {
    if (!sceneIsVisible_) return;
    for (const MatchPlayer* player : players_)
        if (MatchEntity* hero = FindEntityOverObjectId(player->data.titanObjId)) LoadView(*hero);
}

void MatchGame::HideScene() {
    if (!sceneIsVisible_) return;
    // Forced, so that the views of dead entities go back to the pool too.
    for (MatchEntity* entity : entityList_) entity->HideScene(true);
    for (MatchDeployment* deployment : deployments_) deployment->HideScene(true);
    sceneIsVisible_ = false;
    onVisibilityChanged(false);
}

}  // namespace Korrund
