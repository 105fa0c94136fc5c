// The intros with made-up players, for ./play --view.
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/match/intro/IntroWindows.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

using Corvane::Pictures;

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
    // Takes the last eight cards, so there must be at least eight. With 50 cards these are indices
    // 42 to 49.
    player.cards.assign(cards.end() - 8, cards.end());
    return player;
}

// It stands still once everything has arrived.
void ShowSamples(IntroWindow& window, std::size_t perSide) {
    // Each side has two samples, of which the first perSide are used, so perSide must not exceed
    // 2. The second blue player has no clan, which shows the layout without a clan name.
    const MatchPlayerDisplay blue[] = {Sample("Mira", "Fen Lanterns", "volt"), Sample("Granny Acorn", "", "viktor")},
                             red[] = {Sample("Jorunn", "Stilt Village", "ghost"),
                                      Sample("Sir Marten", "The Long Reeds", "johnbow")};
    window.SetTeams({blue, perSide}, {red, perSide});
    window.Object().SetActive(true);
    auto& animator = *window.Object().Get<Corvane::Animator>();
    // Skips three seconds of the animation in one step. The pause then also keeps the intro from
    // running on to its opened state, which would close the window.
    animator.Advance(3);
    animator.paused = true;
}

void ShowSampleEvent(EventIntroWindow& window, std::size_t perSide) {
    EventDescription event;
    event.name = "event_borrowed";
    event.icon = "art/cards";
    event.infos = {{"art/cards", "event_borrowed_rule", true}};
    // The event lives only until this function returns. That is enough, because SetEvent reads it
    // during the call and doesn't keep the pointer.
    window.SetEvent(&event);
    ShowSamples(window, perSide);
}

}  // namespace

FAKE_PRESENTER(MatchIntroWindow, [](MatchIntroWindow& window) {
    window.SetMap("moonpool");
    // A league makes the window show the arena's name; an empty id would show the duel's name
    // instead.
    window.SetLeague("league_heron");
    ShowSamples(window, 1);
})
FAKE_PRESENTER(MatchIntroEventWindow, [](MatchIntroEventWindow& window) { ShowSampleEvent(window, 1); })
FAKE_PRESENTER(MatchEventTeamIntroWindow, [](MatchEventTeamIntroWindow& window) { ShowSampleEvent(window, 2); })

}  // namespace Korrund
