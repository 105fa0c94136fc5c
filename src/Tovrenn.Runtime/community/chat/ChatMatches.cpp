// The player's actions on matches in the clan's chat.

#include <algorithm>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/community/chat/ChatActions.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {

// Most handlers check the page at the moment of the tap, since their subscriptions last until
// Disconnect(), even while the page isn't presenting.
void ChatActions::ConnectMatches() {
    ClanChat& chat = *view_->chat;
    subscriptions_ += view_->onDuel.Connect([this] {
        if (page_.IsPresenting()) ShowFriendlyMatchRequest(popup_, context_);
    });
    subscriptions_ += view_->clanPanel->onInfo.Connect([this](Vec2 position) {
        if (page_.IsPresenting()) ShowDuelInfo(tooltip_, context_, position, {-20, -20});
    });
    subscriptions_ += chat.onAcceptDuel.Connect([this](const std::string& token) {
        if (page_.IsPresenting()) subscriptions_ += Clans().AcceptClanDuel(token, ShowingRefusal());
    });
    subscriptions_ += chat.onJoinTeamMatch.Connect([this](const std::string& token, int team) {
        if (page_.IsPresenting()) subscriptions_ += Clans().AcceptClanTeamMatch(token, team, ShowingRefusal());
    });
    subscriptions_ += chat.onAcceptCoopMatch.Connect([this](const std::string& messageId) { OnAcceptCoop(messageId); });
    // Cancelling a duel and a team match end in the same call, because neither signal carries a
    // message id.
    for (auto* cancel : {&chat.onCancelDuel, &chat.onCancelTeamMatch})
        subscriptions_ += cancel->Connect([this] { tab_.CancelDuel(); });
    for (auto* spectate : {&chat.onSpectateDuel, &chat.onSpectateTeamMatch})
        subscriptions_ += spectate->Connect([this](const std::string& messageId) { OnSpectateDuel(messageId); });
}

void ChatActions::UpdateEventInfo(ClanCoopRequest& request) const {
    IEventManager& events = *context_.Session().eventManager();
    const EventData record = events.GetEventPlayData(request.eventGuid);
    // An id of 0 marks an event without play data. Its tickets become -1, which keeps it apart
    // from a player who has 0 tickets left.
    request.eventTickets = record.id != 0 ? record.tickets : -1;
    request.eventTicketsMax = events.GetMaxFreeTickets(record.id);
}

void ChatActions::OnAcceptCoop(const std::string& messageId) {
    IEventManager& events = *context_.Session().eventManager();
    const ClanMessage* message = page_.IsPresenting() ? Find(messageId) : nullptr;
    // The cast gives null when the message holds something other than a co-op request, so one
    // check below covers all the failed steps.
    const auto* request = message ? dynamic_cast<const ClanCoopRequest*>(message->encodedMessage.get()) : nullptr;
    if (!request || events.GetEventPlayData(request->eventGuid).id == 0) return;
    // The planning may arrive later, so the event's guid is copied out of the message, and a weak
    // pointer tells whether the page still exists.
    events.GetEventPlanning([this, &page = page_, life = page_.weak_from_this(), messageId,
                             guid = request->eventGuid](const IEventManager::Planning& planning) {
        const auto event = std::ranges::find(*planning, guid, &EventInstance::guid);
        // The expiry test has to come first: once the page is gone, neither `page` nor `this` may
        // be touched.
        if (!life.expired() && page.IsPresenting() && event != planning->end()) JoinCoop(messageId, *event);
    });
}

// The order decides what the player is told: an ended event is refused even if tickets are missing
// too. With 0 tickets the ticket popup opens, with 1 the request is sent.
void ChatActions::JoinCoop(const std::string& messageId, const EventInstance& event) {
    if (event.end < PluginManager::ServerTime())
        FloatingAlert::ShowRefusal("event_ended");
    else if (context_.Session().eventManager()->GetEventPlayData(event.guid).tickets < 1)
        ShowEventTickets(popup_, context_, event);
    else
        subscriptions_ += Clans().AcceptClanEvent(messageId, event.guid, ShowingRefusal());
}

void ChatActions::OnSpectateDuel(const std::string& messageId) {
    const ClanMessage* message = page_.IsPresenting() ? Find(messageId) : nullptr;
    const auto* match = message ? dynamic_cast<const MatchSystemMessage*>(message->systemMessage.get()) : nullptr;
    // The highest 64-bit value stands for no instance. Spectating needs both an instance and a
    // server guid.
    if (match && match->instance != UINT64_MAX && !match->srvguid.empty())
        context_.Session().playerManager()->SpectateMatch(match->instance, match->srvguid);
}

}  // namespace Korrund
