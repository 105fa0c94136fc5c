#pragma once

#include <memory>

#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

// The managers of a logged-in player that nearly every screen needs, over one cache of what the native library tells of
// him. The library's notices and the pushes about rewards come in here.
class LobbyManager : public PlayerSessionManager {
public:
    static void SetupDll();  // before the library starts

    void Created();

    IRewardManager& Rewards() const;
    ICardManager& Cards() const;
    IPlayerManager& Player() const;
    IMailManager& Mails() const;
    ILeaderboardManager& Leaderboards() const;

    struct Managers;

private:
    std::shared_ptr<Managers> managers_;
};

}  // namespace Korrund
