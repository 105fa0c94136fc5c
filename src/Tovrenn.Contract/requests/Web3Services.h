#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

// JSON requests and answers of the web services for wallets.

namespace Korrund {

// An item of a wallet that can be burnt: a loot crate or a mining bot.
struct Token {
    std::string blockchainId;  // a decimal number of up to 256 bits
    std::string rarity;        // "COMMON"
    FIELDS(Token, blockchainId, rarity)
};

// --- the game's own service

// Reports the owner of a wallet; posted to "web3/player-track".
struct PlayerTrack {
    std::string address, jwt_token, id_token, email, player_id;
    FIELDS(PlayerTrack, address, jwt_token, id_token, email, player_id)
};

struct TokenResponse {
    std::vector<Token> tokens;
    std::int32_t total = 0, pageNum = 0, pageSize = 0;
    FIELDS(TokenResponse, tokens, total, pageNum, pageSize)
};

// Both members are objects with a member for each collection.
struct AvatarInventoryResponse {
    RawJson defaultAvatars;   // {"lanterns": 3}
    RawJson externalAvatars;  // {"owls": [17, 21]}
    FIELDS(AvatarInventoryResponse, defaultAvatars, externalAvatars)
};

struct VNTRPriceResponse {
    float price = 0;  // price of one token in US dollars
    FIELDS(VNTRPriceResponse, price)
};

// --- the chain's index: lists the items of an address, a page at a time

namespace Chain {
inline constexpr const char* Name = "mirevale-mainnet";
inline constexpr const char* LootCrates = "0x6c6f6f7420637261746573206f6620616d626572";  // addresses of contracts
inline constexpr const char* MineBots = "0x6d696e696e6720626f7473206f66206272617373";
inline constexpr const char* Avatars = "0x66616365732061626f7665207468652072656564";
}  // namespace Chain

struct ChainItemAttribute {
    RawJson value;  // mostly a text
    FIELDS(ChainItemAttribute, value)
};
struct ChainItem {
    std::string contract_address, token_id, name;
    std::string image;                           // address of the picture; empty for crates and bots
    std::vector<ChainItemAttribute> attributes;  // the rarity first
    FIELDS(ChainItem, contract_address, token_id, name, image, attributes)

    std::string Rarity() const;
};
struct ChainPageEnd {
    std::string next_cursor;  // empty on the last page
    FIELDS(ChainPageEnd, next_cursor)
};
struct ChainPage {
    std::optional<std::vector<ChainItem>> result;
    ChainPageEnd page;
    FIELDS(ChainPage, result, page)
};

// The data of a transaction that burns the item; nothing unless `tokenId` is a decimal number of up to 256 bits.
std::optional<std::string> BurnCall(std::string_view tokenId);
std::optional<std::string> BurntToken(std::string_view callData);  // the inverse of BurnCall

// --- the wallet service that is played on this machine: "wallet/login" takes a WalletLogin and answers a
// WalletSession, "wallet/accounts" and "wallet/logout" take a WalletAccess, "wallet/sign" a WalletMessage,
// "wallet/send" a WalletTransaction.

struct WalletLogin {
    std::string wallet;  // "full", "empty" or "many"
    FIELDS(WalletLogin, wallet)
};
struct WalletSession {
    std::string access_token, id_token, email;
    FIELDS(WalletSession, access_token, id_token, email)
};
struct WalletAccess {
    std::string access_token;
    FIELDS(WalletAccess, access_token)
};
struct WalletMessage : WalletAccess {
    std::string message;
    FIELDS_FROM(WalletMessage, WalletAccess, message)
};
struct WalletTransaction : WalletAccess {
    std::string to;     // address of a contract
    std::string data;   // the function call
    std::string value;  // amount to pay
    FIELDS_FROM(WalletTransaction, WalletAccess, to, data, value)
};

}  // namespace Korrund
