#pragma once

#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

// Events for taps in the chat's rows. A Vec2 is the position of the tapped button on the screen.
struct ChatEvents {
    using MessageId = const std::string&;

    Corvane::Signal<> onTapped;  // sent before each of the other events

    Corvane::Signal<MessageId, Corvane::Vec2> onInteractMessage, onAddReaction, onCopyDeck;
    Corvane::Signal<MessageId, const std::string&> onClickReaction;  // gets the emote's id
    Corvane::Signal<MessageId> onAcceptDuel, onAcceptCoopMatch, onSpectateDuel, onSpectateTeamMatch;
    Corvane::Signal<MessageId, int> onJoinTeamMatch;  // team 0 is blue
    Corvane::Signal<> onCancelDuel, onCancelTeamMatch;
    Corvane::Signal<const std::string&> onPlayerProfil;  // gets the player's id
    Corvane::Signal<EntityId> onCard;
};

}  // namespace Korrund
