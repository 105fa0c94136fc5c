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

    Lines reactions;            // ids from the asset map "reactions"
    double requestSeconds = 0;  // how long a simulated member's request for a match stays open
    // Delays until simulated members answer, accept a match, decide on an application, and act on their own: with a
    // real player online, and without.
    Wait answer, accept, decide, stir, stirUnwatched;
    Lines talk, chestFull, seasonBegins;  // said unasked
    Lines welcomes, victories;            // "{0}" is the name of who joined or won
    Lines greetings, answers, remarks, onDecks, challenges;
    FIELDS(ClanNumbers, reactions, requestSeconds, answer, accept, decide, stir, stirUnwatched, talk, chestFull,
           seasonBegins, welcomes, victories, greetings, answers, remarks, onDecks, challenges)
};

}  // namespace Korrund
