#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/stats/CardStat.h"

namespace Korrund {

struct CardDescription;
struct GCard;

class CardStatsExtractorFactory {
public:
    // The statistics that `description` names, in its order; those of every fighter without one. Also those that aren't
    // shown (isValid). The mastery of the hero `masterCard` counts, or that of the card itself without one.
    static std::vector<CardStat> GetStats(const GCard& card, const CardDescription* description,
                                          const GCard* masterCard = nullptr);

    static std::vector<std::string> GetExtractorNames();  // all that a description may name, sorted
};

}  // namespace Korrund
