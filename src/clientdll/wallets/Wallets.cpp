/*
 * Keeps the simulated wallets in a table of the world, by address. AddressOfTestWallet creates a
 * wallet at its first use, with a new key and the items that the server's numbers list for it.
 * Items are added through AddItem, which checks the rarity before it touches the wallet, and leave
 * through RemoveItem. The trouble of the services is one setting for the whole world, which the
 * "wallet" command can change.
 */
#include "clientdll/wallets/Wallets.h"

#include <algorithm>
#include <cctype>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Format.h"
#include "base/Json.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/wallets/Signatures.h"

namespace Korrund {

// The table holds a single record of this type, under the key `onlyOne`.
struct WalletConditions {
    WalletTrouble trouble = WalletTrouble::Fine;
    FIELDS(WalletConditions, trouble)
};

RECORD(WalletAvatar)
RECORD(TestWallet)
RECORD(WalletNumbers)
RECORD(Wallet)
RECORD(WalletConditions)

namespace {

constexpr const char* onlyOne = "all";
constexpr std::string_view crateRarities[] = {"COMMON", "RARE", "EPIC", "LEGENDARY"};
constexpr std::string_view botRarities[] = {"COMMON", "SPECIAL", "RARE", "EPIC", "LEGENDARY"};

template <class List>
const auto& InTurn(const List& list, int turn) {
    // Starts over after the last element: turn 5 of four rarities is 5 % 4 = 1, "RARE". The list
    // must not be empty.
    return list[static_cast<std::size_t>(turn) % std::size(list)];
}

// Spreads the items over the rarities: six crates are COMMON, RARE, EPIC, LEGENDARY, COMMON and
// RARE.
void Fill(World& world, Wallet& wallet, const TestWallet& test) {
    for (int i = 0; i < test.crates; i++) AddItem(world, wallet, WalletItem::Crate, InTurn(crateRarities, i));
    for (int i = 0; i < test.bots; i++) AddItem(world, wallet, WalletItem::Bot, InTurn(botRarities, i));
    const std::vector<WalletAvatar>& avatars = ServerNumbers<WalletNumbers>().avatars;
    // Only the rarity is passed on; AddItem then picks the avatar itself, through NextAvatar.
    for (int i = 0; i < test.avatars; i++) AddItem(world, wallet, WalletItem::Avatar, InTurn(avatars, i).rarity);
}

// An avatar of that rarity, if possible one that the wallet lacks.
const WalletAvatar* NextAvatar(const Wallet& wallet, std::string_view rarity) {
    // How many avatars of that name the wallet holds, not just whether it has one.
    const auto owned = [&](const WalletAvatar& avatar) {
        return std::ranges::count(wallet.items, avatar.name, &ChainItem::name);
    };
    const WalletAvatar* next = nullptr;
    // Takes the one owned least often, and the first in the list when several are equal. With A
    // owned once and B not at all, it is B. Null when no avatar has that rarity.
    for (const WalletAvatar& avatar : ServerNumbers<WalletNumbers>().avatars)
        if (avatar.rarity == rarity && (!next || owned(avatar) < owned(*next))) next = &avatar;
    return next;
}

// The value whose name it is, in any letter case: "bot" is WalletItem::Bot.
template <class E>
E Named(std::string word) {
    // The cast is needed because toupper is undefined for negative characters.
    if (!word.empty()) word[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(word[0])));
    E value{};
    if (!ParseEnum(word, value)) throw Error("there is no \"" + word + "\" here");
    return value;
}

void ChangeWallets(Connection& connection, std::string_view arguments) {
    const Call call(connection);
    const std::string word = TakeWord(arguments);
    // A word other than "give" must name a trouble. Named throws for an unknown one before
    // anything is set, so a typing error leaves the setting alone.
    if (word != "give") return SetTroubleOfWallets(call.world, Named<WalletTrouble>(word));
    // TakeWord removes the word from `arguments`, so the kind has to be read before the rarity.
    const auto kind = Named<WalletItem>(TakeWord(arguments));
    Wallet* wallet = ProvenWallet(call.world, call.Me());
    if (!wallet) throw Error("he has no wallet");
    AddItem(call.world, *wallet, kind, TakeWord(arguments));
}
COMMAND(
    "wallet",
    "give crate|bot|avatar RARITY: it lies in his wallet. fine|off|slow|refuse: how all wallets and their service do",
    ChangeWallets)

}  // namespace

