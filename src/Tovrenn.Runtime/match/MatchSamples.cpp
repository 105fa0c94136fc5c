// Intros, results and spectator windows with example players, for ./play --view.
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/match/intro/IntroWindows.h"
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"
#include "Tovrenn.Runtime/match/watch/SpectateWindows.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Fills in one player; only the name, the clan and the hero differ between calls. The hero's name
// is the last part of its picture's id, so "volt" is looked up as "hero/volt".
MatchPlayerDisplay Sample(std::string name, std::string clan, const std::string& hero) {
    MatchPlayerDisplay player;
    player.name = std::move(name);
    player.clanName = std::move(clan);
    player.countryFlag = Pictures::Find("flag/it");
    player.medals = 2340;
    player.playerLevel = 24;
    player.heroData = {.sprite = Pictures::Find("hero/" + hero), .level = 6, .showLevel = true};
    player.clanBadgeFrame = Pictures::Find("clan-frame/shield");
    player.clanBadgeSymbol = Pictures::Find("clan-symbol/lantern-flame");
    player.clanBadgeConfiguration = ClanLogoConfiguration::FromString("3A1");
    const auto& cards = StaticDataManager::Cards();
    // Takes the last eight cards of the static data as the deck. The data must hold at least
    // eight, or the range would start before its beginning.
    player.cards.assign(cards.end() - 8, cards.end());
    return player;
}

// Two players per side, enough for both the duels and the team matches. Each object of this type
// builds its four players anew. The second blue player has an empty clan name, so a player without
// a clan is covered too.
struct Teams {
    const MatchPlayerDisplay blue[2] = {Sample("Mira", "Fen Lanterns", "volt"), Sample("Granny Acorn", "", "viktor")};
    const MatchPlayerDisplay red[2] = {Sample("Jorunn", "Stilt Village", "ghost"),
                                       Sample("Sir Marten", "The Long Reeds", "johnbow")};
};

// Pauses the animation at the point where everything is visible.
void ShowSamples(IntroWindow& window, std::size_t perSide) {
    const Teams teams;
    // Passes the first perSide players of each array: with 1, Mira meets Jorunn; with 2, all four
    // appear. A larger number would read past the arrays.
    window.SetTeams({teams.blue, perSide}, {teams.red, perSide});
    window.Object().SetActive(true);
    auto& animator = *window.Object().Get<Animator>();
    animator.Advance(3);
    animator.paused = true;
}

void ShowSampleEvent(EventIntroWindow& window, std::size_t perSide) {
    // This local object outlives the call of ShowSamples() below, so the pointer given to the
    // window is still valid while the animation is advanced.
    EventDescription event;
    event.name = "event_borrowed";
    event.icon = "art/cards";
    event.infos = {{"art/cards", "event_borrowed_rule", true}};
    window.SetEvent(&event);
    ShowSamples(window, perSide);
}

// Scores 1:1 for a draw and 3:1 for every other result, so a defeat passed in here would still
// show the higher score on the human's side. The callers in these samples pass a full win and a
// draw.
void ShowSampleDuel(DuelResultWindow& window, const Teams& teams, EMatchResult result) {
    window.SetHumanPlayer(teams.blue);
    window.SetOpponantPlayer(teams.red);
    window.PlayerScore = result == EMatchResult::draw ? 1 : 3;
    window.OpponantScore = 1;
    window.SetResult(result, result == EMatchResult::draw ? 0 : 1);
}

void ShowSampleResult(MatchResultWindow& window) {
    // The braces create temporary teams, which last until this call has returned.
    ShowSampleDuel(window, {}, EMatchResult::fullwin);
    window.Medals = 24, window.MedalsBonus = 8;
    window.GoldReward = 100, window.GoldBonus = 20;
    window.XpBaseReward = window.XpBoosterReward = 45;
    window.SetChestRewardId("chest04");
}

