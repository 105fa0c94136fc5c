#pragma once

#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

namespace Korrund {

class ICardManager;
struct MetaPlayerData;

// A hero whom the player owns. Level and experience are shown once he has come far enough for mastery.
HeroData OwnHeroPortrait(ICardManager& cards, const MetaPlayerData& player, EntityId heroId, EntityId skinId);

}  // namespace Korrund
