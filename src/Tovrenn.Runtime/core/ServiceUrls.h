#pragma once

#include <string>
#include <string_view>

// Addresses of the web services beside the game's servers. While an address is the built-in one, the native library
// simulates that service on this machine.

namespace Korrund {

// The community service (rankings, profiles), on the host of the login. No slash at the end. Throws an Error when the
// login address is unusable.
std::string GetServiceURL();

std::string NewsUrl();
std::string FontPackUrl();

std::string Web3ServiceUrl();  // the game's service for wallets. This address and the next end in a slash
std::string ChainIndexUrl();   // the service that lists the items on the wallets' chain
// Returns the address from which the picture of a wallet's avatar is loaded. Another player may have chosen `address`:
// the result is empty when it isn't allowed.
std::string AvatarPictureUrl(const std::string& address);

// The beginning of every link that players share: LINK_URL() + "/clan?deep_link_value=clan&id=" + id.
std::string LINK_URL();

// Escapes `text` for use as a value in an address.
std::string EscapeQueryValue(std::string_view text);

}  // namespace Korrund
