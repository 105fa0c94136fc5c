#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/community/CommunityView.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class IPlayerManager;

// The rules of the friends tab: its list, duels, the menu beside a friend, and invitations. The results of requests
// arrive through the document; a refusal isn't shown.
class FriendsTab {
public:
    FriendsTab(PresenterBase& page, const ScreenContext& context, CommunityView& view);
    void Disconnect() { subscriptions_ = {}; }  // called when the page is disposed

    void Enter();

private:
    IPlayerManager& Players() const;
    const FriendData* RowOf(const std::string& playerId) const;

    void UpdateFriendsLeaderboard();  // does nothing while the page isn't visible: the list is rebuilt at each entry
    void SetInvites(const std::vector<FriendData>& friends);
    void ToggleSortMode();
    void ShowSortMode();
    void OnFriendSelected(const std::string& playerId, Vec2 position);
    void OnFriendAction(const std::string& playerId, const std::string& word);
    void RemoveFriend(const FriendData& row);

    std::vector<QuestData> FriendQuests() const;
    void UpdateFriendQuestList();
    void CheckShowFriendQuestList();
    void ShowFriendQuestList();
    void GenerateInviteLink();

    PresenterBase& page_;
    const ScreenContext context_;
    const Ref<CommunityView> view_;
    bool sortingMedals_ = false;
    PopupSlot popup_{page_}, menu_{page_}, quests_{page_}, inviting_{page_};
    Subscriptions subscriptions_;
};

}  // namespace Korrund
