#pragma once

#include <string>

#include "Tovrenn.Contract/clientdll.h"

// The native records of a player: another view of what his document holds. Their texts belong to him and to the game's
// data.

namespace Korrund {

struct Player;

void Fill(const Player& player, DllMetaPlayerData& record);
void Fill(const Player& player, DllMetaCardsData& record);
void Fill(const Player& player, DllMetaDecksData& record);
void Fill(const Player& player, DllMetaRewardsData& record);

// What each of the four notices stands for, as a text: where two of these differ, the notice is due.
struct MetaDigest {
    std::string cards, player, decks, rewards;

    static MetaDigest Of(const Player& player);
};

}  // namespace Korrund
