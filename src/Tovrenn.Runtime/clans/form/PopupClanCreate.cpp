/*
 * Keeps the form's widgets consistent while the presenter sets values and the player types. The
 * mode and the end of the waiting time together decide which button shows, so each setter for one
 * of them, and the timer when it runs out, leads to UpdateButtons. Changes to the texts lead to
 * UpdateCounters. Checking and sending the input is left to the presenter.
 */
#include "Tovrenn.Runtime/clans/form/PopupClanCreate.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Theme.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/Refusal.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {

void PopupClanCreate::OnCreated() {
    clanName->characterLimit = LongestClanName;
    clanDescription->characterLimit = LongestClanDescription;
    // The order must be that of EClanType, because the presenter casts between index and enum
    // value.
    clanType->SetValues(
        {Localisation::GetLocaleEnumId(EClanType::Private), Localisation::GetLocaleEnumId(EClanType::Public)});
    typing_ += clanName->onValueChanged.Connect([this](const std::string&) {
        // A message about the old name no longer fits once the player types a new one. Changing
        // the description leaves it standing.
        SetErrorId("");
        UpdateCounters();
    });
    typing_ += clanDescription->onValueChanged.Connect([this](const std::string&) { UpdateCounters(); });
    // When the waiting time ends, its message goes away and the button can return without
    // reopening the form.
    createClanTimer->onTimeReached = [this] {
        SetErrorId("");
        UpdateButtons();
    };
}

void PopupClanCreate::SetIsEdit(bool isEdit) {
    isEdit_ = isEdit;
    title->SetId("gui", isEdit ? "clan_settings_title" : "clan_create_title");
    UpdateButtons();
}

void PopupClanCreate::SetAllowEditAtTime(Time time) {
    createClanTimer->SetEta(time);
    UpdateButtons();
}

void PopupClanCreate::UpdateButtons() {
    // Until the server's time has passed the end of the countdown, cooldownGroup shows and both
    // buttons are hidden. Afterwards exactly one button shows, depending on the mode.
    const bool isAllowed = createClanTimer->Eta() < PluginManager::ServerTime();
    cooldownGroup->SetActive(!isAllowed);
    applyBtn->Object().SetActive(isAllowed && isEdit_);
    createBtn->Object().SetActive(isAllowed && !isEdit_);
}

void PopupClanCreate::SetTexts(const std::string& name, const std::string& description) {
    clanName->SetText(name);
    clanDescription->SetText(description);
    UpdateCounters();
}

void PopupClanCreate::UpdateCounters() {
    const auto count = [](Label& counter, const InputField& field, int most) {
        // Counts UTF-16 units, so an emoji outside the basic plane counts as two.
        const int length = Utf16Length(field.Text());
        counter.SetText(Format("{0}/{1}", length, most));
        // The colour warns as soon as the limit is reached, not only beyond it: with a limit of
        // 15, "14/15" is normal and "15/15" red.
        counter.SetColor(Theme::FindColor(length < most ? "on-paper" : "red-2"));
    };
    count(*nameLength, *clanName, LongestClanName);
    count(*descriptionLength, *clanDescription, LongestClanDescription);
}

void PopupClanCreate::SetCountry(const std::string& country) {
    region->SetId("enum", "Country_" + country);
    flag->SetCountry(country);
}

void PopupClanCreate::SetErrorId(const std::string& id) {
    // An empty id only hides the label, whose old text stays in place unseen.
    error->Object().SetActive(!id.empty());
    if (!id.empty()) error->SetText(RefusalText(id));
}

FAKE_PRESENTER(PopupClanCreate, [](PopupClanCreate& view) {
    view.SetTexts("Fen", "");
    view.SetCountry("XS");
    view.clanMinMedals->SetValues({"400"});
    view.price->SetText(UIConfiguration::FormatCost(500, Currency::Gold));
    view.SetErrorId("ERROR_NAME_SHORT");
})

}  // namespace Korrund
