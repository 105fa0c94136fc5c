#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Contract/LeaderboardData.h"

namespace Korrund {

// A friend asks for a duel.
struct MatchInvite {
    std::string playerName, matchToken;
};

class MatchInviteWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> text;
    Corvane::Ref<Corvane::Button> acceptBtn, declineBtn;
    PARTS(text, acceptBtn, declineBtn)
};

// What the friends tab shows: the duels that the player is asked for, and his friends with himself among them.
class FriendsPanel : public Corvane::Component {
public:
    Corvane::Signal<const std::string&> onMatchAccepted, onMatchDeclined;  // the token
    Corvane::Signal<const std::string&, Corvane::Vec2> onFriendSelected;   // his id, and where his row is on the screen

    Corvane::Ref<Corvane::Button> inviteBtn, sortBtn;
    Corvane::Ref<Corvane::LocalizeText> sortLabel;
    Corvane::Ref<Corvane::Label> onlineFriends;
    Corvane::Ref<Corvane::SceneObject> noFriends, inviteGift;
    Corvane::Ref<Corvane::PoolableList> friendList;
    Corvane::Rows<MatchInviteWidget> invites;
    PARTS(inviteBtn, sortBtn, sortLabel, onlineFriends, noFriends, inviteGift, friendList, invites)

    const std::vector<FriendData>& Leaderboard() const { return rows_; }
    void SetLeaderboard(std::vector<FriendData> rows, bool playSortAnim = false);  // the player alone isn't listed
    void SetInvites(std::span<const MatchInvite> received);

private:
    void FillRow(Corvane::SimplePoolableObject& widget, int rank);

    std::vector<FriendData> rows_;
    bool playSortAnim_ = false;
};

}  // namespace Korrund
