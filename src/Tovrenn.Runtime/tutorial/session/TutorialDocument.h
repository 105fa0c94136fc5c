#pragma once

#include <functional>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/KeptFile.h"

// The document of a player who has no account yet. Only his name and his progress last: all else follows from those, so
// the same progress always shows the same lobby.
namespace Korrund {

// TutorialData::step; any other number counts as completed.
enum ETutorialStep : std::int32_t { Training00, Lobby00, Training01, Lobby01, Training02, TutorialCompleted };

// As it was stored; an empty one when the file is missing or damaged.
PlayerDoc LoadPlayerDoc(Corvane::KeptFile& file);
PlayerDoc RebuildPlayerDoc(const PlayerDoc& stored);

// Gives him what is in the chest: gold, gems, hero tokens and cards. `onCard` may mark each card that it has touched.
using CardGranted = std::function<void(CardData& card, bool isHisFirst)>;
void GrantChest(PlayerDoc& document, EntityId chestId, const CardGranted& onCard = {});

}  // namespace Korrund
