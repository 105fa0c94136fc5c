#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace Korrund {

// What links have asked for. It waits here until the lobby is ready for it: through a login, a match, another session.
struct LinkRequests {
    struct ToShow {
        std::string target;  // empty when none waits; the next link of the kind takes its place
        Corvane::Signal<> onRequest;
    };
    ToShow promoCode, clanProfil, playerProfil, deck;

    std::vector<std::string> pendingInvites;  // each once
    Corvane::Signal<> onFriendInvite;

    static LinkRequests& Get();
};

}  // namespace Korrund
