/*
 * Tells the player in one sentence how a training ended and logs the outcome. The constructor
 * chooses the sentence by the winner, Setup logs the win or loss with the match's time, and
 * opening logs a second event and starts the camera's outro.
 */
#include "Tovrenn.Runtime/tutorial/match/MatchFtueResultPresenter.h"

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "base/Format.h"

namespace Korrund {

MatchFtueResultPresenter::MatchFtueResultPresenter(IViewManager& views, std::uint32_t progress,
                                                   const MatchResultData& result)
    : DialogPresenter(
          views, {DialogStep{{Format(result.IsPlayerwinner() ? "ftuematch{0}result_win" : "ftuematch{0}result_lose",
                                     progress + 1)}}}),
      progress_(progress),
      hasWon_(result.IsPlayerwinner()),
      gameTime_(result.time) {}

void MatchFtueResultPresenter::Setup() {
    // Events count trainings from 0, but the text ids from 1: a win with progress 1 logs
    // FtueMatchWin1 and shows ftuematch2result_win.
    AnalyticsManager::LogEvent((hasWon_ ? "FtueMatchWin" : "FtueMatchLose") + std::to_string(progress_), "gametime",
                               gameTime_);
    DialogPresenter::Setup();
}

void MatchFtueResultPresenter::OnViewOpened() {
    AnalyticsManager::LogEvent("FtueShowMatchResult" + std::to_string(progress_));
    if (GameCamera* camera = GameCamera::Instance()) camera->PlayOutro();
}

}  // namespace Korrund
