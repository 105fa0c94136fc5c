/*
 * Turns the values set by presenters into an animated result. As the window starts to open,
 * RevealState calls BeginReveal to clear the counters; messages then start the music, count up
 * medals and scores, and trigger the stars. SetResult picks the word, colours, light and reason,
 * and stores the result so that PlayMusic and the stars can use it later. Once the window is open,
 * going back works like the exit button.
 */
#include "Tovrenn.Runtime/match/results/ResultWindow.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "LayeredDesign/ColorOverlay.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// The colours top and foot form the gradient of the front layer, lip fills the whole back layer,
// and ground tints the highlight behind the word.
struct ResultLook {
    std::string_view word, music;
    std::uint32_t top, foot, lip, ground;  // colours of the letters and the background: 0xrrggbbaa
};

ResultLook LookOf(EMatchResult result) {
    if (result == EMatchResult::lose)
        return {"EMatchResult_lose", "ResultLose", 0xf4fbf8ff, 0x9db4b8ff, 0x5f757cff, 0x3a1420b3};
    if (result == EMatchResult::draw)
        return {"EMatchResult_draw", "ResultDraw", 0xd9fff6ff, 0x35d6c0ff, 0x148a8cff, 0x0a2e3866};
    // A knockout and an ordinary win look the same. A flawless win differs from them only in its
    // word.
    return {result == EMatchResult::flawlessWin ? "EMatchResult_flawless" : "EMatchResult_win",
            "ResultWin",
            0xfffbe0ff,
            0xffa51eff,
            0xbb5a0bff,
            0x0a213366};
}

void ShowResultPlayer(MatchResultPlayerWidget& widget, const MatchPlayerDisplay* player) {
    widget.Object().SetActive(player != nullptr);
    if (player) widget.SetPlayerInfos(*player);
}

// Hands the players to the widgets in order and hides the widgets left over: with 3 widgets and 2
// players, the third is hidden. Players beyond the number of widgets aren't shown.
void ShowResultTeam(SceneObject& side, Collector& score, std::span<const MatchPlayerDisplay> players) {
    std::size_t place = 0;
    for (MatchResultPlayerWidget* widget : side.GetAllInChildren<MatchResultPlayerWidget>()) {
        ShowResultPlayer(*widget, place < players.size() ? &players[place] : nullptr);
        if (place < players.size()) widget->SetDeck(players[place].cards);
        place++;
    }
    score.ShowValue(0);
}

// A star that wasn't won gets its own trigger, so each star reacts in its turn.
void TriggerStar(Animator& star, bool isWon) {
    star.SetTrigger(GenerateNameHash(isWon ? "collect" : "nocollect"));
}

}  // namespace

void MatchResultPlayerWidget::SetPlayerInfos(const MatchPlayerDisplay& player) {
    PlayerInfoWidget::SetPlayerInfos(player);
    ResetScore();
    const std::optional<HeroData>& hero = player.heroData;
    if (heroFace) {
        heroFace->SetSprite(hero ? hero->sprite : nullptr);
        heroFace->SetHidden(!hero || !hero->sprite);
    }
    if (heroLevel) {
        heroLevel->Object().Parent()->SetActive(hero && hero->showLevel);
        // The mastery level counts from 0, so 0 is shown as 1.
        if (hero) heroLevel->SetText(Format("{0:N0}", hero->level + 1));
    }
}

void MatchResultPlayerWidget::ResetScore() {
    if (score) score->ShowValue(0);
}

// Adds to the present value. After a reset, SetScore(3) ends at 3, and a second call would go on
// to 6.
void MatchResultPlayerWidget::SetScore(int towerDestroyed) {
    if (score) score->Collect(towerDestroyed);
}

ELEMENT(MatchResultPlayerWidget);

// --- common part of all results

class ResultWindow::RevealState : public OpeningState {
    // Runs at the start of opening, so the numbers that decide what is hidden must be set by then.
    void Begin() override {
        OpeningState::Begin();
        View<ResultWindow>().BeginReveal();
    }
};

class ResultWindow::ShownState : public OpenedState {
    void Back() override { View<ResultWindow>().onExit(); }
};

ResultWindow::StatePtr ResultWindow::GetOpeningState() {
    return std::make_unique<RevealState>();
}

ResultWindow::StatePtr ResultWindow::GetOpenedState() {
    return std::make_unique<ShownState>();
}

