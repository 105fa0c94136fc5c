/*
 * Runs the friends tab: it turns the friends, the player and his clan into sorted rows, and
 * reports duel requests and invitation rewards to the view. Observed data and entering the screen
 * lead to UpdateFriendsLeaderboard, which fetches everything anew and hands the rows to the panel.
 * The panel then holds the only copy, which RowOf searches and ToggleSortMode sorts again. Clicks
 * on rows and buttons open popups or send requests through the player manager.
 */
#include "Tovrenn.Runtime/community/friends/FriendsTab.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/friends/FriendRows.h"
#include "Tovrenn.Runtime/community/friends/Invitations.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// The match is known only from the clan's member record, so a friend outside the clan can't be
// watched.
bool CanBeWatched(const FriendData& row) {
    return row.clanmember && row.clanmember->IsInMatch();
}

}  // namespace

FriendsTab::FriendsTab(PresenterBase& page, const ScreenContext& context, CommunityView& view)
    : page_(page), context_(context), view_(&view) {
    // The clan's members are observed as well, because their records are copied into the rows and
    // decide who can be watched.
    for (const char* node : {"/game/player/friends*", "/game/player/clan/data/members*"})
        subscriptions_ += JsonDoc::Observe(node, this, &FriendsTab::UpdateFriendsLeaderboard);
    subscriptions_ += JsonDoc::Observe("/game/player/quests*", this, &FriendsTab::UpdateFriendQuestList);
    subscriptions_ += view.onEnterScreen.Connect([this] { UpdateFriendsLeaderboard(); });
    subscriptions_ += view.onPageFullScreen.Connect([this] { CheckShowFriendQuestList(); });

    FriendsPanel& panel = *view.friendsPanel;
    subscriptions_ += panel.onFriendSelected.Connect(std::bind_front(&FriendsTab::OnFriendSelected, this));
    subscriptions_ +=
        panel.onMatchAccepted.Connect([this](const std::string& token) { Players().AcceptFriendDuel(token, {}); });
    subscriptions_ +=
        panel.onMatchDeclined.Connect([this](const std::string& token) { Players().RejectFriendDuel(token, {}); });
    subscriptions_ += panel.sortBtn->onClick.Connect([this] { ToggleSortMode(); });
    subscriptions_ += panel.inviteBtn->onClick.Connect([this] {
        // Without friend quests there is no list to show, so the click goes straight to the
        // invitation. An open invitation blocks both.
        if (page_.IsPresenting() && inviting_.IsEmpty())
            FriendQuests().empty() ? GenerateInviteLink() : ShowFriendQuestList();
    });
    // Neither the label nor the gift waits for a first change of the data.
    ShowSortMode();
    UpdateFriendQuestList();
}

void FriendsTab::Enter() {
    UpdateFriendsLeaderboard();
    CheckShowFriendQuestList();
}

IPlayerManager& FriendsTab::Players() const {
    return *context_.Session().playerManager();
}

// The pointer leads into the panel's rows and is valid only until the next SetLeaderboard.
const FriendData* FriendsTab::RowOf(const std::string& playerId) const {
    const std::vector<FriendData>& rows = view_->friendsPanel->Leaderboard();
    const auto row = std::ranges::find(rows, playerId, &FriendData::id);
    return row == rows.end() ? nullptr : &*row;
}

// --- list

void FriendsTab::UpdateFriendsLeaderboard() {
    // Changes are dropped while the view is hidden; entering the screen or the tab fetches the
    // list again.
    if (!view_ || !view_->isVisible) return;
    std::vector<FriendData> friends = Players().GetFriends();
    // Has to come before the list is moved into FriendRowsOf. It also runs when the player's own
    // data is still missing, so duel requests appear without the ranking.
    SetInvites(friends);
    const MetaPlayerData* player = Players().GetPlayerData();
    if (!player) return;
    std::vector<FriendData> rows = FriendRowsOf(std::move(friends), *player, OwnClan(context_.Session()));
    SortFriends(rows, sortingMedals_);
    view_->friendsPanel->SetLeaderboard(std::move(rows));
}

void FriendsTab::SetInvites(const std::vector<FriendData>& friends) {
    std::vector<MatchInvite> invites;
    bool isRequesting = false;
    for (const FriendData& one : friends) {
        if (!one.recmatchtoken.empty()) invites.push_back({one.Name(), one.recmatchtoken});
        if (one.reqmatchtoken.empty()) continue;
        // If several friends have been asked, the name of the last one stays.
        view_->SetRequestedFriendName(one.Name());
        isRequesting = true;
    }
    // Set once after the loop, so it also goes back to false when no request is left.
    view_->SetIsRequestingFriendDuel(isRequesting);
    view_->SetInvites(invites);
}

