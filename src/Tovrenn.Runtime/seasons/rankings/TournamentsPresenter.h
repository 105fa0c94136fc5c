#pragma once

#include "Tovrenn.Runtime/seasons/rankings/TournamentsView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// Fills the first segment of the lobby's last page: a card for the season, and one for each tournament.
class TournamentsPresenter : public ObserverPresenter<TournamentsView> {
public:
    explicit TournamentsPresenter(const ScreenContext& context);

protected:
    void Setup() override;
    void OnViewOpened() override;

private:
    using Card = TournamentsView::Card;

    void CheckEventRefresh();
    void RefreshTournamentsData();
    Card SeasonCard();
    void LoadArtwork(std::size_t index);
    void LoadSeasonRank();
    void RefreshView();
    EntityId SeasonLeague();
    void OnShowEventInfo(int index);
    void OnShowLeaderboard(int index);

    std::vector<Card> cards_;
    std::vector<Owned<LoadingOperation>> artworkLoading_;
    PopupSlot ranking_{*this}, info_{*this};
};

}  // namespace Korrund
