#pragma once

#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

// What the player asks for by tapping something in a row of the chat. A point is where that button is on the screen.
struct ChatEvents {
    using MessageId = const std::string&;

    Corvane::Signal<> onTapped;  // before each of the others

    Corvane::Signal<MessageId, Corvane::Vec2> onInteractMessage, onAddReaction, onCopyDeck;
    Corvane::Signal<MessageId, const std::string&> onClickReaction;  // with the emote's id
    Corvane::Signal<MessageId> onAcceptDuel, onAcceptCoopMatch, onSpectateDuel, onSpectateTeamMatch;
    Corvane::Signal<MessageId, int> onJoinTeamMatch;  // 0 is the blue team
    Corvane::Signal<> onCancelDuel, onCancelTeamMatch;
    Corvane::Signal<const std::string&> onPlayerProfil;  // his id
    Corvane::Signal<EntityId> onCard;
};

}  // namespace Korrund