void ShowSampleEventResult(MatchEventResultWindow& window) {
    // Held in a variable, unlike in ShowSampleResult(), because the decks are read from the same
    // teams after the duel has been set.
    const Teams teams;
    ShowSampleDuel(window, teams, EMatchResult::draw);
    window.SetPlayerDeck(teams.blue->cards);
    window.SetOpponantDeck(teams.red->cards);
    window.Medals = 5;
}

void ShowSampleTeamResult(MatchEventTeamResultWindow& window) {
    const Teams teams;
    window.SetBlueTeam(teams.blue);
    window.SetRedTeam(teams.red);
    window.BlueTeamScore = 2, window.RedTeamScore = 4;
    // A loss of medals, to go with the 2:4 defeat; the other samples show gains.
    window.Medals = -20;
    window.SetResult(EMatchResult::lose, 2);
}

void ShowSampleWatchedResult(MatchSpectateResultWindow& window) {
    // Fills in both teams and the scores as for a team match that was played. It has to come
    // first, because it also sets a defeat, which the next line replaces with the result for a
    // spectator.
    ShowSampleTeamResult(window);
    window.SetResult(EMatchResult::win);
    // Red wins, in line with the 2:4 score set by ShowSampleTeamResult().
    window.SetWinners(Teams().red);
    window.SetEventIcon(nullptr);
    window.SetState(ESpectateResultState::autocontinue);
}

// Shows the first cards of the player's deck as those already seen. The parameter seen may be at
// most the size of that deck, which is eight for a player from Sample().
void ShowSampleCards(WatchedPlayerWidget& widget, const MatchPlayerDisplay& player, std::size_t seen) {
    std::vector<MatchCardData> cards(seen);
    for (std::size_t i = 0; i < seen; i++) {
        cards[i].staticId = player.cards[i];
        // Costs run 2, 3, 4, 5 and then start again, so the fifth card costs 2.
        cards[i].commandPoints = static_cast<int>(2 + i % 4);
    }
    widget.SetPlayerInfos(player);
    widget.SetCardsData(cards);
}

void ShowSampleWatching(MatchSpectateWindow& window) {
    const Teams teams;
    // One side has all eight cards revealed and the other three, so that a full and a partly known
    // deck can be compared.
    ShowSampleCards(*window.bottomPlayer, *teams.blue, 8);
    ShowSampleCards(*window.topPlayer, *teams.red, 3);
    window.bottomPlayer->SetCommandPoints(6.4f);
    window.topPlayer->SetCommandPoints(2.5f);
}

void ShowSampleTeamWatching(MatchTeamSpectateWindow& window) {
    const Teams teams;
    window.blueTeam->SetTeamData(teams.blue);
    window.redTeam->SetTeamData(teams.red);
    ShowSampleCards(window.blueTeam->ActivePlayer(), *teams.blue, 8);
    ShowSampleCards(window.redTeam->ActivePlayer(), *teams.red, 3);
}

}  // namespace

FAKE_PRESENTER(MatchIntroWindow, [](MatchIntroWindow& window) {
    window.SetMap("moonpool");
    window.SetLeague("league_heron");
    ShowSamples(window, 1);
})
FAKE_PRESENTER(MatchIntroEventWindow, [](MatchIntroEventWindow& window) { ShowSampleEvent(window, 1); })
FAKE_PRESENTER(MatchEventTeamIntroWindow, [](MatchEventTeamIntroWindow& window) { ShowSampleEvent(window, 2); })
FAKE_PRESENTER(MatchResultWindow, ShowSampleResult)
FAKE_PRESENTER(MatchEventResultWindow, ShowSampleEventResult)
FAKE_PRESENTER(MatchEventTeamResultWindow, ShowSampleTeamResult)
FAKE_PRESENTER(MatchSpectateResultWindow, ShowSampleWatchedResult)
FAKE_PRESENTER(MatchSpectateWindow, ShowSampleWatching)
FAKE_PRESENTER(MatchTeamSpectateWindow, ShowSampleTeamWatching)

}  // namespace Korrund
