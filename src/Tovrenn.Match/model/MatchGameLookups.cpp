// Look-ups of entities and players.

#include <algorithm>
#include <limits>

#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// --- entities

MatchEntity* MatchGame::FindEntity(std::uint64_t id) const {
    // The look-up runs first, but its result counts only for a non-zero id, so 0 gives null
    // whatever the map holds.
    const auto found = entities_.find(id);
    return id && found != entities_.end() ? found->second : nullptr;
}

MatchEntity* MatchGame::FindEntityOverObjectId(std::uint64_t objectId) const {
    // Without this test, 0 would match the first entity whose objectId is 0. The list is walked
    // from the oldest entity on.
    if (objectId)
        for (MatchEntity* entity : entityList_)
            if (entity->data.objectId == objectId) return entity;
    return nullptr;
}

MatchDeployment* MatchGame::FindDeployment(std::uint64_t id) const {
    if (id)
        for (MatchDeployment* deployment : deployments_)
            if (deployment->ctrlId == id) return deployment;
    return nullptr;
}

// Entities without a player belong to neither side and are left out for both values of isEnemy.
// The side comes from MatchPlayer::IsEnemy, which asks this match's IsTeamB, so it is relative to
// the local side. The result keeps the order of entityList_, oldest first, and is empty when
// nothing fits.
std::vector<MatchEntity*> MatchGame::GetMatchEntityByStaticId(EntityId staticId, bool isEnemy) const {
    std::vector<MatchEntity*> found;
    for (MatchEntity* entity : entityList_)
        if (entity->data.staticId == staticId && entity->player && entity->player->IsEnemy() == isEnemy)
            found.push_back(entity);
    return found;
}

std::vector<MatchEntity*> MatchGame::GetEnemyTowers() const {
    return GetMatchEntityByStaticId(StaticDataManager::SideTower(0), true);
}

std::vector<MatchEntity*> MatchGame::GetPlayerTowers() const {
    return GetMatchEntityByStaticId(StaticDataManager::SideTower(0), false);
}

// Linear search by straight distance; null when no enemy can be targeted.
MatchEntity* MatchGame::GetClosestTargetableEnemy(Vec2 position) const {
    MatchEntity* closest = nullptr;
    float closestDistance = std::numeric_limits<float>::max();
    for (MatchEntity* entity : entityList_) {
        if (!entity->attr.targetable || !entity->player || !entity->player->IsEnemy()) continue;
        const float distance = (entity->pos - position).Length();
        // With >= an equal distance doesn't replace the earlier find, so of two enemies both 3
        // units away the older one wins.
        if (distance >= closestDistance) continue;
        closest = entity;
        closestDistance = distance;
    }
    return closest;
}

// An entity is a titan when its objectId is the titanObjId of some player on either side.
bool MatchGame::IsTitan(const MatchEntity& entity) const {
    return std::ranges::any_of(players_, [&](auto* player) { return player->data.titanObjId == entity.data.objectId; });
}

// Compares static ids, not single entities: everything built from a listed static id counts.
bool MatchGame::IsSideTower(const MatchEntity& entity) const {
    return std::ranges::find(sideTowers_, entity.data.staticId) != sideTowers_.end();
}

// Adds up the entity lists of the team's players, so entities without a player aren't counted.
int MatchGame::GetTeamEntityCount(std::uint32_t teamId) const {
    int count = 0;
    for (const MatchPlayer* player : players_)
        if (player->data.teamId == teamId) count += player->EntityCount();
    return count;
}

// --- players

MatchPlayer* MatchGame::FindPlayerByCtrlId(std::uint64_t id) const {
    for (MatchPlayer* player : players_)
        if (player->ctrlId == id) return player;
    return nullptr;
}

MatchPlayer* MatchGame::FindPlayerByOwnerId(std::uint64_t owner) const {
    for (MatchPlayer* player : players_)
        if (player->data.owner == owner) return player;
    return nullptr;
}

MatchEntity* MatchGame::HumanTitan() const {
    return human_ ? human_->Titan() : nullptr;
}

std::vector<MatchPlayer*> MatchGame::GetTeam(std::uint32_t teamId) const {
    std::vector<MatchPlayer*> team;
    for (MatchPlayer* player : players_)
        if (player->data.teamId == teamId) team.push_back(player);
    return team;
}

std::vector<MatchPlayer*> MatchGame::GetOpponantTeam() const {
    std::vector<MatchPlayer*> team;
    for (MatchPlayer* player : players_)
        if (!IsTeamB(player)) team.push_back(player);
    return team;
}

// The first opponent in order of arrival; with two opponents the later one is never returned here.
MatchPlayer* MatchGame::GetOpponantPlayer() const {
    for (MatchPlayer* player : players_)
        if (!IsTeamB(player)) return player;
    return nullptr;
}

MatchEntity* MatchGame::GetOpponantTitan() const {
    const MatchPlayer* opponant = GetOpponantPlayer();
    // Searches the whole field by objectId instead of using the player's cached titan, so it is
    // null while that hero isn't in entityList_.
    return opponant ? FindEntityOverObjectId(opponant->data.titanObjId) : nullptr;
}

MatchPlayer* MatchGame::GetTeammate() const {
    // A teammate exists only relative to the human player, so spectators get null. The ctrlId
    // comparison keeps the human from being found as his own teammate.
    if (human_)
        for (MatchPlayer* player : players_)
            if (player->data.teamId == human_->data.teamId && player->ctrlId != human_->ctrlId) return player;
    return nullptr;
}

bool MatchGame::IsTeamB(const MatchPlayer* player) const {
    if (!player) return false;
    // The isHuman test makes the human count as team B even while human_ is not set. Otherwise his
    // team decides: with a human in team 1, all of team 1 is team B; with no human, team 0 is.
    return player->data.isHuman || player->data.teamId == (human_ ? human_->data.teamId : 0);
}

bool MatchGame::IsTeamB(std::uint64_t owner) const {
    // An unknown owner becomes a null player and so is not team B.
    return IsTeamB(FindPlayerByOwnerId(owner));
}

// An ally is a player of the local side other than its main player. With a human, that is everyone
// else in his team. Without one, the first of the team to arrive is the main player: if P (team
// 0), Q (team 1) and R (team 0) arrive in this order, only R is an ally.
bool MatchGame::IsAlly(const MatchPlayer* player) const {
    if (!player || player->data.isHuman || !IsTeamB(player)) return false;
    if (human_) return true;
    for (const MatchPlayer* first : players_)
        if (first->data.teamId == player->data.teamId) return first != player;
    return false;
}

// --- spectators

MatchSpectator* MatchGame::FindSpectatorByCtrlId(std::uint64_t id) const {
    // The match keeps ownership; callers get a plain pointer, or null for an unknown id.
    for (const auto& spectator : spectators_)
        if (spectator->ctrlId == id) return spectator.get();
    return nullptr;
}

MatchSpectator* MatchGame::FindSpectatorByOwnerId(std::uint64_t owner) const {
    for (const auto& spectator : spectators_)
        if (spectator->data.owner == owner) return spectator.get();
    return nullptr;
}

}  // namespace Korrund
