/*
 * Recognizes a wallet address by its form alone; a checksum in its letter case isn't verified.
 */
#include "Tovrenn.Contract/requests/Web3.h"

namespace Korrund {

RECORD(Web3SignBody)
RECORD(Web3SignResponse)
RECORD(Web3AuthBody)
RECORD(Web3BurnItemBody)
RECORD(Web3MintVNTRBody)
RECORD(Web3SetAvatarBody)

bool IsWalletAddress(std::string_view text) {
    // Counts the prefix too, which the search for wrong digits skips.
    constexpr std::size_t length = 42;
    return text.size() == length && text.starts_with("0x") &&
           text.find_first_not_of("0123456789abcdefABCDEF", 2) == text.npos;
}

}  // namespace Korrund
