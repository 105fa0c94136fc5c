#pragma once

#include <string_view>
#include <vector>

namespace Korrund {

struct ClanMessage;
struct ClanStatusData;
struct FriendData;

// The numbers behind the badges of the page's tabs and the lobby's bottom bar.
struct CommunityCounters {
    int FriendOnlineCount = 0, FriendlyMatchRequestCount = 0;
    int ClanMemberOnlineCount = 0;  // includes the player
    int ClanUnreadMessageCount = 0, ClanPendingMemberCount = 0;
    bool IsPlayerValidMembr = false, IsPlayerAdmin = false;

    int ClanBadge() const;
    int OthersOnline() const;  // members of the player's clan who are online, without himself

    void CountFriends(const std::vector<FriendData>& friends);
    // `lastSeen`: time stamp of the newest message that the player has seen.
    void CountClan(const ClanStatusData* status, std::string_view playerId, const std::vector<ClanMessage>& chat,
                   double lastSeen);
};

// Whether the chat has a row for this message: a deleted message shows a notice, a withdrawn request nothing.
bool GetsChatRow(const ClanMessage& message);

}  // namespace Korrund
