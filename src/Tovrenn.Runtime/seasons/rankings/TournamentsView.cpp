/*
 * Draws the cards of the lobby's last page and switches between its two segments. SetEvents fills
 * one row for each card and lets the row's callbacks signal the card's index, so a receiver has to
 * look it up in the list that it passed last. The toggles lead to ShowSegment, which stores the
 * choice before it signals the change, so listeners already get the new answer from ShowsEvents.
 */
#include "Tovrenn.Runtime/seasons/rankings/TournamentsView.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {
namespace {

void ShowStanding(LocalizeText& standing, const TournamentsView::Card& event) {
    // A tournament shows points whatever its rank is. The season shows the rank once it is known,
    // and medals until then.
    const char* id = event.type != ETournamentType::Season ? "tournament_own_points"
                     : event.rank >= 0                     ? "tournament_own_rank"
                                                           : "tournament_own_medals";
    standing.Object().SetActive(event.unlocked);
    // Ranks count from 0, so a rank of 14 is passed as 15.
    standing.SetIdWithArgs("gui", id, {std::int64_t{event.score}, std::int64_t{event.rank + 1}});
}

}  // namespace

void TournamentsView::OnCreated() {
    BasePage::OnCreated();
    for (const bool events : {false, true})
        toggles_ += (events ? eventsToggle : tournamentsToggle)->onValueChanged.Connect([this, events](bool isOn) {
            // Ignores the toggle that goes off, so that a switch between the two runs ShowSegment
            // once.
            if (isOn) ShowSegment(events);
        });
}

void TournamentsView::ShowSegment(bool events) {
    showsEvents_ = events;
    tournamentsSegment->SetActive(!events);
    eventsSegment->SetActive(events);
    onSegmentChanged();
}

void TournamentsView::SetEvents(std::span<const Card> events) {
    int index = 0;
    cards.Show(events, [&](TournamentCardRow& row, const Card& event) {
        EventWidget& card = *row.card;
        const bool isSeason = event.type == ETournamentType::Season;
        card.SetEventName(event.nameLocId, isSeason ? "item" : "enum");
        card.SetEventDescriptionId(isSeason ? "season_desc" : event.descriptionLocId);
        card.SetArtwork(event.background, event.icon);
        card.SetPoolSize(event.rewardPool);
        // Only a locked card names the league that it needs.
        card.SetRequiredLeague(event.unlocked ? "" : event.assetId);
        card.SetDates(event.start, event.end);
        // Captures the index by value, because the counter moves on with the next row.
        card.onOpen = [this, index] { onOpenEvent(index); };
        card.onInfo = [this, index] { onShowEventInfo(index); };
        ShowStanding(*row.standing, event);
        index++;
    });
}

PART(TournamentCardRow);
VIEW(TournamentsView);
FAKE_PRESENTER(TournamentsView, [](TournamentsView& view) {
    using enum ETournamentType;
    const Time now = PluginManager::ServerTime();
    const TournamentsView::Card cards[] = {{Season, "league_fox", "league_fox_name", "", "banner/league_fox",
                                            "league/fox", now, now.AddSeconds(570'000), false, 1680},
                                           {Daily, "Flock", "ETournamentType_Daily", "flock_desc", "banner/flock",
                                            "figure/crow", now, now.AddSeconds(30'000), true, 405, 14},
                                           {Weekly, "LampRace", "ETournamentType_Weekly", "lamprace_desc",
                                            "banner/lamprace", "icon/lamp", now, now.AddSeconds(300'000), true, 3520}};
    view.SetEvents(cards);
})

}  // namespace Korrund
