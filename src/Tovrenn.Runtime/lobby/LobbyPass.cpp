#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/WarPass.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"

// The lobby's popups about the battle pass: the chest of the last pass, and the start of a new one.

namespace Korrund {

void LobbyPresenter::UpdateBattlepass() {
    if (view) view->bottomBar->SetIsPremium(Session().questManager()->IsBattlepassPremium());
}

// Requested only once for each pass in a visit; otherwise the walk could never get past this step.
void LobbyPresenter::CheckBattlepassResult() {
    const WarPassData* pass = Session().questManager()->GetPreviousWarpass();
    if (!pass || !IsBought(*pass) || std::exchange(askedWarChest_, pass->id) == pass->id) return;
    const auto answered = [this, id = pass->id, resume = walk_.Wait()](const Outcome<WarChestResult>& outcome) {
        const bool isWaiting = outcome && outcome.answer.idx >= 0;
        if (isWaiting && HasFocus()) return ShowBattlepassResult(duePopup_, Context(), id, outcome.answer.idx, resume);
        if (isWaiting) askedWarChest_.clear();  // the player is searching for a match: shown at a later walk
        resume();
    };
    untilDisposed += Send(Requests::GetWarChestReward, {pass->id}, answered);
}

// A pass is announced only if it was untouched when it was first seen. The announcement itself may wait for a day.
void LobbyPresenter::CheckNewBattlepass() {
    IQuestManager& quests = *Session().questManager();
    PlayerPrefsManager& preferences = *Session().prefsManager();
    const WarPassData* pass = quests.GetCurrentWarpass();
    if (!pass || pass->id == preferences.LastBattlepassId()) return;
    preferences.SetLastBattlepassId(pass->id);
    // A free first tier is given together with the pass. For the player's very first pass, the guide explains it.
    const bool isUntouched =
        pass->steps.empty() || (quests.GetPreviousWarpass() && pass->tokens == 0 && !pass->steps.front().free);
    if (quests.IsTrainingCompleted() && isUntouched) preferences.SetBattlepassToAnnounce(pass->id);
}

void LobbyPresenter::AnnounceBattlepass() {
    PlayerPrefsManager& preferences = *Session().prefsManager();
    const WarPassData* pass = Session().questManager()->GetCurrentWarpass();
    if (!pass || pass->id != preferences.BattlepassToAnnounce()) return;
    preferences.SetBattlepassToAnnounce("");
    ShowNewBattlepass(duePopup_, Context(), walk_.Wait());  // closes at once if the pass was bought meanwhile
}

}  // namespace Korrund
