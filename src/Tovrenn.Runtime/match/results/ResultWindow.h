#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Routine.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/match/results/MatchOutcome.h"
#include "Tovrenn.Runtime/match/widgets/PlayerInfoWidget.h"
#include "base/Owned.h"

namespace Korrund {

class MatchResultPlayerWidget : public PlayerInfoWidget {
public:
    Maybe<Collector> score;
    Maybe<Image> heroFace;   // used by widgets that are too small for the whole portrait
    Maybe<Label> heroLevel;  // mastery level; its background is hidden with it
    PARTS_FROM(PlayerInfoWidget, score, heroFace, heroLevel)

    void SetPlayerInfos(const MatchPlayerDisplay& player) override;  // also resets the score to 0
    void ResetScore();
    void SetScore(int towerDestroyed);  // counts up by that number
};

// The common part of all results: the word, its light and music, the medals, and the exit button. Presenters only set
// values. The opening animation in animators/MatchResult.xml reveals them, by sending messages to the window.
class ResultWindow : public AnimatorView {
public:
    Ref<LocalizeText> resultText;  // front layer of the word
    Ref<Label> resultLip;          // back layer of the word
    Maybe<Image> highlightResult;  // has a ColorOverlay
    Maybe<LocalizeText> reason;    // missing in the scenes for spectators
    Ref<SceneObject> victoryLight, particleFullWin;
    Maybe<Collector> elo;  // elo and replayBtn are missing in the scenes for spectators
    Maybe<Button> replayBtn;
    Ref<Button> closeBtn;
    PARTS(resultText, resultLip, highlightResult, reason, victoryLight, particleFullWin, elo, replayBtn, closeBtn)

    Signal<> onReplay, onExit;
    int Medals = 0;

    void SetResult(EMatchResult result, int fallenHeroes = 0);
    void SetReplayAvailable(bool available) { replayBtn->Object().SetActive(available); }

    void PlayMusic();
    void CreditElo() {
        if (elo) elo->Collect(Medals);
    }
    virtual void CreditScores() = 0;
    virtual void CollectStars() {}
    MESSAGES(PlayMusic, CreditElo, CreditScores, CollectStars)

protected:
    void OnCreated() override;
    virtual void BeginReveal();  // resets all counters and hides those that will stay at 0
    EMatchResult Result() const { return result_; }

private:
    class RevealState;
    class ShownState;
    StatePtr GetOpeningState() override;
    StatePtr GetOpenedState() override;

    EMatchResult result_ = EMatchResult::win;
    Ref<MusicManager> musicManager_;
    Owned<LoadingOperation> tune_, loop_;
    Subscriptions clicks_;
};

// The result of one against one, with the player's three stars.
class DuelResultWindow : public ResultWindow {
public:
    Ref<MatchResultPlayerWidget> playerWidget, opponent;
    Ref<Animator> star1, star2, star3;
    PARTS_FROM(ResultWindow, playerWidget, opponent, star1, star2, star3)

    int PlayerScore = 0, OpponantScore = 0;

    // Null hides a side without players.
    void SetHumanPlayer(const MatchPlayerDisplay* player);
    void SetOpponantPlayer(const MatchPlayerDisplay* player);

    void CreditScores() override;
    void CollectStars() override { StartRoutine(Stars()); }

protected:
    virtual void OnStarsCollected() {}

private:
    Routine Stars();
};

class MatchEventResultWindow : public DuelResultWindow {
public:
    Ref<Image> eventIcon;
    PARTS_FROM(DuelResultWindow, eventIcon)

    void SetPlayerDeck(std::span<const EntityId> cards) { playerWidget->SetDeck(cards); }
    void SetOpponantDeck(std::span<const EntityId> cards) { opponent->SetDeck(cards); }
};
VIEW(MatchEventResultWindow);

class MatchEventTeamResultWindow : public ResultWindow {
public:
    Ref<SceneObject> blueTeam, redTeam;  // contain MatchResultPlayerWidgets
    Ref<Collector> blueTeamScore, redTeamScore;
    Ref<Image> eventIcon;
    PARTS_FROM(ResultWindow, blueTeam, redTeam, blueTeamScore, redTeamScore, eventIcon)

    int BlueTeamScore = 0, RedTeamScore = 0;

    void SetBlueTeam(std::span<const MatchPlayerDisplay> players);
    void SetRedTeam(std::span<const MatchPlayerDisplay> players);
    void CreditScores() override;
};
VIEW(MatchEventTeamResultWindow);

}  // namespace Korrund
