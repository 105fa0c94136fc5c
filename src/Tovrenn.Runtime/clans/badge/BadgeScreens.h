#pragma once

#include "Tovrenn.Runtime/clans/badge/BadgeCatalogue.h"

namespace Corvane {
class PopupSlot;
}

namespace Korrund {

class ScreenContext;

// Lets the player change a badge. `applied` isn't called when he leaves it as it was. Frames and symbols can only be
// chosen for a clan that exists: while he founds one, asking for them closes the editor.
void ShowBadgeEditor(Corvane::PopupSlot& slot, const ScreenContext& context, BadgeCatalogue catalogue, ClanBadge badge,
                     std::function<void(const ClanBadge&)> applied);

// `chosen` gets the id of one that isn't locked.
void ShowBadgePicker(Corvane::PopupSlot& slot, const ScreenContext& context, BadgePartKind kind,
                     std::vector<BadgePart> parts, ClanLogoConfiguration colors,
                     std::function<void(const std::string& id)> chosen);

}  // namespace Korrund
