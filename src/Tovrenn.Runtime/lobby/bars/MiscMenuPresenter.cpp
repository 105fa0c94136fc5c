/*
 * Fills the menu and opens what its entries lead to. Setup connects the view's signals once;
 * PresentBelow sets the badge, the position and the visible entries before each presentation.
 * Choosing an entry normally runs its action and then stops the menu, while the popup it opened
 * lives on in popup_. Reading the news also stores the time, from which the news check later tells
 * whether there is something unread.
 */
#include "Tovrenn.Runtime/lobby/bars/MiscMenuPresenter.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/match/watch/SpectateScreens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/popups/WebViewPresenter.h"

namespace Korrund {

// Stays true when only one of the two communities was joined, and is false until the training is
// completed.
bool HasCommunityRewards(IQuestManager& quests) {
    const bool hasJoinedBoth =
        quests.IsAchievementCompleted(ChatAchievement) && quests.IsAchievementCompleted(PageAchievement);
    return quests.IsTrainingCompleted() && !hasJoinedBoth;
}

void MiscMenuPresenter::PresentBelow(const SceneObject& button, bool hasNews) {
    if (!view) return;
    view->SetHasNews(hasNews);
    view->SetPosition(Utilities::GetScreenPosition(button, SpriteAlignment::BottomCenter));
    ShowEntries();
    Present();
}

void MiscMenuPresenter::Setup() {
    Offer(view->onNews, [this] { OnNews(); });
    Offer(view->onOptions, [this] { ShowOptions(popup_, Context()); });
    Offer(view->onSpectate, [this] { ShowSpectate(popup_, Context()); });
    Offer(view->onPromoCode, [this] { ShowPromoCode(popup_, Context()); });
    Offer(view->onCommunity, [this] { ShowExternalCommunity(popup_, Context()); });
    Offer(view->onFeedback, [] { AnalyticsManager::LogEvent("feedback"); });
    // Quitting bypasses Offer, as the menu needs no closing then.
    untilDisposed += view->onQuit.Connect([] { Engine::Quit(); });
}

// Taps that arrive when the menu is no longer presented are ignored, so an entry can't open twice.
// The action runs before Stop().
void MiscMenuPresenter::Offer(Signal<>& entry, std::function<void()> open) {
    untilDisposed += entry.Connect([this, open = std::move(open)] {
        if (!IsPresenting()) return;
        open();
        Stop();
    });
}

// An entry is hidden when there is nothing behind it.
void MiscMenuPresenter::ShowEntries() {
    // A local session offers none of these entries. Without a feature name, as for the community,
    // no remote setting is asked.
    const auto isOffered = [](const Signal<>& entry, const char* feature = nullptr) {
        return !PluginManager::IsLocalSession() && !entry.Empty() &&
               (!feature || RemoteConfigManager::GetValue<bool>(feature));
    };
    view->SetShowSpectate(isOffered(view->onSpectate, "feature_spectate"));
    view->SetShowPromoCode(isOffered(view->onPromoCode, "feature_promo_code"));
    view->SetShowCommunity(isOffered(view->onCommunity));
    view->SetShowNews(isOffered(view->onNews, "feature_newsfeed"));
}

void MiscMenuPresenter::OnViewOpened() {
    view->SetHasCommuntiyRewards(HasCommunityRewards(*Session().questManager()));
}

void MiscMenuPresenter::OnNews() {
    // Stored in seconds, because the news check compares it with the page's own time in seconds:
    // 1500999 milliseconds become 1500.
    DeviceKeys::NewsTimestamp.Set(std::to_string(PluginManager::ServerTime().milliseconds / 1000));
    Preferences::Save();
    view->SetHasNews(false);
    const std::string feed = NewsUrl();
    // The language is appended with '&' if the address already has a query, otherwise it starts
    // one.
    const std::string page =
        feed + (feed.find('?') != feed.npos ? '&' : '?') + "lang=" + Localisation::GetCurrentLanguageCountryCode();
    popup_.Show(std::make_shared<WebViewPresenter>(Views(), page, "", "", BuildSettings::HookPatern));
    onNews();
}

}  // namespace Korrund
