// Rewards for burnt items.

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Value.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/shop/Mine.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {

// A burnt item, by its token id.
struct BurntItem {
    // Kept from the burning until the reward is paid. By then the item is gone from the wallet, so
    // its owner, rarity and kind have to be remembered here.
    std::string player, rarity;
    bool isBot = false;
    FIELDS(BurntItem, player, rarity, isBot)
};
RECORD(BurntItem)

namespace {

// The text is JSON with the type and the token id, not a message in words.
StoredMail MailAbout(const std::string& tokenId, std::string type) {
    StoredMail mail;
    mail.shown.text = ToJson(Params{{"type", std::move(type)}, {"tokenid", tokenId}});
    return mail;
}

void PayBurntItem(World& world, const std::string& tokenId) {
    // A copy of the record, which has to exist: Burn adds it before it schedules this work.
    const BurntItem item = *world.All<BurntItem>().Find(tokenId);
    Player* player = world.players.Find(item.player);
    if (player && item.isBot) {
        StoredMail mail = MailAbout(tokenId, "NotifyNftBurned");
        mail.source = StaticDataManager::MineBotMapper(item.rarity);
        // The mine is replaced now, but the gold of the old one waits in the mail as its reward.
        mail.rewards = {ExchangeMine(world, *player, mail.source)};
        SendMail(world, *player, std::move(mail));
    } else if (player) {
        // The return keeps the record for the later try. With a cooldown of 3600 seconds, a crate
        // paid at 1000 makes the next one wait until 4600.
        if (const Time next = NextCrateTime(*player); next > world.Now())
            return Schedule(world, "PayBurntItem", tokenId, next);
        player->document.web3->chest.burn = {world.Now().Seconds()};
        StoredMail mail = MailAbout(tokenId, "ConsumeEntity");
        mail.source = StaticDataManager::ChestMapper(item.rarity);
        mail.rewards = {{.id = mail.source, .amount = 1}};
        SendMail(world, *player, std::move(mail));
    }
    // Reached without a player, too; then nothing is paid and the record goes.
    world.All<BurntItem>().Remove(tokenId);
}
DUE_WORK(PayBurntItem)

}  // namespace

// Needs the player's web3 data. Without an earlier crate the result is a default Time, which
// PayBurntItem takes as no wait.
Time NextCrateTime(const Player& player) {
    const std::optional<TimestampData> last = player.document.web3->chest.burn;
    const double cooldown = StaticDataManager::GetInitialTransaction()->nftItemBurnCooldown;
    return last ? Time::FromSeconds(last->epoch_time + cooldown) : Time();
}

void Burn(World& world, Wallet& wallet, const std::string& contract, const std::string& tokenId) {
    // Points into the wallet, so the rarity has to be read before RemoveItem is called. All checks
    // come before the first change, so a refusal leaves the wallet as it was.
    const ChainItem* found = wallet.Find(contract, tokenId);
    const bool isBot = contract == Chain::MineBots;
    if (!found || (!isBot && contract != Chain::LootCrates))
        throw Refusal("the wallet doesn't own this item, or it can't be burned");
    // Checks the owner: anybody who signs in with a wallet could name another player, whose mine a bot would replace.
    const Player* player = world.players.Peek(wallet.player);
    if (!player || ProvenWallet(world, *player) != &wallet) throw Refusal("the wallet isn't proven to be a player's");
    BurntItem& item = world.All<BurntItem>().Add(tokenId);
    item.player = wallet.player, item.rarity = found->Rarity(), item.isBot = isBot;
    RemoveItem(wallet, contract, tokenId);
    const WalletNumbers& numbers = ServerNumbers<WalletNumbers>();
    // Slow wallets only change the delay, not the reward.
    const bool isSlow = TroubleOfWallets(world) == WalletTrouble::Slow;
    Schedule(world, "PayBurntItem", tokenId,
             world.Now().AddSeconds(isSlow ? numbers.slowSeconds : numbers.chainSeconds));
}

}  // namespace Korrund
