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
        bool isLinked = false;    // the player is in this clan or has applied to it
        bool seesStatus = false;  // the data comes from the player's document and stays up to date
        Time now;
    };

    std::vector<ClanMemberData> valid;
    std::vector<ClanMemberData> pending;  // applicants and all others, in the clan's order
    int medals = 0;
    bool couldDisplaySkull = false;  // true for the player's own clan once it has a chest

    static ClanRoster Of(const ClanData& clan, const Viewer& viewer);

    void Sort(ESortingType order);  // sorts `valid`; ties by name, then by id
    ESortingType After(ESortingType order) const;
};

}  // namespace Korrund
