#pragma once

#include <functional>

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Geometry.h"

namespace Corvane {
class Image;
class PopupSlot;
}  // namespace Corvane

// The emotes for reactions to a message, from the asset map "reactions".

namespace Korrund {

class ScreenContext;

struct ReactionCount {
    std::string id;  // id of the emote
    int count = 0;
    bool isPlayer = false;  // the player himself has reacted with it
};
std::vector<ReactionCount> CountReactions(const std::vector<Reaction>& reactions);  // in the order of their first use

// Shows the picture once the asset map is loaded. An emote that isn't in the map has none.
void ShowReactionPicture(Image& image, const std::string& emoteId);

// Lets the player pick an emote, in a popup at a point of the screen. `closed` gets its id, or an empty text.
void ShowReactions(PopupSlot& slot, const ScreenContext& context, Vec2 position,
                   std::function<void(const std::string& emoteId)> closed);

}  // namespace Korrund
