/*
 * Keeps a scrolling list and the pinned copy of the player's own row in step. The subclasses store
 * their data and call Show, which sets the counts and the gap, fills the pinned row and ends the
 * loading state; the list then asks for its rows through Fill. LateUpdate moves the pinned row to
 * the gap, or to the edge nearest to it.
 */
#include "Tovrenn.Runtime/ui/rankings/RankingList.h"

#include <algorithm>
#include <cmath>

#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

template <class Row>
std::optional<int> IndexOfOwn(const std::vector<Row>& rows, auto isOwn) {
    const auto own = std::ranges::find_if(rows, isOwn);
    return own == rows.end() ? std::nullopt : std::optional(static_cast<int>(own - rows.begin()));
}

}  // namespace

void RankingList::Created() {
    // The row at the player's index stays unfilled and hidden, which makes the gap. The others
    // must be shown again, because a reused row may have been the gap before. Without an own row
    // the comparison is true for each index.
    rows->initializeDelegate = [this](SimplePoolableObject& widget, int index) {
        // The pool activates and deactivates the row itself, so its child is used here.
        widget.Object().Child(0).SetActive(index != ownIndex_);
        if (index != ownIndex_) Fill(widget, index, index);
    };
    center_ = btnCenter->onClick.Connect([this] { CenterOnOwnRow(); });
}

void RankingList::SetShowLoading(bool isLoading) {
    // Must come first: Show ends by calling this method with false, which would hide the loader
    // again.
    if (isLoading) Show(0, std::nullopt);
    if (loading) loading->SetActive(isLoading);
    if (empty) empty->SetActive(!isLoading && count_ == 0);
    if (failure) failure->SetActive(false);
}

void RankingList::ShowFailure() {
    Show(0, std::nullopt);
    // Show has just turned on `empty`, as the count is 0, and turned off `failure`, so both are
    // set after it.
    if (empty) empty->SetActive(false);
    if (failure) failure->SetActive(true);
}

void RankingList::SetScoreIcon(SpritePtr icon) {
    scoreIcon_ = std::move(icon);
}

// `ownIndex` counts in the full data and may lie beyond the listed rows. With `maxEntries` 100 and
// index 250, one cell is added at the bottom and the pinned row gets rank -1. An empty optional
// compares as less than any number, so it adds no gap.
void RankingList::Show(int count, std::optional<int> ownIndex) {
    count_ = count;
    ownIndex_ = ownIndex;
    // Adds a gap at the end if the player's own row comes after the listed ones; otherwise it would cover the last row.
    rows->marginBottom = rows->marginTop + (ownIndex >= rows->maxEntries ? rows->cellSize : 0);
    rows->SetEntryCount(count);
    pinned->SetActive(ownIndex.has_value());
    if (ownIndex) FillPinned();
    SetShowLoading(false);
}

void RankingList::FillPinned() {
    // Needs `ownIndex_` to be set; both callers make sure of it.
    Fill(*pinnedRow, *ownIndex_, *ownIndex_ >= rows->maxEntries ? -1 : *ownIndex_);
}

void RankingList::Refill(int index) {
    // The player's own entry has no visible row in the list, so only the pinned copy changes.
    if (index == ownIndex_) return FillPinned();
    rows->UpdateEntries(count_);
}

Vec3 RankingList::GapInWorld() const {
    // An own row after the listed ones uses the position just behind the last of them, where Show
    // has left the gap. Needs `ownIndex_` to be set.
    return rows->list->Place().ToWorld(rows->GetPositionForRank(std::min(*ownIndex_, rows->maxEntries)));
}

void RankingList::CenterOnOwnRow() {
    if (!ownIndex_) return;
    rows->Object().Get<ScrollArea>()->StopMovement();
    rows->CenterToWorldPoint(GapInWorld());
}

void RankingList::LateUpdate() {
    if (!ownIndex_) return;
    const Transform& window = rows->Object().Place();
    // The farthest the pinned row may move from the middle and still be fully visible. With a
    // height of 600 and cells of 100 it is 250: a gap at -290 puts the row at -250, and `seek`
    // gets an alpha of 40 / 100 = 0.4. In a window lower than a cell it is 0, which keeps the
    // bounds of the clamp in order.
    const float reach = std::max((window.GetRect().height - rows->cellSize) / 2, 0.0f);
    const float gap = window.ToLocal(GapInWorld()).y, y = std::clamp(gap, -reach, reach);
    if (Transform& place = pinned->Place(); place.LocalPosition().y != y) place.SetLocalPosition({0, y, 0});
    seek->alpha = std::min(std::abs(gap - y) / rows->cellSize, 1.0f);
    seek->Object().SetActive(seek->alpha > 0.01f);
    // Flips the arrow when the gap lies above the pinned row.
    if (const float side = gap > y ? -1 : 1; orientation->Place().LocalScale().y != side)
        orientation->Place().SetLocalScale({1, side, 1});
}

void PlayerRanking::SetPlayers(std::vector<LeaderboardData> players) {
    // Stored before Show, because Fill reads the entries from here.
    players_ = std::move(players);
    Show(static_cast<int>(players_.size()), IndexOfOwn(players_, &LeaderboardData::isPlayer));
}

void PlayerRanking::UpdatePlayer(const LeaderboardData& player) {
    const auto row = std::ranges::find(players_, player.id, &LeaderboardData::id);
    if (row == players_.end()) return;
    *row = player;
    Refill(static_cast<int>(row - players_.begin()));
}

// The pointer leads into `players_`, so it is valid only until the next SetPlayers. Null if the id
// isn't listed.
const LeaderboardData* PlayerRanking::FindPlayer(const std::string& id) const {
    const auto row = std::ranges::find(players_, id, &LeaderboardData::id);
    return row == players_.end() ? nullptr : &*row;
}

void PlayerRanking::Fill(SimplePoolableObject& widget, int index, int rank) {
    auto& row = static_cast<LeaderboardWidget&>(widget);
    row.SetPlayerInfo(players_[index], rank);
    if (scoreIcon_) row.SetScoreIcon(*scoreIcon_);
    // Captures only two pointers, which std::function stores without allocating memory. This runs for each row that
    // scrolls in.
    row.onClick = [this, &row] { onSelectPlayer(std::string(row.PlayerId()), row.ScreenPosition()); };
}

void ClanRanking::SetClans(std::vector<ClanProfilData> clans) {
    clans_ = std::move(clans);
    Show(static_cast<int>(clans_.size()), IndexOfOwn(clans_, &ClanProfilData::isPlayerClan));
}

void ClanRanking::Fill(SimplePoolableObject& widget, int index, int rank) {
    auto& row = static_cast<ClanLeaderboardWidget&>(widget);
    row.SetData(clans_[index], rank);
    if (scoreIcon_) row.scoreImage->SetSprite(*scoreIcon_);
    // The id is captured by value, so the handler doesn't depend on `clans_`, which SetClans
    // replaces.
    row.clan->onClick = [this, id = clans_[index].id] { onSelectClan(id); };
}

ELEMENT(PlayerRanking);
ELEMENT(ClanRanking);

}  // namespace Korrund
