#pragma once

#include <memory>

#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

// The managers that nearly every screen needs, with a common cache of the native library's data about the player. It
// receives the library's notices and the pushes about rewards.
class LobbyManager : public PlayerSessionManager {
public:
    static void SetupDll();  // must be called before the library starts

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
