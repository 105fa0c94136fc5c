#pragma once

#include <functional>
#include <string>

namespace Korrund {

// Sends one GET request to the account server. In a later frame exactly one of the callbacks is called: with the
// response, or with the id of an error. A server that doesn't respond in time gives "TIMEOUT".
//
// Addresses carry tokens, so only https addresses and this machine are allowed.
void SendAccountRequest(std::string url, std::function<void(const std::string& answer)> onSuccess,
                        std::function<void(const std::string& word)> onError);

}  // namespace Korrund
