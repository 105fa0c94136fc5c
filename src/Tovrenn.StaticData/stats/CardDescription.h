#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Enums.h"
#include "base/Fields.h"

namespace Korrund {

// The statistics and the preview that the page of a card shows.
struct CardDescription {
    std::vector<std::string> stats = {};                   // names of statistics, in order
    std::shared_ptr<CardDescription> objDescription = {};  // for the units and buffs that the card brings along
    bool unpackObject = false;                             // true: their statistics are listed with the card's own
    EPlacementType placementType{};
    std::string preview = {};  // scene of the preview match

    FIELDS(CardDescription, stats, objDescription, unpackObject, placementType, preview)
};

}  // namespace Korrund
