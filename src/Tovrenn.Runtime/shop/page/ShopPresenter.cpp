/*
 * Decides when the sections are filled again, and where the page scrolls. Setup subscribes to the
 * player's document and the page's events until the presenter is disposed, and OnViewOpened to the
 * managers until the view closes. Handlers that ask IsOnScreenElseDirty do no work off screen but
 * leave dirty_ set, and the next OnEnterScreen makes up for all of them with one full refresh.
 */
#include "Tovrenn.Runtime/shop/page/ShopPresenter.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"

namespace Korrund {

ShopPresenter::ShopPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    shouldStack = false;
    // The map is null until this load is done. RefreshShop only passes on a raw pointer to it, so
    // this member has to keep it alive.
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
        "shop", [this](std::shared_ptr<const AssetMap> map) { shopMap_ = std::move(map); }));
}

void ShopPresenter::Setup() {
    Observe("/game/player/warpass*", &ShopPresenter::OnWarpassChanged);
    Observe("/game/player/dailybonus*", &ShopPresenter::RefreshDailyBonus);
    Observe("/game/player/goldmine*", &ShopPresenter::RefreshCashCow);
    Observe("/game/player/dailyreward*", &ShopPresenter::RefreshDailyReward);
    Observe("/game/player/offers/**", &ShopPresenter::OnOffersChanged);
    Observe("/game/player/adplacements/data*", &ShopPresenter::RefreshCardShop);
    untilDisposed += view->onEnterScreen.Connect([this] { OnEnterScreen(); });
    untilDisposed += view->onExitScreen.Connect([this] { OnExitScreen(); });
    // Waits until the page is fully visible: when the lobby starts on this page, entering it scrolls to the top.
    untilDisposed += view->onPageFullScreen.Connect([this] {
        // Takes the request back while reading it, so that later visits do not scroll to the skins
        // again.
        if (std::exchange(requestScrollSkin_, false)) view->ScrollToSkins();
    });
    view->battlepassWidget->timer->onTimeReached = WhileAlive([this] { OnWarpassChanged(); });  // the deal has ended
    ConnectTaps();
    ConnectMine();
    view->quillonCoinsShop->SetActive(RemoteConfigManager::GetValue<bool>("feature_quilloncoin_conversion"));
    // The flag alone is not enough: the button also needs a session with a web3 manager.
    view->btnQlcToVNTR->Object().SetActive(RemoteConfigManager::GetValue<bool>("feature_conversion_to_zuvo") &&
                                           Session().web3Manager());
    view->mineBotWidget->SetActive(RemoteConfigManager::GetValue<bool>("feature_miner_bot"));
}

void ShopPresenter::OnViewOpened() {
    // This leaves dirty_ as it is. It starts as true, so the first OnEnterScreen fills the shop
    // once more.
    RefreshShop();
    untilClosed += Session().playerManager()->ListenPlayerChanges([this] { OnPlayerDataChanged(); });
    untilClosed += Session().cardManager()->ListenCardChanges([this](const auto&, const auto&) { OnCardChanged(); });
    untilClosed += Session().rewardManager()->ListenRewardChanges([this] {
        if (IsOnScreenElseDirty()) RefreshFreeChest();
    });
    untilClosed += Localisation::ListenLanguageChange([this] {  // the format of numbers depends on the language
        if (IsOnScreenElseDirty()) RefreshShop();
    });
    untilClosed += AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { RefreshCardShop(); });
}

void ShopPresenter::OnEnterScreen() {
    viewVisible_ = true;
    // The flag is cleared before the refresh, so that a change that arrives later can set it
    // again. When nothing was missed, only the "new" marks are updated.
    std::exchange(dirty_, false) ? RefreshShop() : UpdateNew();
    // UpdateNew leaves the prices alone, and OnPlayerDataChanged skips them while the page is not
    // visible, so what the player can afford may have changed since the last visit.
    MarkPricesTooHigh();
    // Keeps the request, because the scroll is repeated when the page is fully visible, and only
    // that handler clears it.
    if (requestScrollSkin_) view->ScrollToSkins();
}

void ShopPresenter::OnExitScreen() {
    if (std::exchange(viewVisible_, false)) Preferences::Save();  // saves the mine's amount that he saw last
}

void ShopPresenter::ShowOfferForSkin(EntityId skinId) {
    // A page that is already full screen can scroll at once. Otherwise the request waits for the
    // page to be entered and fully shown.
    requestScrollSkin_ = !view->isFullScreen;
    if (viewVisible_) view->ScrollToSkins();
    const std::vector<ShopWare>& skins = view->skinShop->Offers();
    const auto skin = std::ranges::find(skins, skinId, [](const ShopWare& ware) { return ware.item.id; });
    // A skin that is not on offer at present leaves the player at the section, without a popup.
    if (skin != skins.end()) PresentOffer(*skin);
}

void ShopPresenter::OnMoreCurrency(Currency currency) {
    if (!IsPresenting()) return;
    if (currency == Currency::Gold) return view->ScrollToGold();
    currency == Currency::HToken ? view->ScrollToChests()
                                 : view->ScrollToGems();  // hero tokens are only sold in chests
}

// --- changes

bool ShopPresenter::IsOnScreenElseDirty() {
    const bool isOnScreen = IsPresenting() && viewVisible_;
    // Only ever sets the flag, and OnEnterScreen alone clears it. Because of this side effect, the
    // place of the call within a condition matters.
    dirty_ |= !isOnScreen;
    return isOnScreen;
}

void ShopPresenter::OnWarpassChanged() {
    RefreshBattlepass();
    MarkPricesTooHigh();
    RefreshCashCow();  // the mine holds more when the pass is bought
}

void ShopPresenter::OnOffersChanged(const SpecialOffersData& list) {
    if (!IsOnScreenElseDirty()) return;
    RefreshFamily(list.type);
    MarkPricesTooHigh();
}

void ShopPresenter::OnPlayerDataChanged() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // The league is compared first, so that other changes to the player, which are frequent, do
    // not mark the whole shop as outdated.
    if (player && player->leagueId != currentLeagueId_ && IsOnScreenElseDirty()) RefreshShop();
    if (viewVisible_) MarkPricesTooHigh();
}

void ShopPresenter::OnCardChanged() {
    const auto isOutdated = [this](const ShopWare& ware) {
        const std::optional<MetaCard> card = Session().cardManager()->GetCardData(ware.item.id);
        // Compares what the tile was built with against the card now: a tile made for 10 copies is
        // outdated once the player has 12. A card without data does not count.
        return card &&
               (static_cast<int>(card->amount) != ware.possessAmount || static_cast<int>(card->level) != ware.level);
    };
    // Here the visibility comes first: off screen, any change of cards marks the shop as outdated
    // without a look at the tiles.
    if (IsOnScreenElseDirty() && std::ranges::any_of(view->cardShop->Offers(), isOutdated)) RefreshCardShop();
}

}  // namespace Korrund
