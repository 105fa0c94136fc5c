#pragma once

#include "Tovrenn.Runtime/clans/badge/BadgeCatalogue.h"

namespace Corvane {
class PopupSlot;
}

namespace Korrund {

class ScreenContext;

// Lets the player edit a badge. `applied` isn't called when nothing has changed. Frames and symbols can only be chosen
// for an existing clan: while the player founds one, the editor has no buttons for them.
void ShowBadgeEditor(PopupSlot& slot, const ScreenContext& context, BadgeCatalogue catalogue, ClanBadge badge,
                     std::function<void(const ClanBadge&)> applied);

// `chosen` gets the id of an unlocked part.
void ShowBadgePicker(PopupSlot& slot, const ScreenContext& context, BadgePartKind kind, std::vector<BadgePart> parts,
                     ClanLogoConfiguration colors, std::function<void(const std::string& id)> chosen);

}  // namespace Korrund
