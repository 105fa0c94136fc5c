/*
 * Sells gem packs in a popup. The presenter loads the asset map of the shop, asks ShopManager for
 * the entries of the player's league and lets PacksOf turn them into offers for the view. A click
 * hands the pack's entry and price to the PurchaseFlow, and the popup stops when the flow is done.
 */
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

class PopupConvertQlcToGems : public AnimatorView {
public:
    Ref<PackShop> gemShop;
    PARTS(gemShop)
};
VIEW(PopupConvertQlcToGems);

// Sells packs of gems for hero tokens.
class QlcToGemsPresenter : public PopupPresenter<PopupConvertQlcToGems> {
public:
    explicit QlcToGemsPresenter(const ScreenContext& context) : PopupPresenter(context) {
        // Requested in the constructor as an operation that the popup depends on, because
        // OnViewOpened passes the map to PacksOf.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "shop", [this](std::shared_ptr<const AssetMap> map) { shopMap_ = std::move(map); }));
    }

private:
    void OnViewOpened() override {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        // Without a player there is no league to choose entries by, so the shop is emptied.
        if (!player) return view->gemShop->SetOffers({});
        // The empty string means no filter, and `true` asks for valid entries only.
        const std::vector<EntityId> entries =
            Session().shopManager()->GetShopEntriesForLeague(player->leagueId, "", true);
        view->gemShop->SetOffers(PacksOf(StaticDataManager::GemsId, entries, player->leagueId, shopMap_.get()));
        // Has to follow SetOffers, because it marks the price tags that exist below this object.
        MarkPricesTooHigh(Context(), view->Object());
        // The callback ignores its argument, so the popup closes however the purchase ended.
        untilClosed += view->gemShop->onClickOffer.Connect([this](const ShopOffer& pack) {
            flow_.Start({.entry = pack.offerId,
                         .price = pack.price,
                         .terms = {.reveal = Purchase::Reveal::Sequence, .alertsOfTokens = true},
                         .done = [this](bool) { Stop(); }},
                        view.Get());
        });
    }

    std::shared_ptr<const AssetMap> shopMap_;
    // A member, since the purchase goes on after the click handler has returned.
    PurchaseFlow flow_{*this, Context()};
};

void ShowGemPacks(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<QlcToGemsPresenter>(context));
}

FAKE_PRESENTER(PopupConvertQlcToGems, [](PopupConvertQlcToGems& view) {
    constexpr EntityId entries[] = {8011, 8012};
    const AssetMap map{{{"gems_1", "shop/gems_1"}, {"gems_2", "shop/gems_2"}}};
    view.gemShop->SetOffers(PacksOf(StaticDataManager::GemsId, entries, NoEntity, &map));
})

}  // namespace Korrund
