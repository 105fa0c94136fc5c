#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Canvas.h"
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"

namespace Korrund {

// Shows the first hundred entries, in the given order. The player's own row is a pinned copy over a gap in the list.
// When the gap scrolls out of view, the copy stays at the edge and shows an arrow, which scrolls back.
class RankingList : public Component {
public:
    Ref<PoolableList> rows;
    Ref<SceneObject> pinned, orientation;
    Ref<SimplePoolableObject> pinnedRow;
    Ref<CanvasGroup> seek;
    Ref<Button> btnCenter;
    Maybe<SceneObject> loading, empty, failure;
    PARTS(rows, pinned, orientation, pinnedRow, seek, btnCenter, loading, empty, failure)

    void SetShowLoading(bool isLoading);  // replaces the rows until new ones are set
    void ShowFailure();                   // says that the ranking can't be loaded
    void SetScoreIcon(SpritePtr icon);    // call before setting the rows; default: the icon for medals
    void CenterOnOwnRow();

    void Created();
    void LateUpdate();

protected:
    void Show(int count, std::optional<int> ownIndex);
    void Refill(int index);
    // `rank` is -1 for the player's own row after the listed ones.
    virtual void Fill(SimplePoolableObject& widget, int index, int rank) = 0;

    std::optional<SpritePtr> scoreIcon_;

private:
    void FillPinned();
    Vec3 GapInWorld() const;

    int count_ = 0;
    std::optional<int> ownIndex_;
    Subscription center_;
};

// A ranking of players: the template PlayerList.
class PlayerRanking : public RankingList {
public:
    Signal<const std::string&, Vec2> onSelectPlayer;  // player's id, and his row's position

    void SetPlayers(std::vector<LeaderboardData> players);  // the order is defined in RankingRows.h
    void UpdatePlayer(const LeaderboardData& player);       // keeps the player's place
    const LeaderboardData* FindPlayer(const std::string& id) const;

private:
    void Fill(SimplePoolableObject& widget, int index, int rank) override;

    std::vector<LeaderboardData> players_;
};

// A ranking of clans: the template RankedClanList.
class ClanRanking : public RankingList {
public:
    Signal<const std::string&> onSelectClan;

    void SetClans(std::vector<ClanProfilData> clans);

private:
    void Fill(SimplePoolableObject& widget, int index, int rank) override;

    std::vector<ClanProfilData> clans_;
};

}  // namespace Korrund
