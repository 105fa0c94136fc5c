#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/requests/Web3Services.h"
#include "base/Enum.h"
#include "base/Time.h"

// The simulated wallets: their items on the chain, what happens when items are burnt, and items that are created for
// players. A wallet belongs to the player who has proven that he can sign with it.

namespace Korrund {

class World;
struct Player;

struct WalletAvatar {
    std::string name, picture, rarity;
    FIELDS(WalletAvatar, name, picture, rarity)
};
struct TestWallet {
    std::string name;
    std::int32_t crates = 0, bots = 0, avatars = 0;  // items that it has from the start
    FIELDS(TestWallet, name, crates, bots, avatars)
};
struct WalletNumbers {
    static constexpr auto Section = "wallets";
    std::vector<TestWallet> tests;
    std::vector<WalletAvatar> avatars;
    std::string avatarUrl;              // address of the pictures, with {0} for the name
    std::int32_t chainSeconds = 0;      // time until the chain has burnt or created an item
    std::int32_t slowSeconds = 0;       // the same when the chain is slow
    std::int32_t proofSeconds = 0;      // how long a message can be signed
    std::int32_t giftSeconds = 0;       // time from reaching the third league to the gifts for wallets
    std::int32_t convertSeconds = 0;    // time until VNTR are paid out
    float lowPrice = 0, highPrice = 0;  // range of the price of one VNTR in US dollars
    FIELDS(WalletNumbers, tests, avatars, avatarUrl, chainSeconds, slowSeconds, proofSeconds, giftSeconds,
           convertSeconds, lowPrice, highPrice)
};

// A wallet, by its address.
struct Wallet {
    std::string test;    // its name among the test wallets
    std::string key;     // private key
    std::string player;  // player who gets the rewards of burnt items, as his phone last reported
    std::vector<ChainItem> items;
    FIELDS(Wallet, test, key, player, items)

    const ChainItem* Find(std::string_view contract, std::string_view tokenId) const;  // null when it has none
};

// Creates the test wallet if needed. Throws an Error for an unknown name.
std::string AddressOfTestWallet(World& world, std::string_view name);
Wallet* ProvenWallet(World& world, const Player& player);  // null when he has proven no wallet

// A simulated fault of the wallet services, for tests.
ENUM(WalletTrouble, Fine,
     Off,     // no service answers
     Slow,    // the chain is slow
     Refuse)  // signing, burning and paying fail
WalletTrouble TroubleOfWallets(World& world);
void SetTroubleOfWallets(World& world, WalletTrouble trouble);

ENUM(WalletItem, Crate, Bot, Avatar)
// Throws an Error for an unknown rarity.
void AddItem(World& world, Wallet& wallet, WalletItem kind, std::string_view rarity);
// creates the item when the player has a wallet
void Mint(World& world, const Player& player, WalletItem kind, const std::string& rarity);

// Removes the item from the wallet; returns false when it isn't there.
bool RemoveItem(Wallet& wallet, std::string_view contract, std::string_view tokenId);
// Burns an item; its reward comes by mail. Throws a Refusal for a missing item, and for one without a reward.
void Burn(World& world, Wallet& wallet, const std::string& contract, const std::string& tokenId);
Time NextCrateTime(const Player& player);  // when he may open the next crate

}  // namespace Korrund