void FriendsTab::ToggleSortMode() {
    sortingMedals_ = !sortingMedals_;
    // Sorts a copy of the rows already shown, without fetching new data, so the animation shows
    // nothing but the new order.
    std::vector<FriendData> rows = view_->friendsPanel->Leaderboard();
    SortFriends(rows, sortingMedals_);
    view_->friendsPanel->SetLeaderboard(std::move(rows), true);
    ShowSortMode();
}

void FriendsTab::ShowSortMode() {
    view_->friendsPanel->sortLabel->SetId("gui", sortingMedals_ ? "community_sort_medals" : "community_sort_online");
}

void FriendsTab::OnFriendSelected(const std::string& playerId, Vec2 position) {
    const FriendData* row = RowOf(playerId);
    // The row may be gone if the list changed, and a click during a page transition is ignored.
    if (!page_.IsPresenting() || !row) return;
    if (row->isPlayer) return ShowPlayerProfile(popup_, context_, playerId);
    // The id is bound by value, because the menu answers long after this call has returned.
    ShowFriendMenu(menu_, context_, {.isFriend = true, .canSpectate = CanBeWatched(*row), .position = position},
                   std::bind_front(&FriendsTab::OnFriendAction, this, playerId));
}

// The friend may have left the list while the menu was open.
void FriendsTab::OnFriendAction(const std::string& playerId, const std::string& word) {
    // Profile and duel need just the id and work without a row. Removing needs the row for the
    // name in its question. Watching needs the match data and tests it again, as the match may
    // have ended meanwhile.
    const FriendData* row = RowOf(playerId);
    if (word == "profile")
        ShowPlayerProfile(popup_, context_, playerId);
    else if (word == "duel")
        Players().RequestFriendDuel(playerId, {});
    else if (word == "remove" && row)
        RemoveFriend(*row);
    else if (word == "spectate" && row && CanBeWatched(*row))
        Players().SpectateMatch(row->clanmember->match.instance, row->clanmember->match.srvguid);
}

void FriendsTab::RemoveFriend(const FriendData& row) {
    // The name is escaped so that markup in it can't change how the question looks.
    const std::string question =
        Format(Localisation::GetLocaleText("gui", "community_remove_friend"), EscapeMarkup(row.Name()));
    // Keeps a copy of the id instead of the row, which an update of the list can replace before
    // the player answers.
    popup_.Show(std::make_shared<QueryPresenter>(context_.Views(), question, LossQuestion),
                [this, id = row.id](QueryPresenter& asked) {
                    if (asked.Result) Players().RemoveFriend(id, {});
                });
}

// --- inviting

std::vector<QuestData> FriendsTab::FriendQuests() const {
    return context_.Session().questManager()->GetLinearQuests(InviteFriendsListId);
}

void FriendsTab::UpdateFriendQuestList() {
    if (!view_) return;
    const std::vector<FriendQuestStep> steps = FriendQuestLine::Of(context_).steps;
    const auto count = [&](EQuestRewardStatus status) {
        return std::ranges::count(steps, status, &FriendQuestStep::rewardStatus);
    };
    // The gift stays until all steps are collected: with 5 steps it shows at 4 collected and is
    // hidden at 5. Without steps, 0 < 0 is false and it is hidden too.
    view_->friendsPanel->inviteGift->SetActive(count(EQuestRewardStatus::collected) < std::ssize(steps));
    view_->SetIsFriendRewardReady(count(EQuestRewardStatus::ready) > 0);
}

void FriendsTab::CheckShowFriendQuestList() {
    // Called both on entering the tab and when the page fills the screen, since either can happen
    // last. The list opens once both hold, and the test for an empty slot keeps it from opening
    // twice.
    const bool isInFront = view_->ActiveTab() == CommunityView::ETab::FriendsTab && view_->isFullScreen;
    if (page_.IsPresenting() && isInFront && quests_.IsEmpty() && !FriendQuests().empty()) ShowFriendQuestList();
}

void FriendsTab::ShowFriendQuestList() {
    // The list asks for the invitation through this callback, so both ways to invite end in
    // GenerateInviteLink.
    ShowInviteFriendsQuest(quests_, context_, [this] { GenerateInviteLink(); });
}

void FriendsTab::GenerateInviteLink() {
    // Tested here again because the quest list can call this without passing the invite button's
    // check.
    if (inviting_.IsEmpty()) ShowInviteFriend(inviting_, context_);
}

}  // namespace Korrund
