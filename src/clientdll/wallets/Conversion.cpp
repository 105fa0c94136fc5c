/*
 * Turns hero tokens into VNTR in two steps that are linked by a record under the player's dbid.
 * BeginConversion checks the request, takes the tokens and stores the record; the scheduled
 * EndConversion removes it, settles the outcome and mails it. The player's own document holds the
 * amount under way and the start time, which block a second conversion.
 */
#include "clientdll/wallets/Conversion.h"

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/wallets/Wallets.h"

namespace Korrund {

// A running conversion, by the player's dbid. It is also the body of its mail.
struct VNTRConversionMail {
    std::string action = "vntr_minted";
    bool success = true;
    // `qc` is the price paid, and so also the amount given back when the conversion fails.
    std::int32_t vntr = 0, qc = 0;
    std::string address;
    FIELDS(VNTRConversionMail, action, success, vntr, qc, address)
};
RECORD(VNTRConversionMail)

namespace {

void EndConversion(World& world, const std::string& dbid) {
    const VNTRConversionMail* running = world.All<VNTRConversionMail>().Peek(dbid);
    if (!running) return;  // the account has been deleted
    // Copied first, because `running` points into the table from which the next line removes the
    // record.
    VNTRConversionMail conversion = *running;
    world.All<VNTRConversionMail>().Remove(dbid);
    Player* player = world.players.Find(dbid);
    if (!player) return;
    Web3VNTRData& state = player->document.web3->vntr;
    state.amount = 0;
    // The outcome depends on the trouble at this moment, not on the one when the conversion began.
    conversion.success = TroubleOfWallets(world) != WalletTrouble::Refuse;
    if (!conversion.success) {
        Give(world, *player, StaticDataManager::HTokenId, conversion.qc);
        state.mint.reset();  // lifts the cooldown, so that he can try again at once
    }
    StoredMail mail;
    mail.shown.text = R"({"type":"Web3","body":)" + ToJson(conversion) + "}";
    SendMail(world, *player, std::move(mail));
}
DUE_WORK(EndConversion)

}  // namespace

float VNTRPrice(World& world) {
    const WalletNumbers& numbers = ServerNumbers<WalletNumbers>();
    const double share = Chance().For(static_cast<std::uint64_t>(Today(world))).Share();
    // Share 0.25 between 0.5 and 1.5 gives 0.5 + 1.0 * 0.25 = 0.75 dollars.
    return numbers.lowPrice + (numbers.highPrice - numbers.lowPrice) * static_cast<float>(share);
}

void BeginConversion(World& world, Player& player, const Web3MintVNTRBody& wanted) {
    PlayerDoc& document = player.document;
    const GInitialTransaction& economy = *StaticDataManager::GetInitialTransaction();
    const double now = world.Now().Seconds();
    Web3VNTRData& state = document.web3->vntr;
    // All checks come before Take, so a refused request costs nothing. This one also has to
    // precede the indexing of qcToUSD below.
    Require(wanted.idx >= 0 && wanted.idx < std::ssize(economy.qcToUSD), Web3Errors::OfferUnknown);
    Require(IsWalletAddress(wanted.wallet), Web3Errors::AddressInvalid);
    Require(!document.warpass.empty() && document.warpass.back().bought.epoch_time > 0, Web3Errors::PremiumMissing);
    const auto& [price, dollars] = economy.qcToUSD[static_cast<std::size_t>(wanted.idx)];
    Require(document.herotoken >= price, Web3Errors::HTokenMissing);
    Require(state.amount == 0, Web3Errors::Pending);
    // The cooldown runs from the start of the last conversion, not from its payout.
    Require(!state.mint || state.mint->epoch_time + economy.vntrConvesionCooldown <= now, Web3Errors::Cooldown);

    Take(world, player, StaticDataManager::HTokenId, price);
    state.mint = {now};
    // The cast drops the fraction: 5 dollars at a price of 0.75 are 6.67, so 6 VNTR.
    state.amount = static_cast<std::int32_t>(dollars / VNTRPrice(world));
    VNTRConversionMail& conversion = world.All<VNTRConversionMail>().Add(document.dbid);
    conversion.vntr = state.amount, conversion.qc = price, conversion.address = wanted.wallet;
    // Passes the dbid instead of a pointer, because the account may be gone by then.
    Schedule(world, "EndConversion", document.dbid,
             world.Now().AddSeconds(ServerNumbers<WalletNumbers>().convertSeconds));
}

}  // namespace Korrund
