// The forms for founding and for editing a clan. They differ in the initial values and in the request.

#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/clans/badge/BadgeScreens.h"
#include "Tovrenn.Runtime/clans/form/PopupClanCreate.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// The first valid country among the names.
Country CountryAmong(std::initializer_list<std::string> names) {
    Country country{};
    // Earlier names win. Country::Any can be parsed but is no choice for a clan, so the search
    // goes on to the next name. If none fits, the result is US.
    for (const std::string& name : names)
        if (ParseEnum(name, country) && country != Country::Any) return country;
    return Country::US;
}

// Holds what both forms share: the buttons, the chosen country and badge, and the checks before
// sending. A subclass first calls OnViewOpened of this class, then fills in its values, and sends
// its own request in Submit. Country and badge are kept here, because the view only displays them.
class ClanFormPresenter : public PopupPresenter<PopupClanCreate> {
protected:
    explicit ClanFormPresenter(const ScreenContext& context) : PopupPresenter(context) {
        // The popup waits for the frames and symbols, because OnViewOpened of the subclasses
        // already completes and draws a badge.
        for (const auto& loading : catalogue_.Load()) AddDependantOperation(loading);
    }

    virtual void Submit(const ClanCreationData& data) = 0;  // called with data that has passed the checks

    void OnViewOpened() override {
        untilClosed += view->clanRegionBtn->onClick.Connect([this] {
            ShowCountryChoice(popup_, Context(), false, country_, [this](Country chosen) { SetCountry(chosen); });
        });
        untilClosed += view->customizeBtn->onClick.Connect([this] {
            // The editor gets a copy of the catalogue, which shares the loaded maps, and reports
            // back only when the player applies.
            ShowBadgeEditor(popup_, Context(), catalogue_, badge_, [this](const ClanBadge& badge) { SetBadge(badge); });
        });
        // The view shows at most one of the two buttons, so both can lead to the same checks. The
        // subclass makes the difference in Submit.
        for (const auto& button : {view->createBtn, view->applyBtn})
            untilClosed += button->onClick.Connect([this] { OnSubmit(); });
    }

    void SetCountry(Country country) {
        country_ = country;
        view->SetCountry(std::string(EnumName(country)));
    }

    void SetBadge(const ClanBadge& badge) {
        // The badge is stored as given, and only the drawing is completed. If random parts
        // replaced unknown ids here, Changes would report an edit that the player never made.
        badge_ = badge;
        catalogue_.Draw(*view->clanSymbol, catalogue_.Completed(badge, 0));
    }

    // Selects the highest option that is at most `medals`.
    void SetMedalsOptions(const std::vector<std::string>& options, int medals) {
        view->clanMinMedals->SetValues(options);
        // The options must be numbers in ascending order. With 0, 400, 800 and 500 medals, the
        // first one above is 800 at index 2, so index 1 is selected. If none is above, the last
        // one is taken; if already the first is, or the list is empty, the maximum keeps the index
        // at 0.
        const auto above = std::ranges::find_if(options, [medals](const auto& one) { return medals < std::stoi(one); });
        view->clanMinMedals->SetIndex(std::max(static_cast<int>(above - options.begin()) - 1, 0));
    }

    IClanManager& Clans() const { return *Session().clanManager(); }

    IClanManager::Done CloseOrShowError() {
        // An empty error means success and closes the form. Otherwise the form stays open with its
        // input, so the player can correct it. The callback uses this presenter, which is why the
        // requests are kept in untilClosed.
        return [this](const std::string& error) { error.empty() ? Stop() : view->SetErrorId(error); };
    }

    BadgeCatalogue catalogue_;
    PopupSlot popup_{*this};

private:
    void OnSubmit() {
        const std::string &name = view->clanName->Text(), &description = view->clanDescription->Text();
        const std::string error = ClanFormError(name, description);
        // Also runs when the check has passed, to remove the message of an earlier attempt.
        view->SetErrorId(error);
        const std::vector<std::string>& medals = view->clanMinMedals->Values();
        // Without medal options there is no value to send, and the lookup below would fail.
        if (!error.empty() || medals.empty()) return;
        // Type and country are sent by name. The index of clanType is cast directly to EClanType,
        // so the selector must list its values in the order of the enum.
        Submit({.name = name,
                .description = description,
                .requiredMedals = std::stoi(medals.at(static_cast<std::size_t>(view->clanMinMedals->Index()))),
                .type = std::string(EnumName(static_cast<EClanType>(view->clanType->Index()))),
                .country = std::string(EnumName(country_)),
                .badgeFrameId = badge_.frameId,
                .badgeSymbolId = badge_.symbolId,
                .badgeColor = badge_.colors.ToString()});
    }

