#pragma once

#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/shop/page/ShopView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The shop's page. While it is visible, it follows the player's document, and otherwise it updates when it is entered
// (ShopPresenter.cpp). ShopStock.cpp fills the sections, and ShopTaps.cpp opens popups for taps.
class ShopPresenter : public ObserverPresenter<ShopView> {
public:
    explicit ShopPresenter(const ScreenContext& context);

    Signal<> onShopOfferVisited;  // the player has seen new offers of a family

    void ShowOfferForSkin(EntityId skinId);  // scrolls to the skins, and opens the offer of that skin if there is one
    void OnMoreCurrency(Currency currency);  // scrolls to the section that sells this currency

protected:
    void Setup() override;
    void OnViewOpened() override;

private:
    void OnEnterScreen();
    void OnExitScreen();
    bool IsOnScreenElseDirty();
    void OnWarpassChanged();
    void OnOffersChanged(const SpecialOffersData& list);
    void OnPlayerDataChanged();
    void OnCardChanged();

    // ShopStock.cpp
    struct Family;
    static std::span<const Family> Families();
    void RefreshShop();
    void UpdateNew();
    void RefreshFamily(std::string_view type);
    void RefreshCardShop();
    void AskAndSetCardOffers(const Family& family);
    void AskForAdCard(const Family& family);
    void SetCardOffers(const Family& family);
    void SetCosmeticOffers(const Family& family);
    void SetFortuneChest(const Family& family);
    SpecialOffersData TakeList(const Family& family);
    void RefreshBattlepass();
    void RefreshDailyBonus();
    void RefreshFreeChest();
    void RefreshDailyReward();
    void MarkPricesTooHigh();

    // ShopTaps.cpp
    void ConnectTaps();
    void PresentOffer(const ShopWare& ware);
    void PresentFreeCardAd();
    void PresentSpecialOffer(const std::string& guid);
    void OnBuyFortuneChest();
    void OnDailyBonus(int index);

    // ShopMine.cpp
    void ConnectMine();
    void RefreshCashCow();
    void CollectCashCow();

    EntityId currentLeagueId_ = 0;
    bool dirty_ = true, viewVisible_ = false, requestScrollSkin_ = false;
    bool isAskingForAdCard_ = false, hasToAskAgain_ = false;
    std::optional<int> adCardIndex_;  // index of the free card offer, as the servers last reported it
    DailyBonusesData dailyBonuses_;
    std::shared_ptr<const AssetMap> shopMap_;

    PurchaseFlow offerFlow_{*this, Context()};
    PopupSlot popup_{*this}, reveal_{*this}, tooltip_{*this}, collecting_{*this};
};

}  // namespace Korrund
