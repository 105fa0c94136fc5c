#include "Tovrenn.Runtime/lobby/PlainPage.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"

namespace Korrund {

PlainPage& PlainPage::Make(Corvane::SceneObject& parent, std::string name) {
    Corvane::SceneObject& object = Corvane::SceneFiles::BuildTemplate("PageToCome", parent);
    object.SetName(std::move(name));
    auto& page = *object.Get<PlainPage>();
    page.Open({});
    page.OnExitScreen();  // until it has its place
    return page;
}

void PlainPage::Connect(const ScreenContext& context, Corvane::PopupSlot& popup,
                        Corvane::Subscriptions& subscriptions) {
    IPlayerManager& player = *context.Session().playerManager();
    const auto show = [page = Corvane::Ref<PlainPage>(this), &player] {
        if (!page) return;
        const std::string name = player.GetPlayerName();
        page->playerName->SetPlainText(name.empty() ? Corvane::Localisation::GetLocaleText("gui", "lobby_no_name")
                                                    : name);
        // Also while the account is being tied by itself: nobody is told when that fails.
        page->secureButton->Object().SetActive(AccountManager::CurrentPlayerProfil() &&
                                               !AccountManager::IsCurrentProfilBound());
    };
    show();
    subscriptions += player.ListenPlayerChanges(show);
    subscriptions += AccountManager::OnProfilUpdated().Connect(show);
    subscriptions += secureButton->onClick.Connect(
        [context, &popup] { ShowSecureAccount(popup, context, SecureAccountSettings::Closable); });
    subscriptions += restoreButton->onClick.Connect([context, &popup] { ShowRestoreAccount(popup, context); });
}

}  // namespace Korrund
