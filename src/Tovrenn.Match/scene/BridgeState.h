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
    Corvane::Ref<Corvane::SceneObject> recordPlayer;  // while a replay has records left
    std::optional<MatchResultData> result;
    std::optional<MatchManager::Hand> cards;
    bool shouldUpdateCards = false;  // update them with the next tick

    Corvane::Signal<EMatchState> onStateChanged;
    Corvane::Signal<EMatchCombatState> onMatchModeChanged;
    Corvane::Signal<> onTick, onCardDeckUpdate;
    Corvane::Signal<MatchEntity&> onHideEntity, onHeroOrderMoveTarget, onHeroOrderAttack;
    Corvane::Signal<std::uint32_t, MatchEntity&> onDamage;
    Corvane::Signal<Corvane::Vec3, float> onAreaDamage;
    Corvane::Signal<MatchPlayer&, const std::string&> onMessage;
    Corvane::Signal<std::uint64_t, EntityId, Corvane::Vec2> onCardPlayed;
    Corvane::Signal<int, Corvane::Vec2> onPlaceCard;
    Corvane::Signal<int> onHideCard;
    Corvane::Signal<const std::vector<std::uint8_t>&> onTeamMessage;
    Corvane::Signal<Corvane::Vec3> onHeroOrderMove;
    Corvane::Subscription ticks;    // of the match on the screen
    Corvane::Subscriptions orders;  // orders for the hero that wait for their result
};

BridgeState& Bridge();
void ForgetPhase();                         // resets the phase, as before any match
MatchEntity* FindEntity(std::uint64_t id);  // of the match on the screen

}  // namespace Korrund
