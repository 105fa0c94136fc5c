#pragma once

#include <string>
#include <string_view>

// What the wallets' chain makes of keys and signatures. All are hexadecimal digits in lower case, those of addresses
// and signatures behind a "0x".

namespace Korrund {

std::string MakeWalletKey();
std::string AddressOfKey(const std::string& key);

// As wallets sign a message for people, which can't be mistaken for a transaction.
std::string SignWithKey(const std::string& key, std::string_view message);
std::string SignerOf(std::string_view message, std::string_view signature);  // his address; empty when it is none

}  // namespace Korrund
