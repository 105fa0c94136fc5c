// Items that the chain creates for players: one with the wallet's offer, and a mining bot as a greeting.

#include <algorithm>

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/shop/Offers.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {

struct PromisedItem {
    WalletItem kind = WalletItem::Crate;
    std::string rarity;
    double due = 0;
    FIELDS(PromisedItem, kind, rarity, due)
};
RECORD(PromisedItem)

// The state of a player's gifts, by his dbid.
struct WalletGifts {
    // Mint appends with the same delay each time, so the earliest item stands first while
    // chainSeconds is unchanged. MintPromised relies on this and looks only at the front.
    std::vector<PromisedItem> promised;
    double due = 0;  // when the greeting is due; 0: he hasn't reached the league for it
    bool hasCome = false;
    FIELDS(WalletGifts, promised, due, hasCome)
};
RECORD(WalletGifts)

namespace {

constexpr std::size_t LeagueOfGifts = 2;  // index of the third league

// Creates the promised items that are due, oldest first, with a mail for each, and returns the
// time at which the next one is due.
Time MintPromised(World& world, Player& player) {
    const std::string& dbid = player.document.dbid;
    const WalletGifts* gifts = world.All<WalletGifts>().Peek(dbid);
    // Without a proven wallet the items stay promised, and a later call creates them once he has
    // one.
    Wallet* wallet = gifts && !gifts->promised.empty() ? ProvenWallet(world, player) : nullptr;
    if (!wallet) return Never;
    std::vector<PromisedItem>& promised = world.All<WalletGifts>().Find(dbid)->promised;
    // Erases in the loop's step, after the body, because the names bound to the front item are
    // used until the mail is sent.
    for (; !promised.empty(); promised.erase(promised.begin())) {
        const auto& [kind, rarity, due] = promised.front();
        // The extra millisecond makes up for rounding: a time slightly before `due` would fail
        // this same test again.
        if (due > world.Now().Seconds()) return Time::FromSeconds(due).AddMilliseconds(1);
        AddItem(world, *wallet, kind, rarity);
        StoredMail mail;
        mail.shown.text = kind == WalletItem::Bot ? R"({"type":"NotifyNftMinted","body":{"type":"minerbot"}})"
                                                  : R"({"type":"NotifyNftMinted","body":{"type":"lootcrate"}})";
        SendMail(world, player, std::move(mail));
    }
    return Never;
}
CATCH_UP(MintPromised)

// Gives them once, some time after he has reached that league.
Time BringWalletGifts(World& world, Player& player) {
    const PlayerDoc& document = player.document;
    // Skips the first two leagues, so the search below succeeds for the third league and those
    // after it.
    const auto leagues = StaticDataManager::Leagues().subspan(LeagueOfGifts);
    if (document.loginid.empty() || std::ranges::count(leagues, document.maxleagueid) == 0) return Never;
    const WalletGifts* known = world.All<WalletGifts>().Peek(document.dbid);
    if (known && known->hasCome) return Never;
    const double now = world.Now().Seconds();
    // The record can exist with `due` still 0, because Mint creates one too. In both cases the
    // waiting time starts now.
    if (!known || known->due == 0)
        world.All<WalletGifts>().Add(document.dbid).due = now + ServerNumbers<WalletNumbers>().giftSeconds;
    // Looked up again, because `known` is null when the record has just been added.
    WalletGifts& gifts = *world.All<WalletGifts>().Find(document.dbid);
    if (now < gifts.due) return Time::FromSeconds(gifts.due).AddMilliseconds(1);
    // Set whether or not he accepts the greeting, so it is sent only once.
    gifts.hasCome = true;
    StoredMail greeting;
    greeting.shown.text = R"({"type":"MintGreetingsNft"})";
    SendMail(world, player, std::move(greeting));
    ListSpecialOffer(world, player, WalletOfferId);
    return Never;
}
CATCH_UP(BringWalletGifts)

void MintGreeting(World& world, const Player& player, bool wantsIt) {
    if (wantsIt) Mint(world, player, WalletItem::Bot, "COMMON");
}
MAIL_ANSWER("MintGreetingsNft", MintGreeting)

}  // namespace

// Fixes the due time now, even for a player without a wallet. If he proves one after that time,
// MintPromised needn't wait any longer.
void Mint(World& world, const Player& player, WalletItem kind, const std::string& rarity) {
    const double due = world.Now().AddSeconds(ServerNumbers<WalletNumbers>().chainSeconds).Seconds();
    world.All<WalletGifts>().Add(player.document.dbid).promised.push_back({kind, rarity, due});
}

}  // namespace Korrund
