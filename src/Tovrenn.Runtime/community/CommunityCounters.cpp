/*
 * Counts what the community badges show. CountFriends and CountClan start again from 0 at each
 * call, and ClanBadge and OthersOnline work from the clan numbers stored last.
 */
#include "Tovrenn.Runtime/community/CommunityCounters.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/community/clan/ClanStanding.h"

namespace Korrund {

int CommunityCounters::ClanBadge() const {
    // With 2 pending members and 3 unread messages an admin gets 5 and another valid member 3.
    return IsPlayerValidMembr ? (IsPlayerAdmin ? ClanPendingMemberCount : 0) + ClanUnreadMessageCount : 0;
}

int CommunityCounters::OthersOnline() const {
    // Leaves out the player himself; the lower limit keeps the result at 0 if nobody is counted as
    // online.
    return IsPlayerValidMembr ? std::max(ClanMemberOnlineCount - 1, 0) : 0;
}

void CommunityCounters::CountFriends(const std::vector<FriendData>& friends) {
    FriendOnlineCount = FriendlyMatchRequestCount = 0;
    for (const FriendData& one : friends) {
        FriendOnlineCount += one.online;
        FriendlyMatchRequestCount += !one.recmatchtoken.empty();
    }
}

void CommunityCounters::CountClan(const ClanStatusData* status, std::string_view playerId,
                                  const std::vector<ClanMessage>& chat, double lastSeen) {
    const ClanData* clan = JoinedClan(status);
    const ClanMemberData* player = clan ? clan->GetMemberData(playerId) : nullptr;
    IsPlayerValidMembr = player && player->State() == EClanMemberState::Valid;
    IsPlayerAdmin = player && IsClanAdmin(*player);
    // Reset before the early return, so that a player without a clan keeps no old numbers.
    ClanMemberOnlineCount = ClanPendingMemberCount = ClanUnreadMessageCount = 0;
    if (!clan) return;
    for (const ClanMemberData& member : clan->members) {
        ClanMemberOnlineCount += member.online && member.State() == EClanMemberState::Valid;
        ClanPendingMemberCount += member.State() == EClanMemberState::Pending;
    }
    for (const ClanMessage& message : chat)
        ClanUnreadMessageCount += message.time.epoch_time > lastSeen && GetsChatRow(message);
}

// Also decides which messages count as unread, so the badge leaves out those that get no row.
bool GetsChatRow(const ClanMessage& message) {
    return !message.text.empty() || (!message.editor.empty() && message.Type() != EClanMessageType::Encoded);
}

}  // namespace Korrund
