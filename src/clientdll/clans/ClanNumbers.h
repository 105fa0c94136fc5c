#pragma once

#include <string>
#include <vector>

#include "clientdll/ServerNumbers.h"

namespace Korrund {

struct ClanNumbers {
    static constexpr auto Section = "clans";

    struct Wait {  // seconds
        int least = 0, most = 0;
        FIELDS(Wait, least, most)
    };
    using Lines = std::vector<std::string>;

    Lines reactions;            // the ids of the asset map "reactions"
    double requestSeconds = 0;  // that an inhabitant's request for a match stays open
    // Until simulated members answer, accept a match, decide on an application, and do something of their own: with a
    // person online, and with none.
    Wait answer, accept, decide, stir, stirUnwatched;
    Lines talk, welcomes, greetings, answers, remarks, onDecks, challenges;
    FIELDS(ClanNumbers, reactions, requestSeconds, answer, accept, decide, stir, stirUnwatched, talk, welcomes,
           greetings, answers, remarks, onDecks, challenges)
};

}  // namespace Korrund
