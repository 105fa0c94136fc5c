#pragma once

#include <string_view>
#include <vector>

namespace Korrund {

struct ClanMessage;
struct ClanStatusData;
struct FriendData;

// What the page's tabs and the lobby's bottom bar tell of.
struct CommunityCounters {
    int FriendOnlineCount = 0, FriendlyMatchRequestCount = 0;
    int ClanMemberOnlineCount = 0;  // with the player
    int ClanUnreadMessageCount = 0, ClanPendingMemberCount = 0;
    bool IsPlayerValidMembr = false, IsPlayerAdmin = false;

    int ClanBadge() const;
    int OthersOnline() const;  // in his clan

    void CountFriends(const std::vector<FriendData>& friends);
    // `lastSeen`: the time stamp of the newest message that he has seen.
    void CountClan(const ClanStatusData* status, std::string_view playerId, const std::vector<ClanMessage>& chat,
                   double lastSeen);
};

// Whether the chat shows anything for it: a deleted message has a notice, a withdrawn request nothing.
bool GetsChatRow(const ClanMessage& message);

}  // namespace Korrund
