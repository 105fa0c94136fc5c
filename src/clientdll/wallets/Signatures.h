#pragma once

#include <string>
#include <string_view>

// Keys, addresses and signatures of the wallets' chain. All are hexadecimal digits in lower case; addresses and
// signatures begin with "0x".

namespace Korrund {

std::string MakeWalletKey();
std::string AddressOfKey(const std::string& key);

// Signs a text message in a form that can't be mistaken for a transaction.
std::string SignWithKey(const std::string& key, std::string_view message);
// the address of the signer; empty for an invalid signature
std::string SignerOf(std::string_view message, std::string_view signature);

}  // namespace Korrund
