/*
 * Shows the ranking of friends and the requests for duels. SetLeaderboard stores the rows before
 * it updates the pooled list, because the list has FillRow read them by index.
 */
#include "Tovrenn.Runtime/community/friends/FriendsPanel.h"

#include <algorithm>

#include "Corvane.Runtime/ui/ViewElement.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"
#include "base/Format.h"

namespace Korrund {

PART(MatchInviteWidget);
PART(FriendsPanel);

void FriendsPanel::SetLeaderboard(std::vector<FriendData> rows, bool playSortAnim) {
    rows_ = std::move(rows);
    // The player's own row is no friend: 5 rows mean 4 friends.
    const int friends = std::max(static_cast<int>(rows_.size()) - 1, 0);
    const auto online = std::ranges::count_if(rows_, [](const FriendData& row) { return row.online && !row.isPlayer; });
    onlineFriends->SetText(Format("{0}/{1}", online, friends));
    noFriends->SetActive(friends == 0);
    friendList->initializeDelegate = std::bind_front(&FriendsPanel::FillRow, this);
    // Raised only during the update, so that rows filled later, such as when scrolling, don't play
    // the animation.
    playSortAnim_ = playSortAnim;
    // Without friends the player's own row is left out too.
    friendList->UpdateEntries(friends == 0 ? 0 : friends + 1);
    playSortAnim_ = false;
}

void FriendsPanel::FillRow(SimplePoolableObject& widget, int rank) {
    const FriendData& shown = rows_.at(static_cast<std::size_t>(rank));
    auto& row = static_cast<LeaderboardWidget&>(widget);
    row.SetFriendInfo(shown);
    // The extra copy of the id stays valid even if a handler refills this row and thereby replaces
    // this closure.
    row.onClick = [this, &row, id = shown.id] { onFriendSelected(std::string(id), row.ScreenPosition()); };
    if (playSortAnim_) row.OnSort();
}

void FriendsPanel::SetInvites(std::span<const MatchInvite> received) {
    invites.Show(received, [this](MatchInviteWidget& row, const MatchInvite& invite, Subscriptions& whileShown) {
        // Escaped so that markup in a player's name appears as plain text.
        row.text->SetIdWithArgs("gui", "community_match_invite", {EscapeMarkup(invite.playerName)});
        whileShown += row.acceptBtn->onClick.Connect([this, token = invite.matchToken] { onMatchAccepted(token); });
        whileShown += row.declineBtn->onClick.Connect([this, token = invite.matchToken] { onMatchDeclined(token); });
    });
}

}  // namespace Korrund
