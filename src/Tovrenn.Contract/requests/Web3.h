#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// True for "0x" and 40 hexadecimal digits in any letter case.
bool IsWalletAddress(std::string_view text);

// Proves in two steps that a wallet is the player's: he requests a message, and sends its signature by the wallet. The
// address then stands in his document as `web3connected`.
struct Web3SignBody {
    std::string msg;  // the text that the player reads in his wallet
    FIELDS(Web3SignBody, msg)
};
struct Web3SignResponse : RPCBoolResult {
    std::string msg;  // the text to sign; valid once, and for this player only
    FIELDS_FROM(Web3SignResponse, RPCBoolResult, msg)
};
struct Web3AuthBody {
    std::string address, signature;
    FIELDS(Web3AuthBody, address, signature)
};

struct Web3BurnItemBody {
    std::string type = "chest", tokenid;
    FIELDS(Web3BurnItemBody, type, tokenid)
};

struct Web3MintVNTRBody {
    std::int32_t idx = 0;  // of the row in GInitialTransaction::qcToUSD
    std::string wallet;    // the receiving wallet, which needn't be the connected one
    FIELDS(Web3MintVNTRBody, idx, wallet)
};

struct Web3SetAvatarBody {
    std::string tokenid;  // an AvatarStringUtil text; empty: removes the wallet's avatar
    FIELDS(Web3SetAvatarBody, tokenid)
};

// Error identifiers of "Web3MintVNTR" and "Web3SetAvatar".
namespace Web3Errors {
inline constexpr const char *PremiumMissing = "PremiumMissing", *HTokenMissing = "HTokenMissing";
inline constexpr const char *AddressInvalid = "AddressInvalid", *OfferUnknown = "OfferUnknown";
// an earlier request is still running, or was too recent
inline constexpr const char *Pending = "Pending", *Cooldown = "Cooldown";
inline constexpr const char* NotOwned = "NotOwned";  // no wallet that belongs to the player holds it
}  // namespace Web3Errors

namespace Requests {

inline constexpr Rpc<Web3SignBody, Web3SignResponse> Web3Sign{{.name = "Web3Sign", .success = "true", .isQuiet = true}};
inline constexpr Rpc<Web3AuthBody, RPCBoolResult> Web3Auth{{.name = "Web3Auth", .success = "true", .isQuiet = true}};
inline constexpr Rpc<Web3BurnItemBody, RewardRPCResult> Web3BurnItem{
    {.name = "Web3BurnItem", .success = "true", .isQuiet = true}};
inline constexpr Rpc<Web3MintVNTRBody, RPCErrorResult> Web3MintVNTR{
    {.name = "Web3MintVNTR", .success = "true", .isQuiet = true}};
inline constexpr Rpc<Web3SetAvatarBody, RPCErrorResult> Web3SetAvatar{
    {.name = "Web3SetAvatar", .success = "true", .isQuiet = true}};

}  // namespace Requests
}  // namespace Korrund
