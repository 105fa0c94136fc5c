/*
 * Chooses how a mail is shown by looking up its type in a constant table. Each row's function
 * either opens a popup, with one of the turn's callbacks to run at its end, or runs such a
 * callback at once. The rows hold no state; everything they need comes with the MailTurn.
 */
#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/MailBody.h"
#include "Tovrenn.Runtime/lobby/MailChain.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"

namespace Korrund {

struct MintedItem {
    std::string type;  // "minerbot"; everything else is a crate
    FIELDS(MintedItem, type)
};
RECORD(MintedItem)

namespace {

// A plain function pointer suffices because no row captures anything, and it allows the table to
// be constexpr.
struct MailKind {
    std::string_view type;
    void (*present)(const MailTurn& turn);
};

void PresentRankingReward(const MailTurn& turn) {
    ShowRankingReward(turn.slot, turn.context, turn.mail, turn.OpenReward());
}

void PresentMinted(const MailTurn& turn) {
    const bool isMineBot = BodyOf<MintedItem>(turn.mail).type == "minerbot";
    const std::string text =
        Localisation::GetLocaleText("gui", isMineBot ? "miner_bot_ready_popup" : "nft_lootcrate_ready");
    turn.slot.Show(std::make_shared<MessagePresenter>(turn.context.Views(), text), turn.DeleteAndShowProfile());
}

// The player's answer comes after this function has returned, so the turn is captured by value. A
// refusal deletes the mail at once with mint set to false; a claim first shows a message and
// passes the deletion along with it, with mint set to true.
void PresentGreeting(const MailTurn& turn) {
    ShowClaimMineBot(turn.slot, turn.context, [turn](bool claimed) {
        if (!claimed) return turn.Delete(false)();
        const std::string text = Localisation::GetLocaleText("gui", "miner_bot_mint_started");
        turn.slot.Show(std::make_shared<MessagePresenter>(turn.context.Views(), text), turn.Delete(true));
    });
}

// A feature that uses mails adds its row here. Unknown types are shown like "PlayerUpdate".
constexpr MailKind MailKinds[] = {
    {"PlayerUpdate", [](const MailTurn& turn) { ShowMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"BasicText", [](const MailTurn& turn) { ShowTextMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"ClanMsg", [](const MailTurn& turn) { ShowClanMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"ClanSupply",
     [](const MailTurn& turn) {
         // The chest belongs to the closing callback, so the clan's popup comes before it.
         ShowClanReward(turn.slot, turn.context, turn.mail, turn.OpenChest(ClanChestAssetId));
     }},
    {"SeasonReward", PresentRankingReward},
    {"TournamentReward", PresentRankingReward},
    {"ConsumeEntity", [](const MailTurn& turn) { turn.OpenReward()(); }},
    {"NotifyNftBurned", [](const MailTurn& turn) { turn.OpenReward()(); }},
    {"NotifyNftMinted", PresentMinted},
    {"MintGreetingsNft", PresentGreeting},
    {"Web3", [](const MailTurn& turn) { ShowConversionMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
};

}  // namespace

void PresentMail(const MailTurn& turn) {
    // The type must match exactly. One without a row, such as "Gift", ends at std::end and falls
    // back to row 0, so "PlayerUpdate" has to stay the first row.
    const auto kind = std::ranges::find(MailKinds, turn.mail.Type(), &MailKind::type);
    (kind == std::end(MailKinds) ? MailKinds[0] : *kind).present(turn);
}

}  // namespace Korrund
