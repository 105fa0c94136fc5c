#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/match/widgets/PlayerInfoWidget.h"
#include "Tovrenn.Runtime/ui/events/EventInfoWidget.h"

namespace Korrund {

// Both sides of a match, during its countdown. The opening motion is all of the intro: then it closes itself.
class IntroWindow : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::SceneObject> blueTeam, redTeam;  // a PlayerInfoWidget below them for each who may play
    PARTS(blueTeam, redTeam)

    // Blue is the local side. Spare widgets are hidden; a widget with room for a deck shows its player's.
    void SetTeams(std::span<const MatchPlayerDisplay> blue, std::span<const MatchPlayerDisplay> red);

    // While it opens: sets the speed at which it ends in so many seconds, as far as this kind of intro allows.
    void EndIn(double seconds);

    void ShowPlayers();  // those of a side one after the other
    void HidePlayers();
    MESSAGES_FROM(AnimatorView, ShowPlayers, HidePlayers)

protected:
    virtual float AllowedSpeed(float wanted) const = 0;

private:
    class OverState;
    StatePtr GetOpenedState() override;
};

// With the arena and the league. It never plays slower than it was made, and so may end before the countdown.
class MatchIntroWindow : public IntroWindow {
public:
    Corvane::Ref<Corvane::LocalizeText> levelName, arenaName;
    Corvane::Ref<Corvane::Label> duelName;  // in the place of the league's name
    Corvane::Ref<Corvane::Image> emblem;
    PARTS_FROM(IntroWindow, levelName, arenaName, duelName, emblem)

    void SetMap(const std::string& assetId);
    void SetLeague(const std::string& assetId);  // empty: the match belongs to none

private:
    float AllowedSpeed(float wanted) const override;
};
VIEW(MatchIntroWindow);

// With the event's name and rules. It takes the whole countdown, which leaves time to read them.
class EventIntroWindow : public IntroWindow {
public:
    Corvane::Ref<Corvane::LocalizeText> modeName;
    Corvane::Ref<Corvane::Image> modeIcon;
    Corvane::Rows<EventInfoWidget> rules;
    PARTS_FROM(IntroWindow, modeName, modeIcon, rules)

    void SetEvent(const EventDescription* event);  // null: no name, icon or rules

private:
    float AllowedSpeed(float wanted) const override { return wanted > 0 ? wanted : 1; }
};

class MatchIntroEventWindow : public EventIntroWindow {
public:
    void SetShowCards(bool shown);  // the local player's deck, where he hasn't chosen it himself
};
VIEW(MatchIntroEventWindow);

// Two against two, each with his deck.
class MatchEventTeamIntroWindow : public EventIntroWindow {};
VIEW(MatchEventTeamIntroWindow);

}  // namespace Korrund
