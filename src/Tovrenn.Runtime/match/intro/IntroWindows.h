#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/match/widgets/PlayerInfoWidget.h"
#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

namespace Korrund {

// Shows both teams during the countdown. The opening animation is the whole intro; then the window closes itself.
class IntroWindow : public AnimatorView {
public:
    Ref<SceneObject> blueTeam, redTeam;  // each contains a PlayerInfoWidget for every possible player
    PARTS(blueTeam, redTeam)

    // Blue is the local player's team. Unused widgets are hidden. A widget with a `deckParent` also shows the player's
    // deck.
    void SetTeams(std::span<const MatchPlayerDisplay> blue, std::span<const MatchPlayerDisplay> red);

    // Call it while the window is opening. Sets the animation's speed so that it ends after `seconds`, within the
    // limits of this kind of intro.
    void EndIn(double seconds);

    void ShowPlayers();  // shows the players of each team one after another
    void HidePlayers();
    MESSAGES_FROM(AnimatorView, ShowPlayers, HidePlayers)

protected:
    virtual float AllowedSpeed(float wanted) const = 0;

private:
    class OverState;
    StatePtr GetOpenedState() override;
};

// An intro with the arena and the league. It never plays slower than designed, so it may end before the countdown.
class MatchIntroWindow : public IntroWindow {
public:
    Ref<LocalizeText> levelName, arenaName;
    Ref<Label> duelName;  // replaces the league's name
    Ref<Image> emblem;
    PARTS_FROM(IntroWindow, levelName, arenaName, duelName, emblem)

    void SetMap(const std::string& assetId);
    void SetLeague(const std::string& assetId);  // an empty id: the match has no league

private:
    float AllowedSpeed(float wanted) const override;
};
VIEW(MatchIntroWindow);

// An intro with the event's name and rules. It lasts for the whole countdown, so that there is time to read them.
class EventIntroWindow : public IntroWindow {
public:
    Ref<LocalizeText> modeName;
    Ref<Image> modeIcon;
    Rows<EventInfoWidget> rules;
    PARTS_FROM(IntroWindow, modeName, modeIcon, rules)

    void SetEvent(const EventDescription* event);  // null hides name, icon and rules

private:
    float AllowedSpeed(float wanted) const override { return wanted > 0 ? wanted : 1; }
};

class MatchIntroEventWindow : public EventIntroWindow {
public:
    void SetShowCards(bool shown);  // shows the local player's deck, for events that choose it
};
VIEW(MatchIntroEventWindow);

// Two against two. Each player's deck is shown.
class MatchEventTeamIntroWindow : public EventIntroWindow {};
VIEW(MatchEventTeamIntroWindow);

}  // namespace Korrund
