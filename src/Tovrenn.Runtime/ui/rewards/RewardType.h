#pragma once

#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Enum.h"

// What kind of thing a reward is, for whoever has to picture it.

namespace Korrund {

ENUM(ERewardType, none, gold, gems, card, chest, emote, skin, avatar, heroTokens, attribute, visual)

ERewardType GetRewardType(EntityId id);  // logs an error for what is no reward

// Empty when it has none. With a league, a chest is that league's own.
std::string GetRewardAssetId(EntityId id, EntityId leagueId = NoEntity);

}  // namespace Korrund
