// A shop with an example in every section, for designing its scene.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/page/ShopView.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Builds a list from names of entities, in the first league and with the server's present time.
// The league list must not be empty, since front() is taken without a check.
SpecialOffersData MadeUpList(const char* family, std::initializer_list<const char*> names) {
    SpecialOffersData list;
    list.type = family;
    list.league = StaticDataManager::Leagues().front();
    for (const char* name : names) {
        SpecialOffer& offer = list.entries.emplace_back();
        offer.entity = StaticDataManager::GetEntityIdFromName(name);
        offer.time.epoch_time = PluginManager::ServerTime().Seconds();
        // The new entry is already counted, so this is true for the fourth name only. Of the lists
        // below, just the cards have four names, which makes offer_wisp the one that is shown as
        // bought.
        offer.bought = list.entries.size() == 4;
    }
    return list;
}

// Goes through the same setters and ware functions as ShopPresenter, with fixed values where that
// asks the managers. The items are still looked up by name in the static data, which therefore has
// to be loaded.
void ShowMadeUpShop(ShopView& page) {
    using namespace OfferFamily;
    using Data = StaticDataManager;
    // 19,200 seconds are 5 hours and 20 minutes, which is what the countdowns start from.
    const Time now = PluginManager::ServerTime(), later = now.AddSeconds(19'200);
    const EntityId league = Data::Leagues().front();
    std::vector<EntityId> entries;
    for (const char* name : {"gold_1", "gold_2", "gold_3", "xpbooster", "smallcrate_Tadpole", "largecrate_Tadpole"})
        entries.push_back(Data::GetEntityIdFromName(std::string("shop_") + name));
    // The crates have no entry here, because the map is passed on for the gold and booster packs
    // only.
    const AssetMap map{{{"gold_1", "shop/gold_1"},
                        {"gold_2", "shop/gold_2"},
                        {"gold_3", "shop/gold_3"},
                        {"xpbooster", "shop/xpbooster"}}};
    page.goldShop->SetOffers(PacksOf(Data::GoldId, entries, league, &map));
    page.chestShop->SetOffers(ChestWares(entries, league));
    // The made-up list is a temporary that lives until the end of this statement, so its first
    // entry can be read without keeping the list.
    page.SetSpecialOffers({SpecialOfferData::Of(MadeUpList(Special, {"OfferNightShift"}).entries[0]).value()});

    // The pair says that a video is on offer and that the card at index 0 is the free one. The
    // lookup finds no card, as if the player had none of them.
    const std::vector<ShopWare> cards =
        CardWares(MadeUpList(Card, {"offer_hedgehog", "offer_shoebill", "offer_snake", "offer_wisp"}), {true, 0},
                  [](EntityId) { return std::nullopt; });
    page.cardShop->SetOffers(cards);
    // The empty second argument stands for the owned cosmetics, so none of these tiles belongs to
    // the player yet.
    page.emoteShop->SetOffers(
        CosmeticWares(MadeUpList(OfferFamily::Emote, {"offer_emote_volt_hello", "offer_emote_ghost_kiss"}), {}));
    page.skinShop->SetOffers(
        CosmeticWares(MadeUpList(HeroSkin, {"offer_skin_volt_storm", "offer_skin_ghost_moon"}), {}));
    page.towerSkinShop->SetOffers(CosmeticWares(MadeUpList(TowerSkin, {"offer_tower_paper", "offer_tower_moon"}), {}));
    page.fortuneChestPreview->priceTag->SetPrice({90, Currency::Gems});
    // Takes its contents from the cards above, so that list needs at least two entries.
    page.fortuneChestPreview->SetData("chest05", {{cards[0].item.id, 14}, {cards[1].item.id, 6}});
    // Reaches the timed sections through the scene, so that a section added there gets a date
    // without a line here.
    for (TimerShop* section : page.Object().GetAllInChildren<TimerShop>()) section->SetRefreshDate(later);
    page.cardShop->SetIsNew(true);
    page.cosmeticsTab->SetNewElements(2);

    page.battlepassWidget->SetOffer({{400, Currency::Gems}, 0.8f, later});
    page.battlepassWidget->SetContent({BattlepassRewardData{Data::GoldId, ERewardType::gold, 500}});
    page.battlepassWidget->SetSeasonNumber(3);
    page.dailyBonusWidget->SetDailyBonuses({{{ERewardType::gold, "", 100, true}}, later});
    page.freeChestWidget->SetReward({.assetId = "chest01", .staticId = 1});
    page.dailyRewardWidget->SetDailyReward({2, later, true, "chest02"});
    page.cashCowWidget->SetCashCowData(
        {160, now.AddSeconds(-20'000), now, 28'800, "minebot_common", false, 9'000'000, true, 20});

    page.xpBoosterShop->Object().SetActive(true);
    page.xpBoosterShop->SetOffers(PacksOf(Data::GetEntityIdFromName("XpBooster"), entries, league, &map));
    page.SetXpBoostPool(3);
    page.SetXpBoostAdAmount(1);
    page.SetXpBoostAdRewardCapped(false);
    // These come last, when the sections have their contents, and in the order of a real visit:
    // the page is entered first and fully visible afterwards.
    page.OnEnterScreen();
    page.OnPageFullScreen();
}

}  // namespace

FAKE_PRESENTER(ShopView, ShowMadeUpShop)

}  // namespace Korrund
