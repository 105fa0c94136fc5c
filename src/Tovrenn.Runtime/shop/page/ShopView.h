#pragma once

#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/shop/mine/CashCowWidget.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.Runtime/shop/page/ShopWidgets.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardWidget.h"
#include "Tovrenn.Runtime/ui/chests/ChestSlotWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"
#include "Tovrenn.Runtime/ui/rewards/DailyBonusWidget.h"

namespace Korrund {

// The lobby's first page: one long list of sections, below four tabs. The presenter fills the sections and handles
// their taps. The page scrolls, highlights the tabs, and notifies a section when it becomes visible.
class ShopView : public BasePage {
public:
    Ref<ScrollArea> shopScroll;
    Ref<ShopTab> specialOfferTab, dailyOfferTab, resourcesTab, cosmeticsTab;
    Ref<SpecialOfferShop> specialOfferShop;
    Ref<ShopSection> cardShop, chestShop, emoteShop, skinShop, towerSkinShop;
    Ref<TimerShop> fortuneChestShop;
    Ref<PackShop> goldShop, xpBoosterShop;
    Ref<FortuneChestPreviewWidget> fortuneChestPreview;
    Ref<BattlepassBanner> battlepassWidget;
    Ref<ChestSlotWidget> freeChestWidget;
    Ref<DailyRewardWidget> dailyRewardWidget;
    Ref<DailyBonusWidget> dailyBonusWidget;
    Ref<CashCowWidget> cashCowWidget;
    Ref<SceneObject> mineBotWidget, quillonCoinsShop;
    Ref<Button> btnQlcToGems, btnQlcToVNTR, btnOfferInfo, xpBoostAd;
    Ref<Collector> xpBoostPool;
    Ref<Label> xpBoostAdAmount;
    Ref<AdRewardState> xpBoostAdRewardState;
    PARTS(shopScroll, specialOfferTab, dailyOfferTab, resourcesTab, cosmeticsTab, specialOfferShop, cardShop, chestShop,
          emoteShop, skinShop, towerSkinShop, fortuneChestShop, goldShop, xpBoosterShop, fortuneChestPreview,
          battlepassWidget, freeChestWidget, dailyRewardWidget, dailyBonusWidget, cashCowWidget, mineBotWidget,
          quillonCoinsShop, btnQlcToGems, btnQlcToVNTR, btnOfferInfo, xpBoostAd, xpBoostPool, xpBoostAdAmount,
          xpBoostAdRewardState)

    void SetSpecialOffers(const std::vector<SpecialOfferData>& offers);
    TimerShop& SectionOfFamily(std::string_view type) const;  // for all families except special offers
    ShopSection& TilesOfFamily(std::string_view type) const;  // also not for the fortune chest

    // Scrolls a section to the middle, and keeps it there until the player scrolls. Does nothing for a hidden section.
    void ScrollTo(SceneObject& section);
    void ScrollToTop();
    void ScrollToChests() { ScrollTo(Treasure()); }
    void ScrollToGold() { ScrollTo(goldShop->Object()); }
    void ScrollToGems() { ScrollTo(quillonCoinsShop->IsActiveSelf() ? *quillonCoinsShop : Treasure()); }
    void ScrollToSkins() { ScrollTo(skinShop->Object()); }
    void ScrollToMineBot() { ScrollTo(cashCowWidget->Object()); }

    // --- experience boosters
    void SetXpBoostPool(int amount);
    void CollectXpBoost(int newAmount);  // counts up to the new amount
    void SetXpBoostAdRewardEnabled(bool enabled) { xpBoostAd->Object().SetActive(enabled); }
    void SetXpBoostAdRewardCapped(bool capped);
    void SetXpBoostAdAmount(int amount);

    bool HasOwnGround() const override { return true; }
    void OnRefresh() override { ScrollToTop(); }
    void OnPageSelected() override;
    void OnEnterScreen() override;
    void OnExitScreen() override;

protected:
    void OnCreated() override;

private:
    SceneObject& Treasure() const;  // the chests' section, or the gold's when that is hidden
    SceneObject& SectionOf(const ShopTab& tab) const;
    void Place(float position);
    void KeepAim();
    void OnShopScroll();
    void UpdateTabs();
    bool IsInSight(const SceneObject& section) const;

    // Target of the last ScrollTo(). A section near the end of the list can't reach the middle, but its tab is
    // highlighted anyway.
    Ref<SceneObject> aim_;
    float aimedShift_ = 0, aimedLength_ = 0;  // position and length of the content at that time
    int lastXpBoost_ = 0;
    Subscriptions listeners_;
};
VIEW(ShopView);

}  // namespace Korrund
