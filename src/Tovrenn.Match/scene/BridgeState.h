#pragma once

#include "Tovrenn.Match/scene/MatchManager.h"

namespace Korrund {

// What MatchManager knows. For its own files only.
struct BridgeState {
    EMatchState state = EMatchState::Lobby;
    EMatchCombatState mode = EMatchCombatState::Normal;
    int matches = 0;  // counts those that were followed
    int stateOf = 0;  // the one that `state` was last reported for
    MatchTickData tick;
    bool hasTicked = false;
    bool isReplaying = false;
    Corvane::Ref<Corvane::SceneObject> recordPlayer;  // while a replay has records left
    std::optional<MatchResultData> result;
    std::optional<MatchManager::Hand> cards;
    bool shouldUpdateCards = false;  // with the next tick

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
    Corvane::Subscriptions orders;  // for the hero, until they are answered
};

BridgeState& Bridge();
void ForgetPhase();                         // as before any match
MatchEntity* FindEntity(std::uint64_t id);  // of the match on the screen

}  // namespace Korrund
