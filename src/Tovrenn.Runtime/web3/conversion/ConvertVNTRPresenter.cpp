/*
 * Runs the popup in which the player enters a wallet address and exchanges hero tokens for VNTR.
 * On opening it shows the stored address and a loading text, then asks for the price, from which
 * the offers are calculated. A tap on an offer passes several checks before the request goes to
 * the servers. The address lives in the preferences, not in the presenter, so each change is
 * written there before the view is refreshed. Loading, errors and results all use the one slot
 * popup_.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Window.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/requests/Web3.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.Runtime/web3/conversion/ConversionResult.h"
#include "Tovrenn.Runtime/web3/conversion/PopupConvertVNTR.h"

namespace Korrund {
namespace {

class ConvertVNTRPresenter : public PopupPresenter<PopupConvertVNTR> {
public:
    ConvertVNTRPresenter(const ScreenContext& context, std::function<void()> toBattlepass)
        : PopupPresenter(context), toBattlepass_(std::move(toBattlepass)) {
        // The map only adds pictures and names to the offers. shopMap_ is null until this callback
        // has run, which ConversionOffers() accepts.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "shop", [this](std::shared_ptr<const AssetMap> map) { shopMap_ = std::move(map); }));
    }

private:
    IWeb3Manager& Wallet() const { return *Session().web3Manager(); }
    PlayerPrefsManager& Preferences() const { return *Session().prefsManager(); }

    void OnViewOpened() override {
        untilClosed += view->btnConnect->onClick.Connect([this] { Connect(); });
        untilClosed += view->btnLogout->onClick.Connect([this] { SetAddress(""); });
        untilClosed +=
            view->btnPaste->onClick.Connect([this] { view->walletAddressField->SetText(Window::Clipboard()); });
        untilClosed += view->packageParent->onClickOffer.Connect([this](const ShopOffer& offer) { Convert(offer); });
        view->walletAddressField->SetText("");
        RefreshState();
        view->SetNoOffers("vntr_price_loading");
        // ConversionOffers() divides by the price, so zero or a negative number is treated like a
        // failed request and never reaches it.
        const auto offer = [this](float price) {
            price > 0 ? view->SetPackages(ConversionOffers(price, shopMap_.get())) : ShowNoPrice();
        };
        // Both callbacks use `this` and the view when the answer comes, hence WhileAlive().
        Wallet().GetVNTRPrice(WhileAlive(offer), WhileAlive([this](const std::string&) { ShowNoPrice(); }));
    }

    void ShowNoPrice() { view->SetNoOffers("GetVNTRPriceFailed"); }

    void RefreshState() {
        view->SetPayout({.address = Preferences().UserWalletAddress(),
                         .isPending = Wallet().IsVNTRConversionPending(),
                         .nextConversionTime = Wallet().GetNextVNTRConvertTime()});
    }

    // Text that isn't a wallet address is cleared and reported, while the address stored earlier
    // stays as it is.
    void Connect() {
        const std::string typed = view->walletAddressField->Text();
        if (IsWalletAddress(typed)) return SetAddress(typed);
        view->walletAddressField->SetText("");
        ShowConversionResult(popup_, Context(), ConversionState::invalid);
    }

    // An empty address logs the wallet out. RefreshState() reads the address back from the
    // preferences, so it has to come after the new one is set.
    void SetAddress(const std::string& address) {
        view->walletAddressField->SetText("");
        Preferences().SetUserWalletAddress(address);
        Preferences().Save();
        RefreshState();
    }

    // The first condition that fails decides which popup appears: premium battle pass, hero
    // tokens, then the address. With a price of 500, a player with 499 tokens sees `notenough`,
    // and one with exactly 500 goes on.
    void Convert(const ShopOffer& offer) {
        if (!Session().questManager()->IsBattlepassPremium()) return ShowPassNeeded();
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        if (!player) return;
        if (std::cmp_less(player->heroTokens, offer.price.Quantity))
            return ShowConversionResult(popup_, Context(), ConversionState::notenough);
        const std::string address = Preferences().UserWalletAddress();
        if (address.empty()) return ShowConversionResult(popup_, Context(), ConversionState::addressempty);
        popup_.Show(std::make_shared<LoadingPresenter>(Views(), Localisation::GetLocaleText("gui", "vntr_requesting")));
        // Closing the message about the accepted request also closes the conversion popup, so the
        // player can't go on to another offer from here.
        const auto accepted = [this] {
            ShowConversionResult(popup_, Context(), ConversionState::request, nullptr, [this] { Stop(); });
        };
        const auto refused = [this](const std::string& error) { OnRefused(error); };
        // `offerId` is the index of the row in qcToUSD, as set by ConversionOffers().
        Wallet().ConvertQLCoVNTR(static_cast<int>(offer.offerId), address, WhileAlive(accepted), WhileAlive(refused));
    }

    // Only the end of the error is compared, so text in front of the known codes doesn't matter.
    // Any other error serves as a text id in the table "gui".
    void OnRefused(const std::string& error) {
        if (error.ends_with(Web3Errors::PremiumMissing)) return ShowPassNeeded();
        if (error.ends_with(Web3Errors::HTokenMissing))
            return ShowConversionResult(popup_, Context(), ConversionState::notenough);
        popup_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", error)));
    }

    // Handing over a callback is what makes the result popup show its shop button. The callback
    // closes this popup too before it leads to the battle pass.
    void ShowPassNeeded() {
        const auto leave = [this] {
            Stop();
            toBattlepass_();
        };
        ShowConversionResult(popup_, Context(), ConversionState::battlepass, leave);
    }

    const std::function<void()> toBattlepass_;
    std::shared_ptr<const AssetMap> shopMap_;
    PopupSlot popup_{*this};
};

}  // namespace

void ShowTokenConversion(PopupSlot& slot, const ScreenContext& context, std::function<void()> toBattlepass) {
    slot.Show(std::make_shared<ConvertVNTRPresenter>(context, std::move(toBattlepass)));
}

}  // namespace Korrund