// Contract and number must both match. The pointer leads into `items`, so it no longer holds once
// items are added or removed.
const ChainItem* Wallet::Find(std::string_view contract, std::string_view tokenId) const {
    const auto found = std::ranges::find_if(
        items, [&](const ChainItem& item) { return item.contract_address == contract && item.token_id == tokenId; });
    return found == items.end() ? nullptr : &*found;
}

std::string AddressOfTestWallet(World& world, std::string_view name) {
    Table<Wallet>& wallets = world.All<Wallet>();
    // The address comes from a random key and can't be worked out from the name, so the existing
    // wallets are searched. Later calls thus return the same address.
    for (const std::string& address : wallets.Keys())
        if (wallets.Peek(address)->test == name) return address;
    const std::vector<TestWallet>& tests = ServerNumbers<WalletNumbers>().tests;
    const auto test = std::ranges::find(tests, name, &TestWallet::name);
    if (test == tests.end()) throw Error("there is no test wallet of that name");
    // The order counts: the address is derived from the key declared just before it.
    const std::string key = MakeWalletKey(), address = AddressOfKey(key);
    Wallet& wallet = wallets.Add(address);
    wallet.test = name, wallet.key = key;
    Fill(world, wallet, *test);
    return address;
}

Wallet* ProvenWallet(World& world, const Player& player) {
    return world.All<Wallet>().Find(player.document.web3connected);
}

WalletTrouble TroubleOfWallets(World& world) {
    // Without a record nothing is wrong, so the setting needs no preparation in a new world.
    const WalletConditions* conditions = world.All<WalletConditions>().Peek(onlyOne);
    return conditions ? conditions->trouble : WalletTrouble::Fine;
}

void SetTroubleOfWallets(World& world, WalletTrouble trouble) {
    world.All<WalletConditions>().Add(onlyOne).trouble = trouble;
}

// Builds the item apart and appends it last, so an unknown rarity throws without changing the
// wallet.
void AddItem(World& world, Wallet& wallet, WalletItem kind, std::string_view rarity) {
    Chance dice = world.Dice();
    ChainItem item;
    bool exists = false;
    if (kind == WalletItem::Avatar) {
        // Avatars and their rarities come from the server's numbers, those of crates and bots from
        // the static data.
        if (const WalletAvatar* avatar = NextAvatar(wallet, rarity)) {
            exists = true;
            item.name = avatar->name;
            item.image = Format(ServerNumbers<WalletNumbers>().avatarUrl, avatar->picture);
        }
        item.contract_address = Chain::Avatars;
        item.token_id = std::to_string(dice.Below(1'000'000'000));
    } else {
        const bool isCrate = kind == WalletItem::Crate;
        exists = IsSet(isCrate ? StaticDataManager::ChestMapper(rarity) : StaticDataManager::MineBotMapper(rarity));
        item.contract_address = isCrate ? Chain::LootCrates : Chain::MineBots;
        // Joins two random numbers as text, which can be longer than any integer type holds. Token
        // numbers are therefore compared as strings.
        item.token_id = std::to_string(dice.Bits()) + std::to_string(dice.Bits());
    }
    if (!exists) throw Error("there is no such item with rarity " + std::string(rarity));
    WriteJsonText(item.attributes.emplace_back().value.text, rarity);
    wallet.items.push_back(std::move(item));
}

bool RemoveItem(Wallet& wallet, std::string_view contract, std::string_view tokenId) {
    const ChainItem* item = wallet.Find(contract, tokenId);
    // The distance from the start of the vector's data is the item's index, which erase needs as
    // an iterator.
    if (item) wallet.items.erase(wallet.items.begin() + (item - wallet.items.data()));
    return item != nullptr;
}

}  // namespace Korrund
