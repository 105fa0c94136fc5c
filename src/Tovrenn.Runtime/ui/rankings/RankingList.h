#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Canvas.h"
#include "Tovrenn.Runtime/ui/rankings/LeaderboardWidget.h"

namespace Korrund {

// The best hundred, in the order given. The list leaves a gap for the player's own row: a pinned copy stands in it, and
// stays at the edge when the gap scrolls out of sight. Its arrow, which fades in there, leads back.
class RankingList : public Corvane::Component {
public:
    Corvane::Ref<Corvane::PoolableList> rows;
    Corvane::Ref<Corvane::SceneObject> pinned, orientation;
    Corvane::Ref<Corvane::SimplePoolableObject> pinnedRow;
    Corvane::Ref<Corvane::CanvasGroup> seek;
    Corvane::Ref<Corvane::Button> btnCenter;
    Corvane::Maybe<Corvane::SceneObject> loading, empty;
    PARTS(rows, pinned, orientation, pinnedRow, seek, btnCenter, loading, empty)

    void SetShowLoading(bool isLoading);         // in place of the rows; new rows end it
    void SetScoreIcon(Corvane::SpritePtr icon);  // before the rows; without it, scores are medals
    void CenterOnOwnRow();

    void Created();
    void LateUpdate();

protected:
    void Show(int count, std::optional<int> ownIndex);
    void Refill(int index);
    // `rank` is -1 for an own row behind the listed ones.
    virtual void Fill(Corvane::SimplePoolableObject& widget, int index, int rank) = 0;

    std::optional<Corvane::SpritePtr> scoreIcon_;

private:
    void FillPinned();
    Corvane::Vec3 GapInWorld() const;

    int count_ = 0;
    std::optional<int> ownIndex_;
    Corvane::Subscription center_;
};

// The template PlayerList.
class PlayerRanking : public RankingList {
public:
    Corvane::Signal<const std::string&, Corvane::Vec2> onSelectPlayer;  // his id, and where his row is on the screen

    void SetPlayers(std::vector<LeaderboardData> players);  // see RankingRows.h for their order
    void UpdatePlayer(const LeaderboardData& player);       // in his place
    const LeaderboardData* FindPlayer(const std::string& id) const;

private:
    void Fill(Corvane::SimplePoolableObject& widget, int index, int rank) override;

    std::vector<LeaderboardData> players_;
};

// The template RankedClanList.
class ClanRanking : public RankingList {
public:
    Corvane::Signal<const std::string&> onSelectClan;

    void SetClans(std::vector<ClanProfilData> clans);

private:
    void Fill(Corvane::SimplePoolableObject& widget, int index, int rank) override;

    std::vector<ClanProfilData> clans_;
};

}  // namespace Korrund
