#pragma once

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct GCard;
struct GMatchObj;

// What a bot knows of a card.
struct CardSense {
    enum class Use { Fighters, Building, Energy, Strike, Hex, Help };  // Hex lies on foes, Help on friends

    explicit CardSense(const GCard& card);

    Use use = Use::Fighters;
    float cost = 0;
    float worth = 0;   // in energy, by what it does in a fight
    int count = 0;     // figures
    float radius = 0;  // of what it does to an area
    float damage = 0;  // of a strike
    float range = 0;
    float hold = 0;  // share of somebody's worth that its lasting effect takes or adds
    bool heals = false;
    bool hitsAir = false;
    bool hitsMany = false;
};

// What one figure is worth in a fight, in energy.
float WorthOf(const GMatchObj& object);

}  // namespace Korrund
