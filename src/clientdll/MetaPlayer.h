#pragma once

#include <string>

#include "Tovrenn.Contract/clientdll.h"

// The native records of a player, made from his document. Their texts belong to him and to the game's data.

namespace Korrund {

struct Player;

void Fill(const Player& player, DllMetaPlayerData& record);
void Fill(const Player& player, DllMetaCardsData& record);
void Fill(const Player& player, DllMetaDecksData& record);
void Fill(const Player& player, DllMetaRewardsData& record);

// The data behind each of the four notices, as texts. A notice is due when its text has changed.
struct MetaDigest {
    std::string cards, player, decks, rewards;

    static MetaDigest Of(const Player& player);
};

}  // namespace Korrund
