#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/stats/CardStat.h"

namespace Korrund {

struct CardDescription;
struct GCard;

class CardStatsExtractorFactory {
public:
    // The statistics that `description` names, in its order; without one, those of every fighter. Includes hidden lines
    // (isValid is false). Mastery bonuses are those of the hero `masterCard`, or of the card itself without one.
    static std::vector<CardStat> GetStats(const GCard& card, const CardDescription* description,
                                          const GCard* masterCard = nullptr);

    static std::vector<std::string> GetExtractorNames();  // all names that a description may use, sorted
};

}  // namespace Korrund
