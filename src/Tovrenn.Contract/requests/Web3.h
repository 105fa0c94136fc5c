#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// "0x" and 40 hexadecimal digits of either case.
bool IsWalletAddress(std::string_view text);

// Proof that a wallet is the player's, in two steps: he asks for a message, and answers with its signature by the
// wallet. The address then stands in his document as `web3connected`.
struct Web3SignBody {
    std::string msg;  // what the player reads
    FIELDS(Web3SignBody, msg)
};
struct Web3SignResponse : RPCBoolResult {
    std::string msg;  // to be signed; good once, and for this player only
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
    std::string wallet;    // that is paid; it need not be the one that is signed in
    FIELDS(Web3MintVNTRBody, idx, wallet)
};

struct Web3SetAvatarBody {
    std::string tokenid;  // an AvatarStringUtil text; empty: none from a wallet
    FIELDS(Web3SetAvatarBody, tokenid)
};

// Why the servers refuse "Web3MintVNTR" and "Web3SetAvatar".
namespace Web3Errors {
inline constexpr const char *PremiumMissing = "PremiumMissing", *HTokenMissing = "HTokenMissing";
inline constexpr const char *AddressInvalid = "AddressInvalid", *OfferUnknown = "OfferUnknown";
inline constexpr const char *Pending = "Pending", *Cooldown = "Cooldown";  // the last one of its kind isn't over
inline constexpr const char* NotOwned = "NotOwned";                        // it is in no wallet that is proven his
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