void ResultWindow::OnCreated() {
    // Stays null when the scenes have no music manager, and PlayMusic then does nothing.
    musicManager_ = Scenes::FindComponent<MusicManager>();
    if (replayBtn) clicks_ += replayBtn->onClick.Connect([this] { onReplay(); });
    clicks_ += closeBtn->onClick.Connect([this] { onExit(); });
}

void ResultWindow::SetResult(EMatchResult result, int fallenHeroes) {
    result_ = result;
    if (reason) {
        const bool isDraw = result == EMatchResult::draw;
        const std::string heroes = fallenHeroes > 1 ? "heroes_fell" : "hero_fell";
        reason->Object().SetActive(isDraw || fallenHeroes > 0);
        // A defeat with 2 fallen heroes gives "result_heroes_fell", and a win with 1 gives
        // "result_other_hero_fell". The id is also set when no hero fell, but the text is hidden
        // then.
        reason->SetId("gui", isDraw                         ? "result_draw"
                             : result == EMatchResult::lose ? "result_" + heroes
                                                            : "result_other_" + heroes);
    }
    const ResultLook look = LookOf(result);
    // Every text layer below the parent gets the same id, so that the layers show the same word.
    for (auto* layer : resultText->Object().Parent()->GetAllInChildren<LocalizeText>())
        layer->SetId("enum", std::string(look.word));
    Label& word = *resultText->Object().Get<Label>();
    // Changes copies of the present styles and writes them back, so only the colours differ
    // afterwards.
    TextStyle style = word.Style(), lip = resultLip->Style();
    style.top = Color::FromHex(look.top);
    style.bottom = Color::FromHex(look.foot);
    lip.top = lip.bottom = Color::FromHex(look.lip);
    word.SetStyle(style);
    resultLip->SetStyle(lip);
    victoryLight->SetActive(result != EMatchResult::lose);
    if (highlightResult) highlightResult->Object().Get<ColorOverlay>()->SetEffectColor(Color::FromHex(look.ground));
}

// Runs before any counting. The medals start from 0, and the counter is hidden when it would stay
// there. The particles remain off until Stars() has dealt with the last star.
void ResultWindow::BeginReveal() {
    particleFullWin->SetActive(false);
    if (!elo) return;
    elo->ShowValue(0);
    elo->Object().SetActive(Medals != 0);
}

void ResultWindow::PlayMusic() {
    if (!musicManager_) return;
    // If the tune fails, the error is ignored and the loop isn't queued either.
    tune_ = BundleMusicPlayer(musicManager_).PlayMusicOnce(LookOf(result_).music, false);
    // Queued only after the tune has started, because starting a tune clears the queue.
    tune_->Then([this] { loop_ = BundleMusicPlayer(musicManager_).PlayMusicLoopNext("ResultLoop", false); },
                [](const Error&) {});
}

// --- one against one

void DuelResultWindow::SetHumanPlayer(const MatchPlayerDisplay* player) {
    ShowResultPlayer(*playerWidget, player);
}

void DuelResultWindow::SetOpponantPlayer(const MatchPlayerDisplay* player) {
    ShowResultPlayer(*opponent, player);
}

void DuelResultWindow::CreditScores() {
    playerWidget->SetScore(PlayerScore);
    opponent->SetScore(OpponantScore);
}

// With a score of 2, the first two stars are collected and the third isn't, with 0.2 seconds
// between them. The particles and OnStarsCollected come after the third star whatever the score,
// so the bonus badges don't appear early. A flawless win gets no particles here.
Routine DuelResultWindow::Stars() {
    TriggerStar(*star1, PlayerScore >= 1);
    co_await Seconds(0.2f);
    TriggerStar(*star2, PlayerScore >= 2);
    co_await Seconds(0.2f);
    TriggerStar(*star3, PlayerScore >= 3);
    particleFullWin->SetActive(Result() == EMatchResult::fullwin || Result() == EMatchResult::win);
    OnStarsCollected();
}

// --- teams

void MatchEventTeamResultWindow::SetBlueTeam(std::span<const MatchPlayerDisplay> players) {
    ShowResultTeam(*blueTeam, *blueTeamScore, players);
}

void MatchEventTeamResultWindow::SetRedTeam(std::span<const MatchPlayerDisplay> players) {
    ShowResultTeam(*redTeam, *redTeamScore, players);
}

// Counts up from the 0 that ShowResultTeam sets, so both teams must be set before this message
// arrives.
void MatchEventTeamResultWindow::CreditScores() {
    blueTeamScore->Collect(BlueTeamScore);
    redTeamScore->Collect(RedTeamScore);
}

}  // namespace Korrund
