/*
 * Leads each tap on the page to its popup or purchase. Setup calls ConnectTaps once, and the
 * handlers stay until the presenter is disposed. Taps on wares and gold packs meet in
 * PresentOffer, which tells the free card, plain shop entries and offers with a guid apart.
 * Special offers run through offerFlow_ instead, and the reward of a video has a popup slot of its
 * own.
 */
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferPresenter.h"
#include "Tovrenn.Runtime/shop/page/ShopPresenter.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"

// Opens the popups for taps on the shop's page.

namespace Korrund {

void ShopPresenter::ConnectTaps() {
    // These sections all list wares and can share a handler. The gold section has offers of
    // another type and is connected below.
    for (const auto& section : {view->cardShop, view->chestShop, view->emoteShop, view->skinShop, view->towerSkinShop})
        untilDisposed += section->onClickOffer.Connect([this](const ShopWare& ware) { PresentOffer(ware); });
    // The ware made here has no guid, so PresentOffer opens it as a plain shop entry.
    untilDisposed += view->goldShop->onClickOffer.Connect(
        [this](const ShopOffer& pack) { PresentOffer({.offerId = pack.offerId}); });
    untilDisposed += view->specialOfferShop->onClickSpecialOffer.Connect(
        [this](const std::string& guid) { PresentSpecialOffer(guid); });
    ExplainOffers(*view->specialOfferShop, popup_, Context(), untilDisposed);
    untilDisposed += view->btnOfferInfo->onClick.Connect(ShowChances);
    untilDisposed += view->freeChestWidget->onClick.Connect(
        [this] { ShowChestOfSlot(popup_, Context(), MetaRewardsData::FreeChest); });
    untilDisposed += view->battlepassWidget->OnClick().Connect([this] { ShowBuyBattlepass(popup_, Context()); });
    untilDisposed += view->fortuneChestPreview->OnClick().Connect([this] { OnBuyFortuneChest(); });
    untilDisposed += view->dailyRewardWidget->OnClick().Connect([this] { ShowDailyReward(popup_, Context()); });
    untilDisposed += view->dailyBonusWidget->onClick.Connect([this](int index) { OnDailyBonus(index); });
    untilDisposed += view->btnQlcToGems->onClick.Connect([this] { ShowGemPacks(popup_, Context()); });
    untilDisposed += view->btnQlcToVNTR->onClick.Connect([this] {
        // The callback lets the conversion popup bring the player to the battle pass.
        ShowTokenConversion(popup_, Context(), [this] { view->ScrollTo(view->battlepassWidget->Object()); });
    });
}

void ShopPresenter::PresentOffer(const ShopWare& ware) {
    if (!IsPresenting()) return;
    // Has to be checked first: the free card comes from the same list as the cards for sale, and
    // would otherwise be opened as a purchase.
    if (ware.isAd) return PresentFreeCardAd();
    // Without a guid, the ware is identified by its offerId and the league of the last refresh.
    if (ware.guid.empty()) return ShowBuyEntry(popup_, Context(), ware.offerId, currentLeagueId_);
    ShowBuyOffer(popup_, Context(), ware.guid);
}

void ShopPresenter::PresentFreeCardAd() {
    // The known cards are recorded before the video starts, since the reward may add one and the
    // reveal compares with the state before it.
    const auto reveal = [this, known = KnownCards::Before(Context())](const AdRewardedResponse& answer) {
        // An answer without contents reveals nothing, and of several rewards only the first is
        // shown.
        if (!answer.data.reward_content.empty())
            ShowRewardSequence(reveal_, Context(), answer.data.reward_content.front(), known, true);
    };
    ShowRewardedVideo(popup_, Context(), AdPlacements::FreeCard, reveal);
}

void ShopPresenter::PresentSpecialOffer(const std::string& guid) {
    // Looked up again at the tap, as the button only knows the guid. If the offer is gone by then,
    // nothing happens.
    if (const auto offer = SpecialOfferData::Find(Session(), guid)) offerFlow_.Start(offer->ToPurchase(), view.Get());
}

void ShopPresenter::OnBuyFortuneChest() {
    // Also read anew, so the list may have become empty since the section was filled.
    const std::optional<SpecialOffersData> list = Session().shopManager()->GetFortuneChests();
    if (!list || list->entries.empty()) return;
    ShowFortuneChestOffer(popup_, Context(), list->entries.front().guid);
    // Removes only the visible mark. What the player has seen is stored by the handler from
    // TakeList.
    view->fortuneChestShop->SetIsNew(false);
}

void ShopPresenter::OnDailyBonus(int index) {
    // With five bonuses, the indices 0 to 4 pass. Both sides are signed, so a negative index is
    // not turned into a huge one before the cast below.
    if (index < 0 || index >= std::ssize(dailyBonuses_.dailyBonuses)) return;
    const DailyBonusRewardData& day = dailyBonuses_.dailyBonuses[static_cast<std::size_t>(index)];
    // Only chests have contents to explain, so taps on other bonuses do nothing.
    if (day.rewardType == ERewardType::chest) ShowChestInfo(popup_, Context(), day.staticId);
}

}  // namespace Korrund
