/*
 * Keeps a ranking in step with the clan members in the session's data and decides what a tap on a
 * row opens. The observers and the tap handler are connected in Setup, so a derived class that
 * overrides it has to call it. The derived class loads the rows and passes them to
 * SetLeaderboardData; later member changes are written into a copy of one row, which then goes
 * back to the list.
 */
#pragma once

#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rankings/RankingList.h"
#include "Tovrenn.Runtime/ui/rankings/RankingRows.h"

namespace Korrund {

// Base of the screens with one ranking of players, which is the PlayerRanking `playerList` of their view. It updates
// the rows of members of the player's clan, and handles taps on rows.
template <class T>
class LeaderboardPresenter : public FullScreenObserverPresenter<T> {
protected:
    explicit LeaderboardPresenter(const ScreenContext& context) : FullScreenObserverPresenter<T>(context) {}

    void Setup() override {
        constexpr auto members = "/game/player/clan/data/members/*";
        this->Observe(members, &LeaderboardPresenter::OnMemberChanged, EModificationType::Added);
        // Shares the handler of Added, which works for both because it replaces the whole member
        // in the row.
        this->Observe(members, &LeaderboardPresenter::OnMemberChanged, EModificationType::Modified);
        this->Observe(members, &LeaderboardPresenter::OnMemberRemoved, EModificationType::Removed);
        this->untilDisposed +=
            List().onSelectPlayer.Connect([this](const std::string& id, Vec2 at) { OnSelectPlayer(id, at); });
    }

    PlayerRanking& List() const { return *this->view->playerList; }

    // Sorts here, so callers may pass the rows in any order. Without a view the rows are dropped.
    void SetLeaderboardData(std::vector<LeaderboardData> rows) {
        SortRanking(rows);
        if (this->view) List().SetPlayers(std::move(rows));
    }

private:
    // Gives a copy that the caller can edit and pass to UpdatePlayer. It is empty without a view,
    // for a member who is not in the ranking, and for the player's own row, which the member
    // handlers thus leave alone.
    std::optional<LeaderboardData> RowOfOther(const ClanMemberData& member) const {
        const LeaderboardData* row = this->view ? List().FindPlayer(member.id) : nullptr;
        return row && !row->isPlayer ? std::optional(*row) : std::nullopt;
    }

    void OnMemberChanged(const ClanMemberData& member) {
        std::optional<LeaderboardData> row = RowOfOther(member);
        if (!row) return;
        row->clanmember = member;
        // While the clan manager has no clan data, the row keeps the clan it had.
        if (const ClanStatusData* link = this->Session().clanManager()->GetClan(); link && link->data)
            row->clan = link->data->clan;
        List().UpdatePlayer(*row);
    }

    void OnMemberRemoved(const ClanMemberData& member) {
        std::optional<LeaderboardData> row = RowOfOther(member);
        if (!row) return;
        row->clanmember.reset();
        row->clan.reset();
        List().UpdatePlayer(*row);
    }

    // Points into the list's row, so use the result at once and don't keep it. The view must
    // exist.
    const MatchData* LiveMatchOf(const std::string& playerId) const {
        const LeaderboardData* row = List().FindPlayer(playerId);
        return row && row->clanmember && row->clanmember->IsInMatch() ? &row->clanmember->match : nullptr;
    }

    void OnSelectPlayer(const std::string& playerId, Vec2 position) {
        if (!LiveMatchOf(playerId)) return ShowPlayerProfile(profile_, this->Context(), playerId);
        ShowFriendMenu(tooltip_, this->Context(), {.canSpectate = true, .position = position},
                       [this, playerId](const std::string& word) {
                           if (word == "profile") ShowPlayerProfile(profile_, this->Context(), playerId);
                           if (word == "spectate") SpectatePlayer(playerId);
                       });
    }

    void SpectatePlayer(const std::string& playerId) {
        // Looks the match up again: if it has ended since the menu opened, nothing happens.
        if (const MatchData* match = LiveMatchOf(playerId))
            this->Session().playerManager()->SpectateMatch(match->instance, match->srvguid);
    }

    PopupSlot profile_{*this}, tooltip_{*this};
};

}  // namespace Korrund
