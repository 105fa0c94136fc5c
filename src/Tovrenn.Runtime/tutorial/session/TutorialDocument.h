#pragma once

#include <functional>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/KeptFile.h"

// The document of a player who has no account yet. Only his name and his progress are stored. Everything else is
// derived from them, so the same progress always gives the same lobby.
namespace Korrund {

// Values of TutorialData::step; any other number means that the tutorial is completed.
enum ETutorialStep : std::int32_t { Training00, Lobby00, Training01, Lobby01, Training02, TutorialCompleted };

// Returns the stored document, or an empty one when the file is missing or damaged.
PlayerDoc LoadPlayerDoc(KeptFile& file);
PlayerDoc RebuildPlayerDoc(const PlayerDoc& stored);

// Gives the player the contents of the chest: gold, gems, hero tokens and cards. `onCard` is called for each changed
// card.
using CardGranted = std::function<void(CardData& card, bool isHisFirst)>;
void GrantChest(PlayerDoc& document, EntityId chestId, const CardGranted& onCard = {});

}  // namespace Korrund
