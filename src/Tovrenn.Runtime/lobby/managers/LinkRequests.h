#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace Korrund {

// Requests from opened links. They are stored until the lobby can handle them, even through a login, a match or a new
// session.
struct LinkRequests {
    struct ToShow {
        std::string target;  // empty when there is none; a later link of the same kind replaces it
        Signal<> onRequest;
    };
    ToShow promoCode, clanProfil, playerProfil, deck;

    std::vector<std::string> pendingInvites;  // without duplicates
    Signal<> onFriendInvite;

    static LinkRequests& Get();
};

}  // namespace Korrund
