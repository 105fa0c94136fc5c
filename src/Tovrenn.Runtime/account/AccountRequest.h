#pragma once

#include <functional>
#include <string>

namespace Korrund {

// One GET request to the account server. In a later frame it calls exactly one of the two: with the answer, or with a
// word that says what went wrong. A server that stays silent is given up with "TIMEOUT".
//
// Addresses carry tokens: what is neither https nor this machine isn't asked at all.
void SendAccountRequest(std::string url, std::function<void(const std::string& answer)> onSuccess,
                        std::function<void(const std::string& word)> onError);

}  // namespace Korrund
