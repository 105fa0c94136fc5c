/*
 * Connects a player to a wallet and lets him use what it holds. Web3Sign hands out a message and
 * stores it; Web3Auth needs that message and a matching signature before it records the address.
 * Burning a crate and choosing an avatar then start from ProvenWallet, while minting is left to
 * BeginConversion.
 */
#include "Tovrenn.Contract/requests/Web3.h"

#include <algorithm>

#include "Tovrenn.Contract/AvatarString.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Digest.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/wallets/Conversion.h"
#include "clientdll/wallets/Signatures.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {

// The last message that a player was given to sign, by his dbid.
struct MessageToSign {
    std::string text;
    // In seconds, on the same clock as Now().Seconds().
    double end = 0;
    FIELDS(MessageToSign, text, end)
};
RECORD(MessageToSign)

namespace {

constexpr std::size_t LongestShown = 400;

Reply<Web3SignResponse> Web3Sign(Call& call, const Web3SignBody& body) {
    const std::string& dbid = call.Me().document.dbid;
    if (body.msg.size() > LongestShown) return Refused();
    // There is one message for a dbid, so asking again replaces the former one, and a signature of
    // the old text no longer fits.
    MessageToSign& message = call.world.All<MessageToSign>().Add(dbid);
    message.text = body.msg + "\n\nMirevale, " + dbid + ", " + Secret();
    message.end = call.world.Now().AddSeconds(ServerNumbers<WalletNumbers>().proofSeconds).Seconds();
    Web3SignResponse answer;
    answer.msg = message.text;
    return answer;
}
REQUEST(Web3Sign)

Reply<RPCBoolResult> Web3Auth(Call& call, const Web3AuthBody& body) {
    Player& me = call.Me();
    const MessageToSign* message = call.world.All<MessageToSign>().Peek(me.document.dbid);
    // The end itself still counts as in time.
    if (!message || call.world.Now().Seconds() > message->end) return Refused();
    // The signer worked out from the stored text must equal the given address, character by
    // character.
    if (!IsWalletAddress(body.address) || SignerOf(message->text, body.signature) != body.address) return Refused();
    // Removed on success, so one message proves one connection. A failed try leaves it, and the
    // player may try again until it ends.
    call.world.All<MessageToSign>().Remove(me.document.dbid);
    me.document.web3connected = body.address;
    return Accepted();
}
REQUEST(Web3Auth)

Reply<RewardRPCResult> Web3BurnItem(Call& call, const Web3BurnItemBody& body) {
    Player& me = call.Me();
    Wallet* wallet = ProvenWallet(call.world, me);
    // Anything that isn't of type "chest" finds no crate and is refused below, as is a player
    // without a proven wallet.
    const ChainItem* crate = wallet && body.type == "chest" ? wallet->Find(Chain::LootCrates, body.tokenid) : nullptr;
    if (!crate || NextCrateTime(me) > call.world.Now()) return Refused();
    // The rarity is read before the item is removed, because crate must not be used after that.
    const EntityId chest = StaticDataManager::ChestMapper(crate->Rarity());
    RemoveItem(*wallet, Chain::LootCrates, body.tokenid);
    me.document.web3->chest.burn = {call.world.Now().Seconds()};
    RewardRPCResult answer;
    answer.items = {Give(call.world, me, chest, 1)};
    return answer;
}
REQUEST(Web3BurnItem)

Reply<RPCErrorResult> Web3MintVNTR(Call& call, const Web3MintVNTRBody& body) {
    BeginConversion(call.world, call.Me(), body);
    return Accepted();
}
REQUEST(Web3MintVNTR)

// Sets the player's avatar to the text of an item that his wallet holds.
Reply<RPCErrorResult> Web3SetAvatar(Call& call, const Web3SetAvatarBody& body) {
    PlayerDoc& me = call.Me().document;
    // An empty id takes the avatar off; that needs no wallet, and it neither waits for the
    // cooldown nor restarts it.
    if (!body.tokenid.empty()) {
        const Wallet* wallet = ProvenWallet(call.world, call.Me());
        const auto isThat = [&](const ChainItem& item) {
            // The phone's text is never decoded. Each item is encoded and compared with it, so
            // only the exact text of an item he holds fits.
            return !item.image.empty() &&
                   AvatarStringUtil::Encode(item.name, item.image, item.token_id) == body.tokenid;
        };
        Require(wallet && std::ranges::any_of(wallet->items, isThat), Web3Errors::NotOwned);
        std::optional<TimestampData>& last = me.web3->avatar.change;
        const double now = call.world.Now().Seconds();
        const double cooldown = StaticDataManager::GetInitialTransaction()->nftAvataChangeCooldown;
        // With the last change at second 1000 and a cooldown of 600, 1599 is too early and 1600 is
        // allowed.
        Require(!last || last->epoch_time + cooldown <= now, Web3Errors::Cooldown);
        last = {now};
    }
    me.profile->web3avatar = body.tokenid;
    return Accepted();
}
REQUEST(Web3SetAvatar)

}  // namespace
}  // namespace Korrund
