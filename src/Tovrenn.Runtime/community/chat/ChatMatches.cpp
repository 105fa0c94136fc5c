// What the player asks of matches in the clan's chat.

#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Runtime/clans/OwnClan.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/community/chat/ChatActions.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"

namespace Korrund {

void ChatActions::ConnectMatches() {
    ClanChat& chat = *view_->chat;
    subscriptions_ += view_->onDuel.Connect([this] {
        if (page_.IsPresenting()) ShowFriendlyMatchRequest(popup_, context_);
    });
    subscriptions_ += chat.onAcceptDuel.Connect([this](const std::string& token) {
        if (page_.IsPresenting()) subscriptions_ += Clans().AcceptClanDuel(token, ShowingRefusal());
    });
    subscriptions_ += chat.onJoinTeamMatch.Connect([this](const std::string& token, int team) {
        if (page_.IsPresenting()) subscriptions_ += Clans().AcceptClanTeamMatch(token, team, ShowingRefusal());
    });
    for (auto* cancel : {&chat.onCancelDuel, &chat.onCancelTeamMatch})
        subscriptions_ += cancel->Connect([this] { tab_.CancelDuel(); });
    for (auto* spectate : {&chat.onSpectateDuel, &chat.onSpectateTeamMatch})
        subscriptions_ += spectate->Connect([this](const std::string& messageId) { OnSpectateDuel(messageId); });
}

void ChatActions::OnSpectateDuel(const std::string& messageId) {
    const ClanMessage* message = page_.IsPresenting() ? Find(messageId) : nullptr;
    const auto* match = message ? dynamic_cast<const MatchSystemMessage*>(message->systemMessage.get()) : nullptr;
    if (match && match->instance != UINT64_MAX && !match->srvguid.empty())
        context_.Session().playerManager()->SpectateMatch(match->instance, match->srvguid);
}

}  // namespace Korrund
