#pragma once

#include "Tovrenn.Contract/requests/Web3.h"

namespace Korrund {

class World;
struct Player;

float VNTRPrice(World& world);  // price of one VNTR in US dollars, which changes daily

// Takes the hero tokens now; a mail reports whether the VNTR were paid out. Throws a Refusal with one of Web3Errors.
void BeginConversion(World& world, Player& player, const Web3MintVNTRBody& wanted);

}  // namespace Korrund
