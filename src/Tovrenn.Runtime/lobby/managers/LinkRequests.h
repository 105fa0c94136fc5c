#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "base/Signal.h"

namespace Korrund {

// Requests from opened links. They are stored on this device until the lobby can handle them, because a new player gets
// there only after the trainings. A match to watch is forgotten when the game is closed.
struct LinkRequests {
    class ToShow {
    public:
        explicit ToShow(DeviceText target) : target_(target) {}

        std::string Target() const { return target_.Get(); }  // empty when there is none
        void SetTarget(std::string_view target);              // replaces that of an earlier link
        Signal<> onRequest;

    private:
        DeviceText target_;
    };
    ToShow promoCode{DeviceKeys::LinkedPromoCode}, clanProfil{DeviceKeys::LinkedClan};
    ToShow playerProfil{DeviceKeys::LinkedPlayer}, deck{DeviceKeys::LinkedDeck};

    // Invitations that the servers haven't accepted or refused yet, without duplicates.
    const std::vector<std::string>& PendingInvites() const { return pendingInvites_; }
    void AddInvite(const std::string& id);
    void RemoveInvite(const std::string& id);
    Signal<> onFriendInvite;

    Subscription spectate;  // waits for the login, to request a match to watch

    LinkRequests();
    static LinkRequests& Get();

private:
    void StoreInvites() const;

    std::vector<std::string> pendingInvites_;
};

}  // namespace Korrund
