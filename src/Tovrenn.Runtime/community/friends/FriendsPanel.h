#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Contract/LeaderboardData.h"

namespace Korrund {

// A friend's request for a duel.
struct MatchInvite {
    std::string playerName, matchToken;
};

class MatchInviteWidget : public Component {
public:
    Ref<LocalizeText> text;
    Ref<Button> acceptBtn, declineBtn;
    PARTS(text, acceptBtn, declineBtn)
};

// The contents of the friends tab: requests for duels, and a ranking of the player and his friends.
class FriendsPanel : public Component {
public:
    Signal<const std::string&> onMatchAccepted, onMatchDeclined;  // gets the match's token
    Signal<const std::string&, Vec2> onFriendSelected;            // friend's id, and his row's position

    Ref<Button> inviteBtn, sortBtn;
    Ref<LocalizeText> sortLabel;
    Ref<Label> onlineFriends;
    Ref<SceneObject> noFriends, inviteGift;
    Ref<PoolableList> friendList;
    Rows<MatchInviteWidget> invites;
    PARTS(inviteBtn, sortBtn, sortLabel, onlineFriends, noFriends, inviteGift, friendList, invites)

    const std::vector<FriendData>& Leaderboard() const { return rows_; }
    void SetLeaderboard(std::vector<FriendData> rows, bool playSortAnim = false);  // hidden without friends
    void SetInvites(std::span<const MatchInvite> received);

private:
    void FillRow(SimplePoolableObject& widget, int rank);

    std::vector<FriendData> rows_;
    bool playSortAnim_ = false;
};

}  // namespace Korrund
