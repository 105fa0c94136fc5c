/*
 * Fills a popup with one row per supported language and applies the pick. A tap goes from the
 * row's button through onLanguageSelected to the presenter, which stores the language before it
 * switches the texts; the popup then closes itself.
 */
#include "Tovrenn.Runtime/account/options/LanguagePresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/StripedRow.h"

namespace Korrund {

std::string LanguageNameId(SystemLanguage language) {
    return "Language_" + std::string(EnumName(language));
}

void PopupLanguage::SetSupportedLanguages(std::span<const SystemLanguage> supported) {
    // Starts at 0 on each call, so the striping begins afresh with the first row.
    int index = 0;
    languages.Show(supported, [&](LanguageButton& row, SystemLanguage language, Subscriptions& whileShown) {
        row.localize->SetId("enum", LanguageNameId(language));
        row.current->SetActive(language == Localisation::CurrentLanguage());
        Stripe(row.Object(), index++);
        whileShown += row.Object().Get<Button>()->onClick.Connect([this, language] {
            onLanguageSelected(language);
            Close();
        });
    });
}

void LanguagePresenter::OnViewOpened() {
    view->SetSupportedLanguages(PlayerPrefsManager::SupportedLanguages());
    untilClosed += view->onLanguageSelected.Connect([this](SystemLanguage language) {
        Session().prefsManager()->SetLanguage(language);
        // ChangeLanguage() may return nothing to run, hence the test.
        if (const auto loading = Localisation::ChangeLanguage(language)) loading->Run();
    });
}

FAKE_PRESENTER(PopupLanguage,
               [](PopupLanguage& view) { view.SetSupportedLanguages(PlayerPrefsManager::SupportedLanguages()); })

}  // namespace Korrund
