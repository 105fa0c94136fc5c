/*
 * Connects the options popup with the preferences, the sound and the configured web pages. Each
 * switch is first set to the present value and then gets a listener that applies the player's
 * changes. The connections are collected in untilClosed, and ConnectAccount() adds those for the
 * account. The loading popup is created once with the presenter, and the account routines share
 * it.
 */
#include "Tovrenn.Runtime/account/options/OptionsPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/account/options/LanguagePresenter.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/LanguageManager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string ConfiguredPage(const char* key) {
    return RemoteConfigManager::GetValue<std::string>(key);
}

// The configured address has a place that Format() fills with the country code of the current
// language. Both are read at each tap, so a change of language counts from the next tap on.
void OpenInHisLanguage(const char* key) {
    System::OpenURL(Format(ConfiguredPage(key), Localisation::GetCurrentLanguageCountryCode()));
}

}  // namespace

// A local session uses the scene PopupFtueOptions, in which some parts are missing, so the code
// that connects the view has to cope with absent toggles and an absent delete button.
OptionsPresenter::OptionsPresenter(const ScreenContext& context)
    : PopupPresenter(context, PluginManager::IsLocalSession() ? "PopupFtueOptions" : ""),
      loading_(std::make_shared<LoadingPresenter>(context.Views(), "")) {
    AddDependantOperation(loading_);
}

void OptionsPresenter::OnViewOpened() {
    ConnectSwitches();
    ConnectButtons();
    ConnectAccount();
}

void OptionsPresenter::OnViewClosed() {
    // The routine is stopped first, since it is the one that shows and hides the loading popup.
    accountChange_.Stop();
    loading_->Stop();
    Session().prefsManager()->Save();
}

void OptionsPresenter::ConnectSwitches() {
    // The listeners keep references to these three objects, which therefore have to outlive the
    // connections in untilClosed.
    PlayerPrefsManager& prefs = *Session().prefsManager();
    MusicManager& music = *Context().Music();
    SoundManager& sound = *SoundManager::Instance();
    const auto offer = [this](const Ref<Toggle>& toggle, bool isOn, std::function<void(bool)> changed) {
        view->Set(toggle, isOn);
        untilClosed += view->Listen(toggle, std::move(changed));
    };
    // The managers know "muted" where the switch says "on", hence the negation here and for the
    // sound.
    offer(view->music, !music.IsMuted(), [&music](bool on) { on ? music.UnmuteMusic() : music.MuteMusic(); });
    offer(view->sound, !sound.IsMuted(), [&sound](bool on) { on ? sound.Unmute() : sound.Mute(); });
    offer(view->damage, prefs.ShowDamage(), [&prefs](bool on) { prefs.SetShowDamage(on); });
    offer(view->vibration, prefs.Vibration(), [&prefs](bool on) { prefs.SetVibration(on); });
    offer(view->fps, prefs.LimitFPS(), [&prefs](bool on) {
        Clock::SetTargetFrameRate(on ? 30 : 60);
        prefs.SetLimitFPS(on);
    });
    offer(view->languageFiltering, prefs.LanguageFiltering(), [this, &prefs](bool on) {
        prefs.SetLanguageFiltering(on);
        LanguageManager::EnableLanguageFiltering(on);
        Session().clanManager()->RefreshChat();
    });

    // Schemes count from 1 and toggles from 0: scheme 2 turns on control[1], and a tap on
    // control[1] stores 1 + 1 = 2 again.
    view->SetControl(static_cast<int>(prefs.ControlScheme()) - 1);
    for (std::size_t index = 0; index < view->control.size(); index++)
        untilClosed += view->Listen(view->control[index], [&prefs, index](bool on) {
            // Only the toggle that goes on stores its scheme. One that goes off is ignored, so the
            // order in which the two report doesn't matter.
            if (on) prefs.SetControlScheme(static_cast<EControlScheme>(index + 1));
        });
}

void OptionsPresenter::ConnectButtons() {
    // Runs now and again as the callback of the language popup, so the label follows the choice.
    // The click handler holds a copy, because this local is gone by the time of a tap.
    const auto showLanguage = [this] { view->SetLanguage(Session().prefsManager()->Language()); };
    showLanguage();
    untilClosed += view->language->onClick.Connect(
        [this, showLanguage] { popup_.Show(std::make_shared<LanguagePresenter>(Context()), showLanguage); });
    untilClosed += view->supportButton->onClick.Connect([] { System::OpenURL(ConfiguredPage("support_page")); });
    untilClosed += view->privacyButton->onClick.Connect([] { OpenInHisLanguage("privacy_url"); });
    untilClosed += view->termsButton->onClick.Connect([] { OpenInHisLanguage("termsofservice_url"); });
    untilClosed += view->restoreButton->onClick.Connect([this] { ShowRestoreAccount(popup_, Context()); });
}

}  // namespace Korrund
