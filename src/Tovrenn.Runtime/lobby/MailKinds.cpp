#include <algorithm>

#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/lobby/MailChain.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"

namespace Korrund {
namespace {

struct MailKind {
    std::string_view type;
    void (*present)(const MailTurn& turn);
};

void PresentRankingReward(const MailTurn& turn) {
    ShowRankingReward(turn.slot, turn.context, turn.mail, turn.OpenReward());
}

// A feature that sends mails adds its row. All other types are shown as "PlayerUpdate" is.
constexpr MailKind MailKinds[] = {
    {"PlayerUpdate", [](const MailTurn& turn) { ShowMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"BasicText", [](const MailTurn& turn) { ShowTextMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"ClanMsg", [](const MailTurn& turn) { ShowClanMail(turn.slot, turn.context, turn.mail, turn.Delete()); }},
    {"ClanSupply",
     [](const MailTurn& turn) {
         ShowClanReward(turn.slot, turn.context, turn.mail, turn.OpenChest(ClanChestAssetId));
     }},
    {"SeasonReward", PresentRankingReward},
    {"TournamentReward", PresentRankingReward},
    {"ConsumeEntity", [](const MailTurn& turn) { turn.OpenReward()(); }},
    {"NotifyNftBurned", [](const MailTurn& turn) { turn.OpenReward()(); }},
};

}  // namespace

void PresentMail(const MailTurn& turn) {
    const auto kind = std::ranges::find(MailKinds, turn.mail.Type(), &MailKind::type);
    (kind == std::end(MailKinds) ? MailKinds[0] : *kind).present(turn);
}

}  // namespace Korrund
