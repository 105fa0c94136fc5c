#include <gmock/gmock.h>

#include <set>

#include "Engine/Layout/LayoutPass.h"
#include "Engine/Screen.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/mine/MineViews.h"
#include "Tovrenn.Runtime/shop/page/ShopView.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/rewards/ItemInfo.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "tests/Finger.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

TEST(SpecialOffers, TheirBonusIsToldInTens) {
    const std::pair<float, int> cases[] = {{1.05f, 0}, {1.1f, 10}, {1.15f, 10}, {1.25f, 20}, {1.26f, 30}, {2.0f, 100}};
    for (const auto& [worth, percent] : cases) EXPECT_EQ(BonusPercent(worth).value_or(0), percent) << worth;
}

TEST(SpecialOffers, EachIsAnnouncedOnceAndInItsOrder) {
    std::vector<SpecialOffer> offers;
    for (const auto& [guid, time] : {std::pair{"a", 101.0}, {"c", 100.2}, {"b", 100.7}, {"z", 99.0}})
        offers.push_back({0, {time}, 0, guid, false, {}});
    std::string announced;
    for (auto offer = GetNewestOffer(offers, 100, ""); offer;
         offer = GetNewestOffer(offers, StartOf(*offer), offer->guid))
        announced += offer->guid;
    EXPECT_EQ(announced, "bca");
}

TEST(GoldMines, FillFromTheirRestartUpToTheirCapacity) {
    const Time start{1'000'000};
    const CashCowData mine{.Capacity = 150, .Restart = start, .Duration = 5400};
    const std::pair<double, int> cases[] = {{-5, 0}, {35.9, 0}, {36.1, 1}, {5400, 150}, {1e6, 150}};
    for (const auto& [seconds, gold] : cases) EXPECT_EQ(mine.GoldAt(start.AddSeconds(seconds)), gold) << seconds;
    EXPECT_EQ(CashCowData{.Capacity = 150}.GoldAt(start), 0);
}

class ShopPage : public LobbyVisit {
protected:
    static ShopView& Page() { return *Scenes::FindComponent<ShopView>(); }
    void Enter() {
        Window().SetPage(LobbyPresenter::ShopPage);
        Pass(1);
    }
    void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Pass(0.5);
    }
};

TEST_F(ShopPage, TheFreeCardIsFirstAndHiddenWithoutAVideo) {
    SpecialOffersData list = Session().shopManager()->GetCardOffers().value();
    list.entries.clear();
    for (const auto& [card, entry] : {std::pair{"wisp", 8230u}, {"snake", 8222u}, {"frog", 8200u}})
        list.entries.push_back({0, {}, entry, card, false, {}});
    const auto shown = [&](VideoCard video) {
        std::string guids;
        for (const ShopWare& ware : CardWares(list, video, [](EntityId) { return std::nullopt; }))
            guids += ware.guid + " ";
        return guids;
    };
    EXPECT_EQ(shown({true, 0}), "wisp frog snake ");
    EXPECT_EQ(shown({true, std::nullopt}), "frog snake wisp ");
    EXPECT_EQ(shown({false, 0}), "frog snake ");
    list.entries[0].bought = true;
    EXPECT_EQ(shown({false, 0}), "wisp frog snake ");
}

TEST_F(ShopPage, NothingIsSeenOrRebuiltWhileItIsAway) {
    const std::string yesterday = Page().cardShop->Offers().at(0).guid;
    EXPECT_EQ(Session().shopManager()->GetNewShopItems(), 5);
    World("skip 72000");
    ASSERT_FALSE(Session().shopManager()->GetSpecialOffer(yesterday));
    EXPECT_EQ(Page().cardShop->Offers().at(0).guid, yesterday);
    Enter();
    EXPECT_TRUE(Session().shopManager()->GetSpecialOffer(Page().cardShop->Offers().at(0).guid));
    EXPECT_FALSE(Session().shopManager()->IsShopNew(OfferFamily::Card));
    EXPECT_TRUE(Session().shopManager()->IsShopNew(OfferFamily::TowerSkin));
}

TEST_F(ShopPage, ChangesInARowOnASlowLineMakeNobodyWait) {
    Enter();
    World("latency 2");
    std::string awaited;
    const auto watching = RPCManager::onRPCWait().Connect([&](const RPCRequest& request) { awaited += request.rpc; });
    for (const bool isAvailable : {false, true}) AdsManager::onRewardedVideoAvailabilityChangedEvent()(isAvailable);
    EXPECT_TRUE(RPCManager::IsPending("GetAdsCardOfferIdx"));
    EXPECT_EQ(awaited, "");
}

TEST_F(ShopPage, ItsTabsBadgesGoWhenTheyAreLitAndItsBoostersCountUp) {
    Enter();
    ShopTab& tab = *Page().cosmeticsTab;
    tab.SetNewElements(2);
    EXPECT_TRUE(tab.notifCount->Object().IsActive());
    tab.OnClick()();
    EXPECT_TRUE(tab.Active() && !Page().specialOfferTab->Active());
    EXPECT_FALSE(tab.notifCount->Object().IsActive());

    Page().xpBoosterShop->Object().SetActive(true);
    Page().SetXpBoostPool(3);
    Page().CollectXpBoost(5);
    EXPECT_EQ(Page().xpBoostPool->GetValue(), 3);
    Pass(2);
    EXPECT_EQ(Page().xpBoostPool->GetValue(), 5);
}

