#pragma once

#include "Tovrenn.Contract/requests/Web3.h"

namespace Korrund {

class World;
struct Player;

float VNTRPrice(World& world);  // of one in US dollars; another one each day

// Takes the hero tokens now; a mail tells whether the VNTR were paid out. Refuses with one of Web3Errors.
void BeginConversion(World& world, Player& player, const Web3MintVNTRBody& wanted);

}  // namespace Korrund
