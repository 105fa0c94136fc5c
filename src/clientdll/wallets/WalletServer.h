#pragma once

#include "clientdll/CommunityServer.h"

namespace Korrund {

// Simulates the web services for wallets: "wallet/…" is the service at which players sign in, "chain/…" lists the items
// of addresses, "game-web3/…" is the game's own. `body` is that of a POST request. Their requests and answers are
// declared in Tovrenn.Contract/requests/Web3Services.h.
WebAnswer AnswerWalletRequest(World& world, const std::string& path, const WebQuery& query, const std::string& body);

}  // namespace Korrund