TEST_F(ShopPage, TheDailyTabAlsoWorksWithoutCardOffers) {
    Enter();
    Page().cardShop->SetOffers({});
    Page().resourcesTab->OnClick()();
    Page().dailyOfferTab->OnClick()();
    EXPECT_TRUE(Page().dailyOfferTab->Active());
}

TEST_F(ShopPage, AWornOutMineGivesNothingAndANewOneIsRevealedByName) {
    Enter();
    Page().ScrollToMineBot();
    World("skip 3600");
    CashCowWidget& mine = *Page().cashCowWidget;
    EXPECT_EQ(mine.goldCollector->GetTargetValue(), 20);
    World("mine empty");
    EXPECT_FALSE(mine.collectBtn->IsInteractable() || mine.endTime->Object().IsActive());

    PopupSlot slot;
    ShowNewCow(slot, {Views(), &Session(), nullptr}, "minebot_rare");
    ASSERT_TRUE(Opens<PopupNewCow>());
    Pass(0.2);
    EXPECT_EQ(Shown<PopupNewCow>()->cowName->Object().Get<Label>()->Text(), "Silver Miner");
}

TEST_F(ShopPage, NewOffersArriveOneAfterAnother) {
    Enter();
    ShopSection& section = *Page().cardShop;
    std::vector<ShopWare> cards = section.Offers();
    for (ShopWare& card : cards) card.isNewOffer = true;
    section.SetOffers(cards);
    const auto size = [&](std::size_t tile) { return section.wares.At(tile).picture->Object().Place().LocalScale().x; };
    Pass(0.45);
    EXPECT_EQ(std::pair(size(0), size(2)), std::pair(1.f, 0.f));
    Pass(1);
    EXPECT_EQ(size(2), 1);
}

TEST_F(ShopPage, AtRestItLaysOutOnlyItsTimers) {
    Enter();
    Pass(2);
    int busyFrames = 0;
    for (int frame = 0; frame < 150; frame++) {
        const int before = LayoutPass::runs;
        Engine::Frame(0.02f);
        busyFrames += LayoutPass::runs != before;
    }
    EXPECT_LE(busyFrames, 15);  // a few timers may change their text in each of these seconds
}

TEST_F(ShopPage, ThePassBannerCutsItsSavingOffAndFillsOnlySlotsThatFit) {
    Enter();
    BattlepassBanner& banner = *Page().battlepassWidget;
    for (const auto& [factor, saving] : {std::pair{0.75f, "-25%"}, {0.8f, "-19%"}}) {
        banner.SetOffer({.discount = factor});
        EXPECT_THAT(banner.discountValue->Text(), testing::EndsWith(saving));
    }
    banner.SetOffer({});
    EXPECT_FALSE(banner.salesGo->IsActiveSelf());

    const BattlepassRewardData gold{StaticDataManager::GoldId, ERewardType::gold, 1500};
    banner.SetContent({BattlepassRewardData{7700, ERewardType::chest, 1}, gold, gold});
    std::string shown;
    for (const ItemInfo* slot : banner.Object().GetAllInChildren<ItemInfo>())
        if (slot->Object().IsActiveSelf()) shown += slot->quantity->Text() + ";";
    EXPECT_EQ(shown, "1,500;");
}

TEST_F(ShopPage, ASpecialOfferIsAskedForPaidAndReported) {
    Enter();
    const SpecialOffer offer = Session().shopManager()->GetSpecialOffers().at(0);
    const EntityId entry = StaticDataManager::GetEntityIdFromName("shop_offer_firstlantern");
    const int gems = Player().gems,
              price = PriceOf(*StaticDataManager::GetEntityComponent<GShopEntry>(entry), 0).Quantity;
    Page().specialOfferShop->onClickSpecialOffer(offer.guid);
    Tap(&PopupQueryMessage::yesButton);
    ASSERT_TRUE(FramesUntil([] { return !Page().specialOfferShop->Object().IsActiveSelf(); }));
    Pass(0.5);
    EXPECT_EQ(Player().gems, gems - price);
    EXPECT_TRUE(Page().dailyOfferTab->Active());
    EXPECT_THAT(ReadFile("services.log").value_or(""),
                testing::ContainsRegex("specialoffer_bought [^\n]*" + offer.guid +
                                       "[^\n]*\"price\": " + std::to_string(price)));
}

TEST_F(ShopPage, TheDevelopersMineShowsItsGoldAndTakesTaps) {
    SceneObject& object = Scenes::Persistent().AddObject("Mine");
    object.SetActive(false);
    GoldMineView& mine = object.Add<GoldMineView>();
    mine.MineCapacity = 160, mine.MineDuration = 28800;
    mine.MineStart = PluginManager::ServerTime().AddSeconds(-7300);
    mine.Offers = {{8621, "Tin Miner", 240, 28800, {120, Currency::HToken}}};
    EXPECT_EQ(mine.Gold(), 40);

    std::set<std::string> heard;
    const auto collecting = mine.onCollect.Connect([&] { heard.insert("collect"); });
    const auto buying = mine.onPurchase.Connect([&](EntityId id) { heard.insert(std::to_string(id)); });
    mine.Open({});
    // Taps down the left edge until the close button at the end was hit.
    for (int y = Screen::Height(); y > 0 && mine.IsOpened(); y -= 12) Finger().Tap({40, static_cast<float>(y)});
    EXPECT_THAT(heard, testing::ElementsAre("8621", "collect"));
}

}  // namespace
}  // namespace Korrund
