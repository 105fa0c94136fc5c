#pragma once

#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

namespace Korrund {

class ICardManager;
struct MetaPlayerData;

// Portrait data of a hero whom the player owns. Level and experience are shown once the player has unlocked mastery.
HeroData OwnHeroPortrait(ICardManager& cards, const MetaPlayerData& player, EntityId heroId, EntityId skinId);

}  // namespace Korrund