    Country country_{};
    ClanBadge badge_;
};

class ClanCreationPresenter : public ClanFormPresenter {
public:
    explicit ClanCreationPresenter(const ScreenContext& context) : ClanFormPresenter(context) {}

private:
    void OnViewOpened() override {
        ClanFormPresenter::OnViewOpened();
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        // The country from the player's data comes first, then that of the device.
        SetCountry(CountryAmong({player ? player->country : "", System::GetCountryCode()}));
        // A new clan starts at level 0, so only parts free at that level are drawn. The ids are
        // real ones, and the form can be sent without opening the editor.
        SetBadge(catalogue_.RandomBadge(0));
        SetMedalsOptions(Clans().GetMedalsOptions(false), 0);
        view->SetIsEdit(false);
        view->SetAllowEditAtTime({});
        view->SetTexts("", "");
        view->SetErrorId("");
        view->clanType->SetIndex(static_cast<int>(EClanType::Public));
        view->price->SetText(UIConfiguration::FormatCost(price_.Quantity, price_.Currency));
    }

    void Submit(const ClanCreationData& data) override {
        // The request is sent from the callback, which may run after this call has returned, for
        // instance when the player first has to get gold. That's why it captures a copy of the
        // data.
        WhenAffordable(popup_, Context(), price_,
                       [this, data] { untilClosed += Clans().CreateClan(data, CloseOrShowError()); });
    }

    // Read once, so the price on the button and the one that is checked are the same.
    const ShopPrice price_{StaticDataManager::GetInitialTransaction()->clanCreationPrice, Currency::Gold};
};

// The form shows the stored texts, even if the clan is flagged: the owner must not save the censored ones with
// asterisks.
class ClanSettingsPresenter : public ClanFormPresenter {
public:
    explicit ClanSettingsPresenter(const ScreenContext& context) : ClanFormPresenter(context) {}

private:
    void OnViewOpened() override {
        ClanFormPresenter::OnViewOpened();
        const ClanProfilData* clan = OwnClanProfile(Session());
        // Without a clan there is nothing to edit, so the form closes before any value is read
        // from it.
        if (!clan) return Stop();
        SetCountry(CountryAmong({clan->country}));
        SetBadge({clan->badgeframeid, clan->badgesymbolid, clan->Config()});
        SetMedalsOptions(Clans().GetMedalsOptions(true), clan->requiredmedals);
        view->SetIsEdit(true);
        view->SetAllowEditAtTime(EditAllowedAt(*clan));
        view->SetTexts(clan->name, clan->description);
        // Comes after SetTexts, because the view clears the error when the name changes. While the
        // waiting time runs, the view also hides the button, and it removes this message when the
        // time is up.
        view->SetErrorId(EditAllowedAt(*clan) > PluginManager::ServerTime() ? "ERROR_CLAN_CREATE_COOLDOWN" : "");
        // A type that can't be parsed leaves the selector as it is.
        if (EClanType type{}; ParseEnum(clan->type, type)) view->clanType->SetIndex(static_cast<int>(type));
    }

    void Submit(const ClanCreationData& data) override {
        // Looks the clan up again, because it may have changed or be gone since the form opened.
        // Without a clan, or without an edit, the form closes and sends nothing.
        const ClanProfilData* clan = OwnClanProfile(Session());
        if (!clan || !Changes(data, *clan)) return Stop();
        untilClosed += Clans().UpdateClan(data, CloseOrShowError());
    }

    // Compares each field that OnSubmit fills in. A new field must be added here, too, or an edit
    // of that field alone would be dropped without a message. The colours are compared as text, in
    // the form that ToString writes.
    static bool Changes(const ClanCreationData& data, const ClanProfilData& clan) {
        return data.name != clan.name || data.description != clan.description ||
               data.requiredMedals != clan.requiredmedals || data.type != clan.type || data.country != clan.country ||
               data.badgeFrameId != clan.badgeframeid || data.badgeSymbolId != clan.badgesymbolid ||
               data.badgeColor != clan.badgecolor;
    }
};

}  // namespace

void ShowClanCreation(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ClanCreationPresenter>(context));
}

void ShowClanSettings(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ClanSettingsPresenter>(context));
}

}  // namespace Korrund
