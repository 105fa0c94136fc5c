#pragma once

#include <functional>

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Geometry.h"

namespace Corvane {
class Image;
class PopupSlot;
}  // namespace Corvane

// The emotes that members answer a message with: those of the asset map "reactions".

namespace Korrund {

class ScreenContext;

struct ReactionCount {
    std::string id;  // of the emote
    int count = 0;
    bool isPlayer = false;  // he is one of them
};
std::vector<ReactionCount> CountReactions(const std::vector<Reaction>& reactions);  // as they first occur

// Once the map is there. An emote that it lacks has no picture.
void ShowReactionPicture(Corvane::Image& image, const std::string& emoteId);

// Lets the player pick one, beside a point of the screen. `closed` gets its id, or an empty text.
void ShowReactions(Corvane::PopupSlot& slot, const ScreenContext& context, Corvane::Vec2 position,
                   std::function<void(const std::string& emoteId)> closed);

}  // namespace Korrund
