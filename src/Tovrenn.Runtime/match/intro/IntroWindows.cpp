/*
 * Fills the intro windows of a match and fits their animation to the time that is left. SetTeams
 * must come before ShowPlayers, because it decides which player widgets are active, and only those
 * are revealed or hidden later. EndIn derives the animator's speed from the remaining seconds and
 * passes it through AllowedSpeed, where a window can limit it. Once the opening is over, the
 * opened state closes the window at once.
 */
#include "Tovrenn.Runtime/match/intro/IntroWindows.h"

#include <algorithm>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Routine.h"

namespace Korrund {

namespace {

constexpr float topSpeed = 10;
constexpr float playersApart = 0.2f;    // seconds between two players
constexpr float sharedHeroWidth = 200;  // width of a hero when a team has two players
constexpr int cardsLayer = 1;           // layer of the animator MatchIntro

void ShowTeam(SceneObject& side, std::span<const MatchPlayerDisplay> players) {
    // The children of the side set the limit: spare children are hidden and surplus players are
    // not shown.
    for (std::size_t i = 0; i < side.ChildCount(); i++) {
        side.Child(i).SetActive(i < players.size());
        if (i >= players.size()) continue;
        PlayerInfoWidget& widget = *side.Child(i).Get<PlayerInfoWidget>();
        widget.SetPlayerInfos(players[i]);
        widget.SetDeck(players[i].cards);
        // Only the width is reduced, and the height stays as laid out. A single player keeps the
        // width of the layout.
        if (players.size() > 1) {
            Transform& hero = widget.heroImage->Object().Place();
            hero.SetSizeDelta({sharedHeroWidth, hero.SizeDelta().y});
        }
        // Missing parts leave no gap.
        widget.flag->Object().SetActive(players[i].countryFlag != nullptr);
        widget.clanName->Object().Parent()->SetActive(!players[i].clanName.empty());
    }
}

// The side is passed as a Ref by value because the routine goes on after its caller has returned.
Routine ShowInTurn(Ref<SceneObject> side) {
    for (PlayerInfoWidget* widget : side->GetAllInChildren<PlayerInfoWidget>()) {
        // Hidden widgets are skipped before the wait, so they cause no pause.
        if (!widget->IsActive()) continue;
        widget->Show();
        co_await Seconds(playersApart);
    }
}

}  // namespace

class IntroWindow::OverState : public OpenedState {
public:
    void Begin() override { Context().Close(); }
};

AnimatorView::StatePtr IntroWindow::GetOpenedState() {
    return std::make_unique<OverState>();
}

void IntroWindow::SetTeams(std::span<const MatchPlayerDisplay> blue, std::span<const MatchPlayerDisplay> red) {
    ShowTeam(*blueTeam, blue);
    ShowTeam(*redTeam, red);
}

void IntroWindow::EndIn(double seconds) {
    Animator& animator = *Object().Get<Animator>();
    // A state of 6 seconds with 3 seconds left asks for speed 2. With no time left the top speed
    // is used, which also avoids dividing by zero.
    animator.speed = AllowedSpeed(seconds > 0 ? animator.State().length / static_cast<float>(seconds) : topSpeed);
}

void IntroWindow::ShowPlayers() {
    // Each team has its own routine, so both sides appear at the same time instead of one after
    // the other.
    StartRoutine(ShowInTurn(blueTeam));
    StartRoutine(ShowInTurn(redTeam));
}

void IntroWindow::HidePlayers() {
    for (PlayerInfoWidget* widget : Object().GetAllInChildren<PlayerInfoWidget>())
        if (widget->IsActive()) widget->Hide();
}

void MatchIntroWindow::SetMap(const std::string& assetId) {
    levelName->SetId("gui", assetId + "_name");
}

void MatchIntroWindow::SetLeague(const std::string& assetId) {
    // An empty id means a match without a league: the duel's name and emblem replace those of the
    // arena.
    const bool shown = !assetId.empty();
    arenaName->Object().SetActive(shown);
    duelName->Object().SetActive(!shown);
    if (shown) arenaName->SetId("item", assetId + "_name");
    emblem->SetSprite(Pictures::Find(shown ? "league/" + assetId : "intro/duel"));
}

float MatchIntroWindow::AllowedSpeed(float wanted) const {
    // The intro is never slowed down. A state of 6 seconds with 12 seconds left asks for 0.5 but
    // gets 1, so it ends early.
    return std::clamp(wanted, 1.0f, topSpeed);
}

void EventIntroWindow::SetEvent(const EventDescription* event) {
    modeName->Object().Parent()->SetActive(event != nullptr);  // the panel behind the name
    modeName->SetId("gui", event ? event->EventNameId() : "");
    const bool hasIcon = event && !event->icon.empty();
    modeIcon->SetEnabled(hasIcon);
    if (hasIcon) modeIcon->SetSprite(Pictures::Find(event->icon));

    // Stays empty without an event, so the call below then shows no rules.
    std::vector<EventDescription::EventInfo> shown;
    if (event)
        std::ranges::copy_if(event->infos, std::back_inserter(shown), &EventDescription::EventInfo::showInMatchIntro);
    rules.Show(shown, [](EventInfoWidget& row, const EventDescription::EventInfo& info) { row.SetInfo(info); });
}

void MatchIntroEventWindow::SetShowCards(bool shown) {
    // Plays on the layer of the cards and leaves the animation of the other layers as it is.
    Object().Get<Animator>()->Play(GenerateNameHash(shown ? "IntroCards" : "Intro"), cardsLayer);
}

}  // namespace Korrund
