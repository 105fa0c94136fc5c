#pragma once

#include <span>
#include <vector>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Engine/Input/Selectable.h"
#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Runtime/match/hand/EnergyBar.h"
#include "Tovrenn.Runtime/match/results/ResultWindow.h"
#include "Tovrenn.Runtime/match/widgets/MatchBoard.h"
#include "Tovrenn.Runtime/ui/Countdown.h"

namespace Korrund {

// A card that a spectator has seen. It sends the visual events "onNewCard" and "onPlayCard".
class MatchSpectatePlayerCard : public Component, public IVisualEventEmitter {
public:
    Ref<Label> energyCost;
    Ref<Image> basecard;
    PARTS(energyCost, basecard)

    void SetCardData(const MatchCardData* data);  // null hides it
    bool Shows(EntityId card) const { return data_ && data_->staticId == card; }
    void Play();
    std::vector<std::string> GetEventNames() const override;

private:
    std::optional<MatchCardData> data_;
};

// A player with a row of his known cards, which are the children of `deckParent`.
class WatchedPlayerWidget : public PlayerInfoWidget {
public:
    void SetPlayerInfos(const MatchPlayerDisplay& player) override;
    void SetCardsData(std::span<const MatchCardData> cards);
    void PlayCard(EntityId card);
};

class MatchSpectatePlayerWidget : public WatchedPlayerWidget {
public:
    Ref<EnergyBar> energyBar;
    PARTS_FROM(PlayerInfoWidget, energyBar)

    void SetCommandPoints(float points);
};

// One of two teammates. His row of cards is shown while he is selected.
class MatchTeamSpectatePlayerWidget : public WatchedPlayerWidget {
public:
    Ref<Collector> energy;
    Ref<Toggle> toggle;
    Ref<SceneObject> chosen;  // frame of the selected player
    PARTS_FROM(PlayerInfoWidget, energy, toggle, chosen)

    Signal<> onSelected;

    void SetSelected(bool selected);
    void SetCommandPoints(float points);
    void Created();

private:
    std::optional<int> lastCmdPts_;
    Subscription changes_;
};

// A team of two players, one of which is selected.
class MatchSpectateTeamPanel : public Component {
public:
    std::vector<Ref<MatchTeamSpectatePlayerWidget>> players;
    PARTS(players)

    Signal<> onSelectionChanged;

    void SetTeamData(std::span<const MatchPlayerDisplay> team);  // widgets without a player are hidden
    void SetCommandPoints(std::span<const float> points);
    std::size_t ActivePlayerIndex() const { return active_; }
    void SetActivePlayerIndex(std::size_t index);
    MatchTeamSpectatePlayerWidget& ActivePlayer() const { return *players[active_]; }
    void Created();

private:
    std::size_t active_ = 0;
    Subscriptions selections_;
};

// Base of the two windows for spectators. It has an exit button on a CommandsPanel; the back key does nothing.
class WatchingWindow : public AnimatorView {
public:
    Ref<Button> quitMatchBtn;
    PARTS(quitMatchBtn)

protected:
    void OnCreated() override { allowBackButton = false; }
};

class MatchSpectateWindow : public WatchingWindow {
public:
    Ref<MatchBoard> board;
    Ref<MatchSpectatePlayerWidget> topPlayer, bottomPlayer;
    PARTS_FROM(WatchingWindow, board, topPlayer, bottomPlayer)
};
VIEW(MatchSpectateWindow);

// It lies above a MatchWindow, which shows the clock and the stars.
class MatchTeamSpectateWindow : public WatchingWindow {
public:
    Ref<MatchSpectateTeamPanel> blueTeam, redTeam;
    Ref<SceneObject> matchWindowContainer;
    PARTS_FROM(WatchingWindow, blueTeam, redTeam, matchWindowContainer)

    MatchSpectateTeamPanel& Team(std::size_t teamId) const { return teamId == 0 ? *blueTeam : *redTeam; }
};
VIEW(MatchTeamSpectateWindow);

ENUM(ESpectateResultState, autocontinue, matching, stop)

// It has two scenes: its own, and MatchSpectateTeamResultWindow.
class MatchSpectateResultWindow : public MatchEventTeamResultWindow {
public:
    Ref<StateSelector> stateSelector;
    Ref<Button> cancelSpectateBtn, cancelBtn;
    Ref<Countdown> autoContinueTimer;
    Ref<Label> winners, duration;
    Ref<SceneObject> plainIcon;  // shown when there is no event icon
    PARTS_FROM(MatchEventTeamResultWindow, stateSelector, cancelSpectateBtn, cancelBtn, autoContinueTimer, winners,
               duration, plainIcon)

    Signal<> onCancel;

    void SetState(ESpectateResultState state) { stateSelector->SetState(std::string(EnumName(state))); }
    void SetWinners(std::span<const MatchPlayerDisplay> team);  // the winning team; empty for a draw
    void SetEventIcon(const SpritePtr& icon);

private:
    void OnCreated() override;

    Subscriptions cancels_;
};
VIEW(MatchSpectateResultWindow);

}  // namespace Korrund
