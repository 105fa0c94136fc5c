#pragma once

#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

ENUM(ESortingType, medals, stars, activity)

// The members of a clan as its profile lists them, with all that their rows show.
struct ClanRoster {
    struct Viewer {
        std::string_view playerId;
        bool isLinked = false;    // it is the clan that he is in, or has applied to
        bool seesStatus = false;  // it comes from his document, and stays up to date
        Corvane::Time now;
    };

    std::vector<ClanMemberData> valid;
    std::vector<ClanMemberData> pending;  // all others, as the clan has them
    int medals = 0;
    bool couldDisplaySkull = false;  // of his own clan, once it has a chest

    static ClanRoster Of(const ClanData& clan, const Viewer& viewer);

    void Sort(ESortingType order);  // the valid ones; ties by name, then by id
    ESortingType After(ESortingType order) const;
};

}  // namespace Korrund
