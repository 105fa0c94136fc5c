/*
 * Ties a player to its match and answers questions about his units and side. Setup registers him
 * with the match and Discard takes him out again; side and colour are worked out anew on each call
 * from the match's state.
 */
#include "Tovrenn.Match/model/MatchPlayer.h"

#include <algorithm>
#include <utility>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"

namespace Korrund {

void MatchPlayer::Setup(MatchGame& match, std::uint64_t id, MatchPlayerData playerData) {
    match_ = &match;
    ctrlId = id;
    data = std::move(playerData);
    // Comes last, because the match is handed this player and may read the id and data set above.
    match.RegisterPlayer(*this);
}

void MatchPlayer::Discard() {
    if (match_) match_->UnregisterPlayer(*this);
    entities.clear();
}

MatchEntity* MatchPlayer::Titan() {
    // Only a hit is cached; while the hero is missing, each call searches again. ClearTitan drops
    // the cached pointer.
    if (!titan_) titan_ = GetEntityByObjectId(data.titanObjId);
    return titan_;
}

MatchEntity* MatchPlayer::GetEntityByObjectId(std::uint64_t objectId) const {
    const auto found = std::ranges::find_if(entities, [&](auto* entity) { return entity->data.objectId == objectId; });
    return found == entities.end() ? nullptr : *found;
}

void MatchPlayer::KillRemainingUnits(double time, EntityId staticId) {
    // Walks a copy, so that a unit leaving the list as it dies doesn't upset the loop.
    const std::vector<MatchEntity*> all = entities;
    for (MatchEntity* entity : all)
        if (entity->data.staticId == staticId) entity->Die(time);
}

bool MatchPlayer::IsEnemy() const {
    // Outside a match there are no teams to compare, so everyone but the human counts as an enemy.
    return match_ ? !match_->IsTeamB(this) : !data.isHuman;
}

Color MatchPlayer::GetColor() const {
    if (IsEnemy()) return TopPlayerColor;
    return match_ && match_->IsAlly(this) ? AllyColor : BottomPlayerColor;
}

}  // namespace Korrund
