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

    // Invitations that the servers haven't accepted or refused yet, without duplicates. They are stored on this device,
    // because a new player only gets friends after the trainings.
    const std::vector<std::string>& PendingInvites() const { return pendingInvites_; }
    void AddInvite(const std::string& id);
    void RemoveInvite(const std::string& id);
    Signal<> onFriendInvite;

    Subscription spectate;  // waits for the lobby, to request a match to watch

    LinkRequests();
    static LinkRequests& Get();

private:
    void StoreInvites() const;

    std::vector<std::string> pendingInvites_;
};

}  // namespace Korrund
