#pragma once

#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

// The state of MatchManager. Only its own sources include this.
struct BridgeState {
    EMatchState state = EMatchState::Lobby;
    EMatchCombatState mode = EMatchCombatState::Normal;
    int matches = 0;  // number of matches followed so far
    int stateOf = 0;  // number of the match that `state` was last reported for
    MatchTickData tick;
    bool hasTicked = false;
    bool isReplaying = false;
    Ref<SceneObject> recordPlayer;  // set while a replay has records left
    std::optional<MatchResultData> result;
    std::optional<MatchManager::Hand> cards;
    bool shouldUpdateCards = false;  // update them with the next tick

    Signal<EMatchState> onStateChanged;
    Signal<EMatchCombatState> onMatchModeChanged;
    Signal<> onTick, onCardDeckUpdate;
    Signal<MatchEntity&> onHideEntity, onHeroOrderMoveTarget, onHeroOrderAttack;
    Signal<std::uint32_t, MatchEntity&> onDamage;
    Signal<Vec3, float> onAreaDamage;
    Signal<MatchPlayer&, const std::string&> onMessage;
    Signal<std::uint64_t, EntityId, Vec2> onCardPlayed;
    Signal<int, Vec2> onPlaceCard;
    Signal<int> onHideCard;
    Signal<const std::vector<std::uint8_t>&> onTeamMessage;
    Signal<Vec3> onHeroOrderMove;
    Subscription ticks;    // of the match on the screen
    Subscriptions orders;  // orders for the hero that wait for their result
};

BridgeState& Bridge();
void ForgetPhase();                         // resets the phase, as before any match
MatchEntity* FindEntity(std::uint64_t id);  // of the match on the screen

}  // namespace Korrund
