#pragma once

#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Enum.h"

// The kind of a reward, which decides how it is displayed.

namespace Korrund {

ENUM(ERewardType, none, gold, gems, card, chest, emote, skin, avatar, heroTokens, attribute, visual)

ERewardType GetRewardType(EntityId id);  // logs an error when the item isn't a reward

// Empty when the item has none. With a league, a chest is replaced by that league's chest.
std::string GetRewardAssetId(EntityId id, EntityId leagueId = NoEntity);

bool IsCard(EntityId id);  // true for heroes, too
bool IsHeroCard(EntityId id);
bool IsBooster(EntityId id);

}  // namespace Korrund
