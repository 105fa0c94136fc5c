#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/requests/Web3Services.h"
#include "base/Enum.h"
#include "base/Time.h"

// The wallets of the world: who has which items of the chain, what becomes of those that are burnt, and which are made
// for players. A wallet is his who has proven that he can sign with it.

namespace Korrund {

class World;
struct Player;

struct WalletAvatar {
    std::string name, picture, rarity;
    FIELDS(WalletAvatar, name, picture, rarity)
};
struct TestWallet {
    std::string name;
    std::int32_t crates = 0, bots = 0, avatars = 0;  // that are in it from the start
    FIELDS(TestWallet, name, crates, bots, avatars)
};
struct WalletNumbers {
    static constexpr auto Section = "wallets";
    std::vector<TestWallet> tests;
    std::vector<WalletAvatar> avatars;
    std::string avatarUrl;              // of their pictures, {0} for the name
    std::int32_t chainSeconds = 0;      // until the chain has burnt or made an item, and the servers know
    std::int32_t slowSeconds = 0;       // … when it is slow
    std::int32_t proofSeconds = 0;      // so long a message may be signed
    std::int32_t giftSeconds = 0;       // from reaching the third league until the gifts for wallets come
    std::int32_t convertSeconds = 0;    // until VNTR are paid out
    float lowPrice = 0, highPrice = 0;  // of one VNTR in US dollars
    FIELDS(WalletNumbers, tests, avatars, avatarUrl, chainSeconds, slowSeconds, proofSeconds, giftSeconds,
           convertSeconds, lowPrice, highPrice)
};

// By its address.
struct Wallet {
    std::string test;    // its name among the test wallets
    std::string key;     // it signs with that
    std::string player;  // who gets what its burnt items bring, as his phone told last
    std::vector<ChainItem> items;
    FIELDS(Wallet, test, key, player, items)

    const ChainItem* Find(std::string_view contract, std::string_view tokenId) const;  // null when it has none
};

// Made when it is first asked for. An Error for a name that is none.
std::string AddressOfTestWallet(World& world, std::string_view name);
Wallet* ProvenWallet(World& world, const Player& player);  // null when he has proven none

// What is wrong with everything around the wallets, for tests.
ENUM(WalletTrouble, Fine,
     Off,     // nobody answers
     Slow,    // what it does takes long
     Refuse)  // it signs nothing, burns nothing and pays nothing
WalletTrouble TroubleOfWallets(World& world);
void SetTroubleOfWallets(World& world, WalletTrouble trouble);

ENUM(WalletItem, Crate, Bot, Avatar)
// An Error for a rarity that there is none of.
void AddItem(World& world, Wallet& wallet, WalletItem kind, std::string_view rarity);
void Mint(World& world, const Player& player, WalletItem kind, const std::string& rarity);  // once he has a wallet

// Takes it out of the wallet, or answers false when it isn't there.
bool RemoveItem(Wallet& wallet, std::string_view contract, std::string_view tokenId);
// What a burnt item brings comes by mail. Refuses an item that isn't there, and one that brings nothing.
void Burn(World& world, Wallet& wallet, const std::string& contract, const std::string& tokenId);
Corvane::Time NextCrateTime(const Player& player);  // from then on one may be opened

}  // namespace Korrund
