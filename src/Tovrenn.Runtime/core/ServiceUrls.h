#pragma once

#include <string>
#include <string_view>

// Where the web services beside the game's servers are. As long as an address is the built-in one, the native library
// plays that service on this machine.

namespace Korrund {

// The community service, on the host of the login: rankings, profiles. Without a slash at its end. Throws an Error when
// the login address doesn't tell.
std::string GetServiceURL();

std::string NewsUrl();
std::string FontPackUrl();

std::string Web3ServiceUrl();  // the game's service for wallets; it ends in a slash, as the next one
std::string ChainIndexUrl();   // of the wallets' chain
// Where the picture of a wallet's avatar is to be loaded from, whose address another player may have chosen. Empty for
// an address that the game doesn't follow.
std::string AvatarPictureUrl(const std::string& address);

// What every link that players share begins with: LINK_URL() + "/clan?deep_link_value=clan&id=" + id.
std::string LINK_URL();

// `text` as a value in an address: it can't end there or add another one.
std::string EscapeQueryValue(std::string_view text);

}  // namespace Korrund
