/*
 * Runs the steps that consist of texts and popups, each part started by the callback of the one
 * before. The two intros complete after their text, while the text about a defeat just quits. The
 * final step waits for the lobby and then shows the promotion, the closing text and the reward, in
 * this order.
 */
#include "Tovrenn.Runtime/tutorial/guide/DialogSteps.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Text/Markup.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/leagues/Screens.h"

namespace Korrund::Guide {

void LobbyIntro::OnBegin() {
    Say({{"tutorial_lobbyintro"}}, [this] { Complete(); });
}

void LobbyDefeat::OnBegin() {
    Say({{"ftuelobbyintro_generallose"}}, [this] { Quit(); });
}

void LobbySecondIntro::OnBegin() {
    const auto showIntro = [this] { Say({{"tutorial_lobbysecondintro"}}, [this] { Complete(); }); };
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // Missing player data counts like an existing name: the intro starts without asking for one.
    if (!player || !player->name.empty()) return showIntro();
    ShowRename(popup, Context().Context(), Localisation::GetLocaleText("gui", "tutorial_player_name"), showIntro);
}

void FtueComplete::OnUpdate() {
    // The lobby is tested first, so that frames under another view don't use up the flag.
    if (!IsInLobby() || std::exchange(hasShownPromotion_, true)) return;
    if (const MetaPlayerData* player = Session().playerManager()->GetPlayerData())
        ShowPromotion(popup, Context().Context(), player->leagueId, [this] { ShowDialog(); });
}

void FtueComplete::ShowDialog() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // Escaping makes markup characters in a name appear as text instead of formatting the dialog.
    const std::string name = player && !player->name.empty() ? EscapeMarkup(player->name) : "Recruit";
    Say({{"tutorial_complete1", "tutorial_complete2"}}, [this] { ShowReward(); }, {name});
}

void FtueComplete::ShowReward() {
    ShowAchievementReward(popup, Context().Context(), "FtueComplete", [this] {
        // Logged when the reward's callback runs, before the achievement is confirmed.
        AnalyticsManager::LogEvent(AnalyticsManager::EventTutorialComplete);
        Complete();
    });
}

void FtueComplete::End() {
    FtueState::End();
    EnableBattleButton(true);
}

}  // namespace Korrund::Guide
