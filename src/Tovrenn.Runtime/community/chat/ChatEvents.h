#pragma once

#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

// Events for taps in the chat's rows. A Vec2 is the position of the tapped button on the screen.
struct ChatEvents {
    using MessageId = const std::string&;

    Signal<> onTapped;  // sent before each of the other events

    Signal<MessageId, Vec2> onInteractMessage, onAddReaction, onCopyDeck;
    Signal<MessageId, const std::string&> onClickReaction;  // gets the emote's id
    Signal<MessageId> onAcceptDuel, onAcceptCoopMatch, onSpectateDuel, onSpectateTeamMatch;
    Signal<MessageId, int> onJoinTeamMatch;  // team 0 is blue
    Signal<> onCancelDuel, onCancelTeamMatch;
    Signal<const std::string&> onPlayerProfil;  // gets the player's id
    Signal<EntityId> onCard;
};

}  // namespace Korrund
