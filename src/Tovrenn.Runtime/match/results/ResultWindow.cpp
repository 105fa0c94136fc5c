#include "Tovrenn.Runtime/match/results/ResultWindow.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "LayeredDesign/ColorOverlay.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"

namespace Korrund {
namespace {

struct ResultLook {
    std::string_view word, music;
    Corvane::Color letters, ground;
};

ResultLook LookOf(EMatchResult result) {
    constexpr Corvane::Color gold{1, 0.84f, 0.38f, 1}, night{0.04f, 0.13f, 0.2f, 0.4f};
    switch (result) {
        case EMatchResult::flawlessWin:
            return {"EMatchResult_flawless", "ResultWin", gold, night};
        case EMatchResult::lose:
            return {"EMatchResult_lose", "ResultLose", {0.8f, 0.86f, 0.86f, 1}, {0.23f, 0.08f, 0.13f, 0.7f}};
        case EMatchResult::draw:
            return {"EMatchResult_draw", "ResultDraw", {0.53f, 0.92f, 0.86f, 1}, {0.04f, 0.18f, 0.22f, 0.4f}};
        default:
            return {"EMatchResult_win", "ResultWin", gold, night};
    }
}

void ShowResultPlayer(MatchResultPlayerWidget& widget, const MatchPlayerDisplay* player) {
    widget.Object().SetActive(player != nullptr);
    if (player) widget.SetPlayerInfos(*player);
}

void ShowResultTeam(Corvane::SceneObject& side, Corvane::Collector& score,
                    std::span<const MatchPlayerDisplay> players) {
    std::size_t place = 0;
    for (MatchResultPlayerWidget* widget : side.GetAllInChildren<MatchResultPlayerWidget>()) {
        ShowResultPlayer(*widget, place < players.size() ? &players[place] : nullptr);
        place++;
    }
    score.ShowValue(0);
}

void TriggerStar(Corvane::Animator& star, bool isWon) {
    star.SetTrigger(Corvane::GenerateNameHash(isWon ? "collect" : "nocollect"));
}

}  // namespace

void MatchResultPlayerWidget::SetPlayerInfos(const MatchPlayerDisplay& player) {
    PlayerInfoWidget::SetPlayerInfos(player);
    ResetScore();
    if (!heroFace) return;
    heroFace->SetSprite(player.heroData ? player.heroData->sprite : nullptr);
    heroFace->SetHidden(!player.heroData);
}

void MatchResultPlayerWidget::ResetScore() {
    if (score) score->ShowValue(0);
}

void MatchResultPlayerWidget::SetScore(int towerDestroyed) {
    if (score) score->Collect(static_cast<float>(towerDestroyed));
}

ELEMENT(MatchResultPlayerWidget);

// --- every result

class ResultWindow::RevealState : public OpeningState {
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
    musicManager_ = Corvane::Scenes::FindComponent<Corvane::MusicManager>();
    clicks_ += replayBtn->onClick.Connect([this] { onReplay(); });
    clicks_ += closeBtn->onClick.Connect([this] { onExit(); });
}

void ResultWindow::SetResult(EMatchResult result) {
    result_ = result;
    const ResultLook look = LookOf(result);
    resultText->SetId("enum", std::string(look.word));
    resultText->Object().Get<Corvane::Label>()->SetColor(look.letters);
    victoryLight->SetActive(result != EMatchResult::lose);
    if (highlightResult) highlightResult->Object().Get<Corvane::ColorOverlay>()->SetEffectColor(look.ground);
}

void ResultWindow::BeginReveal() {
    particleFullWin->SetActive(false);
    elo->ShowValue(0);
    elo->Object().SetActive(Medals != 0);
}

void ResultWindow::PlayMusic() {
    if (!musicManager_) return;
    tune_ = BundleMusicPlayer(musicManager_).PlayMusicOnce(LookOf(result_).music, false);
    loop_ = BundleMusicPlayer(musicManager_).PlayMusicLoopNext("ResultLoop", false);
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

Corvane::Routine DuelResultWindow::Stars() {
    TriggerStar(*star1, PlayerScore >= 1);
    co_await Corvane::Seconds(0.2f);
    TriggerStar(*star2, PlayerScore >= 2);
    co_await Corvane::Seconds(0.2f);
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

void MatchEventTeamResultWindow::CreditScores() {
    blueTeamScore->Collect(static_cast<float>(BlueTeamScore));
    redTeamScore->Collect(static_cast<float>(RedTeamScore));
}

}  // namespace Korrund
