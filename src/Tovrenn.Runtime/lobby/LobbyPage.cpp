#include "Tovrenn.Runtime/lobby/LobbyPage.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

void LobbyPage::Show(const PlayerDoc& player) {
    const auto amount = [](int owned) { return Corvane::Format("{0:N0}", owned); };
    const auto needed = static_cast<float>(StaticDataManager::GetXpRequieredForPlayerLevel(player.level + 1));
    if (player.profile) avatar->SetSprite(Corvane::Pictures::Find("avatar/" + player.profile->avatar));
    xp->SetValue(static_cast<float>(player.xp) / std::max(needed, 1.0f));
    level->SetText(amount(player.level + 1));
    playerName->SetPlainText(player.name.empty() ? Corvane::Localisation::GetLocaleText("gui", "lobby_no_name")
                                                 : player.name);
    gold->SetText(amount(player.gold));
    gems->SetText(amount(player.gems));
    tokens->SetText(amount(player.herotoken));
}

void LobbyPagePresenter::Setup() {
    for (const char* member : {"name", "level", "xp", "gold", "gems", "herotoken", "profile*"})
        Observe(std::string("/game/player/") + member, &LobbyPagePresenter::ShowPlayer);
    ShowPlayer();

    untilDisposed += view->secureButton->onClick.Connect(
        [this] { ShowSecureAccount(popup_, Context(), SecureAccountSettings::Closable); });
    untilDisposed += view->restoreButton->onClick.Connect([this] { ShowRestoreAccount(popup_, Context()); });
    untilDisposed += AccountManager::OnProfilUpdated().Connect([this] { ShowAccount(); });
    ShowAccount();
}

void LobbyPagePresenter::ShowAccount() {
    // Also while the account is being tied by itself: nobody is told when that fails.
    view->secureButton->Object().SetActive(AccountManager::CurrentPlayerProfil() &&
                                           !AccountManager::IsCurrentProfilBound());
}

}  // namespace Korrund
