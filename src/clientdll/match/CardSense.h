#pragma once

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct GCard;
struct GMatchObj;

// A bot's knowledge of a card.
struct CardSense {
    enum class Use { Fighters, Building, Energy, Strike, Hex, Help };  // Hex affects foes, Help affects friends

    explicit CardSense(const GCard& card);

    Use use = Use::Fighters;
    float cost = 0;
    float worth = 0;   // its strength in a fight, in energy
    int count = 0;     // number of units
    float radius = 0;  // radius of its area effect
    float damage = 0;  // damage of a strike
    float range = 0;
    float hold = 0;  // share of a unit's worth that its lasting effect removes or adds
    bool heals = false;
    bool hitsAir = false;
    bool hitsMany = false;
};

// The worth of one unit in a fight, in energy.
float WorthOf(const GMatchObj& object);

}  // namespace Korrund
