#pragma once

#include "clientdll/CommunityServer.h"

namespace Korrund {

// What the web services around wallets answer: "wallet/…" is the service at which players sign in, "chain/…" lists what
// addresses have, "game-web3/…" is the game's own. `body` is that of a POST request. Tovrenn.Contract/requests/
// Web3Services.h has what they are told and answer.
WebAnswer AnswerWalletRequest(World& world, const std::string& path, const WebQuery& query, const std::string& body);

}  // namespace Korrund
