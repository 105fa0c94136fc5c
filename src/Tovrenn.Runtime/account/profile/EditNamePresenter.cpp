/*
 * Drives the popup that changes a name, from the proposed text to the payment. Opening it fills in
 * the name, the price and the close button; confirming checks the name, makes sure that any price
 * can be paid and then sends it. The price shown and the one asked on confirming both come from
 * Price(), which works it out from the player's present name.
 */
#include "Tovrenn.Runtime/account/profile/EditNamePresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void PopupEditName::SetPlayerName(const std::string& name, bool allowOriginalName) {
    // Both are set before the text, because OnEdited() compares with them.
    originalName_ = name;
    allowOriginalName_ = allowOriginalName;
    nameInput->SetText(name);
    OnEdited();
}

void PopupEditName::SetPrice(const std::optional<ShopPrice>& wanted) {
    price->SetText(wanted ? UIConfiguration::FormatCost(wanted->Quantity, wanted->Currency)
                          : Localisation::GetLocaleText("gui", "name_free"));
}

void PopupEditName::OnEdited() {
    NameView::OnEdited();
    const std::string& typed = nameInput->Text();
    // If "Fern" was filled in, "Ferns" can be confirmed, "Fern" only with allowOriginalName_, and
    // an empty field not at all.
    validateBtn->SetInteractable(!typed.empty() && (typed != originalName_ || allowOriginalName_));
}

void EditNamePresenter::OnViewOpened() {
    const std::string name = Player().GetPlayerName();
    // The default name is proposed only to a player without a name.
    view->SetPlayerName(name.empty() ? defaultName_ : name, !defaultName_.empty());
    view->SetPrice(Price());
    view->SetAllowClose(!name.empty());
    untilClosed += view->validateBtn->onClick.Connect([this] { Validate(); });
}

std::optional<ShopPrice> EditNamePresenter::Price() const {
    if (Player().GetPlayerName().empty()) return std::nullopt;
    return ShopPrice{StaticDataManager::GetInitialTransaction()->nameChangePrice, Currency::Gems};
}

void EditNamePresenter::Validate() {
    const std::string name = view->nameInput->Text();
    if (!IsNewName(name)) return;
    if (const std::optional<ShopPrice> price = Price())
        WhenAffordable(notEnoughGems_, Context(), *price, [this, name] { SendName(name); });
    else
        SendName(name);
}

FAKE_PRESENTER(PopupEditName, [](PopupEditName& view) {
    view.SetPlayerName("Mossfoot", true);
    view.SetPrice(ShopPrice{50, Currency::Gems});
    // Comes last, since SetPlayerName() clears the error through OnEdited().
    view.SetErrorId("ERROR_NAME_FORBIDDEN");
})

}  // namespace Korrund
