/*
 * Turns what the managers know into wares and hands them to the sections. RefreshShop fills the
 * whole page, and RefreshFamily a single kind of offers, by way of the table in Families. The
 * methods in that table get their list from TakeList, which also sets the section's timer and
 * "new" mark. The cards can be filled twice: at once with the last known free card, and again when
 * the servers name another one.
 */
#include <algorithm>

#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/page/ShopPresenter.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// Fills the sections of the shop's page.

namespace Korrund {
namespace {

// Gathers the ids that CosmeticWares compares the offers with. The free emotes come from the
// static data and are added without a check, so an id that the player's own list also has is in
// the result twice.
std::vector<EntityId> OwnedCosmetics(IPlayerManager& player) {
    std::vector<EntityId> owned = player.GetTowers();
    for (const SkinData& skin : player.GetSkins()) owned.push_back(skin.id);
    for (const EmoteData& emote : player.GetEmotes()) owned.push_back(emote.id);
    for (const GEmote& free : StaticDataManager::GetInitialTransaction()->FreeEmotes) owned.push_back(free.Emote);
    return owned;
}

}  // namespace

// A kind of offers that the servers replace regularly. New offers are marked until the player has seen them.
struct ShopPresenter::Family {
    const char* type;
    // Gives nothing when there is no list of this family, which TakeList turns into an empty one.
    std::optional<SpecialOffersData> (IShopManager::*list)();
    // Remembers the guid of the list that the player has seen.
    void (PlayerPrefsManager::*setSeen)(std::string guid);
    void (ShopPresenter::*refresh)(const Family&);
};

std::span<const ShopPresenter::Family> ShopPresenter::Families() {
    using Prefs = PlayerPrefsManager;
    // The rows have to be static, because the callbacks in TakeList and AskForAdCard keep
    // references to them and run after these methods have returned. Special offers have no row, as
    // RefreshFamily treats them separately.
    static constexpr Family families[] = {
        {OfferFamily::Card, &IShopManager::GetCardOffers, &Prefs::SetLastCardGuid, &ShopPresenter::AskAndSetCardOffers},
        {OfferFamily::FortuneChest, &IShopManager::GetFortuneChests, &Prefs::SetLastFortuneChestGuid,
         &ShopPresenter::SetFortuneChest},
        {OfferFamily::HeroSkin, &IShopManager::GetSkinOffers, &Prefs::SetLastSkinGuid,
         &ShopPresenter::SetCosmeticOffers},
        {OfferFamily::TowerSkin, &IShopManager::GetTowerSkinOffers, &Prefs::SetLastTowerSkinGuid,
         &ShopPresenter::SetCosmeticOffers},
        {OfferFamily::Emote, &IShopManager::GetEmoteOffers, &Prefs::SetLastEmoteGuid,
         &ShopPresenter::SetCosmeticOffers},
    };
    return families;
}

void ShopPresenter::RefreshShop() {
    const MetaPlayerData* player = IsPresenting() ? Session().playerManager()->GetPlayerData() : nullptr;
    if (!player) return;
    // OnPlayerDataChanged compares this with the player's league to notice a move to another one,
    // and PresentOffer passes it on when an entry is bought.
    currentLeagueId_ = player->leagueId;
    const std::vector<EntityId> entries = Session().shopManager()->GetShopEntriesForLeague(currentLeagueId_, "", true);
    view->goldShop->SetOffers(PacksOf(StaticDataManager::GoldId, entries, currentLeagueId_, shopMap_.get()));
    const bool areChestsTokens = RemoteConfigManager::GetValue<bool>("feature_nft_chest");
    // Passes an empty list when the flag is on, so that chests from an earlier refresh disappear.
    view->chestShop->SetOffers(areChestsTokens ? std::vector<ShopWare>() : ChestWares(entries, currentLeagueId_));
    for (const Family& family : Families()) (this->*family.refresh)(family);
    RefreshFamily(OfferFamily::Special);
    RefreshBattlepass();
    RefreshDailyBonus();
    RefreshFreeChest();
    RefreshDailyReward();
    RefreshCashCow();
    // Comes last, because it has to see the prices that the calls above have just set.
    MarkPricesTooHigh();
}

// Both special types end up in one section, which is listed anew from the session. A type that
// matches nothing changes nothing.
void ShopPresenter::RefreshFamily(std::string_view type) {
    if (type == OfferFamily::Special || type == OfferFamily::DynamicSpecial)
        view->SetSpecialOffers(ListSpecialOffers(Session()));
    for (const Family& family : Families())
        if (type == family.type) (this->*family.refresh)(family);
}

// Only sets the marks. The handler that clears them for good is installed by TakeList.
void ShopPresenter::UpdateNew() {
    for (const Family& family : Families())
        view->SectionOfFamily(family.type).SetIsNew(Session().shopManager()->IsShopNew(family.type));
}

// Returns the list of a family, and updates the timer and the "new" mark of its section. Empty when there is no such
// list.
SpecialOffersData ShopPresenter::TakeList(const Family& family) {
    IShopManager& shop = *Session().shopManager();
    SpecialOffersData list = (shop.*family.list)().value_or(SpecialOffersData());
    TimerShop& section = view->SectionOfFamily(family.type);
    const bool isNew = shop.IsShopNew(family.type);
    section.SetRefreshDate(Time::FromSeconds(list.nextupdate.epoch_time));
    section.SetIsNew(isNew);
    if (isNew)
        section.onVisible = WhileAlive([this, &family, guid = list.GetOfferGuid()] {
            // The guid was copied when the list was shown, so exactly that list is marked as seen,
            // even if a newer one has come in since.
            PlayerPrefsManager& preferences = *Session().prefsManager();
            (preferences.*family.setSeen)(guid);
            // Saved before the signal, so that its listeners find the new state.
            preferences.Save();
            onShopOfferVisited();
        });
    return list;
}

// Ads and the document can call this at any time, hence the check, which RefreshFamily does not
// make itself.
void ShopPresenter::RefreshCardShop() {
    if (IsPresenting()) RefreshFamily(OfferFamily::Card);
}

void ShopPresenter::AskAndSetCardOffers(const Family& family) {
    // The question goes out first, but the cards do not wait for its answer: they are filled right
    // away with the last known index.
    AskForAdCard(family);
    SetCardOffers(family);
}

// Waits with the next question for the answer to the last one: the player would have to wait for it, too.
void ShopPresenter::AskForAdCard(const Family& family) {
    if (isAskingForAdCard_) {
        // Any number of refreshes during the wait lead to one more question: three calls set the
        // flag three times, and the answer then asks once.
        hasToAskAgain_ = true;
        return;
    }
    isAskingForAdCard_ = true;
    Session().shopManager()->GetCurrentAdCardOffer(WhileAlive([this, &family](const auto& answer) {
        // Has to be cleared before the follow-up question below, which would otherwise only set
        // hasToAskAgain_ and never be sent.
        isAskingForAdCard_ = false;
        // The exchange stores the new index and returns the old one. With 2 stored and 2 answered
        // nothing is filled again, while 1 stored and 2 answered refills the cards. A failed
        // answer keeps the old index. It calls SetCardOffers directly, because AskAndSetCardOffers
        // would start another question.
        if (answer && std::exchange(adCardIndex_, answer->idx) != answer->idx && IsPresenting()) SetCardOffers(family);
        if (std::exchange(hasToAskAgain_, false)) AskForAdCard(family);
    }));
}

void ShopPresenter::SetCardOffers(const Family& family) {
    // The lookup supplies the player's own cards, whose amount and level OnCardChanged later
    // compares with the tiles.
    view->cardShop->SetOffers(CardWares(TakeList(family), {IsVideoOffered(AdPlacements::FreeCard), adCardIndex_},
                                        [this](EntityId id) { return Session().cardManager()->GetCardData(id); }));
    // The answer about the free card also leads here, outside a full refresh, so the new prices
    // are marked here too.
    MarkPricesTooHigh();
}

void ShopPresenter::SetCosmeticOffers(const Family& family) {
    view->TilesOfFamily(family.type)
        .SetOffers(CosmeticWares(TakeList(family), OwnedCosmetics(*Session().playerManager())));
    // Depends on the emotes alone, whichever family was filled. In a full refresh they are the
    // last row of the table, so the final call sees their present list.
    view->cosmeticsTab->Object().SetActive(!view->emoteShop->Offers().empty());
}

void ShopPresenter::SetFortuneChest(const Family& family) {
    // Taken even if the section ends up hidden, so that its timer and mark are set either way.
    const SpecialOffersData list = TakeList(family);
    const bool isShown = RemoteConfigManager::GetValue<bool>("feature_fortune_chest") && !list.entries.empty();
    // The first entry is only read when the list has one. With the flag off, an empty list or an
    // unknown entry, the section is hidden.
    const GShopEntry* entry = isShown ? Session().shopManager()->GetOffer(list.entries.front().entity) : nullptr;
    view->fortuneChestShop->Object().SetActive(entry != nullptr);
    if (!entry) return;
    view->fortuneChestPreview->priceTag->SetPrice(PriceOf(*entry, list.entries.front().league));
    view->fortuneChestPreview->SetData(GetRewardAssetId(entry->item), list.entries.front().cards);
}

void ShopPresenter::RefreshBattlepass() {
    IQuestManager& quests = *Session().questManager();
    const WarPassData* pass = quests.GetCurrentWarpass();
    // A purchase time of 0 means that the pass has not been bought. This also implies that the
    // pass is not null, which the lines after the return rely on.
    const bool isOnSale = pass && pass->bought.epoch_time == 0;
    BattlepassBanner& banner = *view->battlepassWidget;
    banner.Object().SetActive(isOnSale);
    if (!isOnSale) return;
    banner.SetOffer(BattlepassOffer::Of(*pass));
    banner.SetContent(quests.GetWarpassPaidRewards(pass->id));
    banner.SetSeasonNumber(quests.GetBattlepassSeasonNumber(pass->id));
}

void ShopPresenter::RefreshDailyBonus() {
    // Kept in a member, because OnDailyBonus looks up the tapped index in the same list that the
    // widget shows.
    dailyBonuses_ = Session().questManager()->GetDailyBonusData();
    view->dailyBonusWidget->SetDailyBonuses(dailyBonuses_);
}

void ShopPresenter::RefreshFreeChest() {
    view->freeChestWidget->SetReward(Session().rewardManager()->GetReward(MetaRewardsData::FreeChest));
}

void ShopPresenter::RefreshDailyReward() {
    if (const std::optional<DailyReward> series = Session().playerManager()->GetDailyReward())
        view->dailyRewardWidget->SetDailyReward(DailyRewardData::Of(*series));
}

void ShopPresenter::MarkPricesTooHigh() {
    // The namespace is needed: without it, the name would find this method and not the free
    // function.
    Korrund::MarkPricesTooHigh(Context(), view->Object());
}

}  // namespace Korrund
