/*
 * Buys wares in the running game and checks what the player owns afterwards and which reveal
 * screens follow. Apart from the rating of packs, which needs no game, each test starts in the
 * lobby, shapes the world with console commands, shows a popup in the fixture's slot and taps its
 * buttons. Purchases are answered some frames later, so the tests wait for a condition. They then
 * close what is left with the back key, which also collects the names of the views that came up.
 * The last tests cover ads and their effect on lobby, music and rewards.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/shop/AdPresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/Shortage.h"
#include "Tovrenn.Runtime/shop/buying/PopupBuy.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardWidget.h"
#include "Tovrenn.Runtime/shop/series/PopupDailyReward.h"
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::HasSubstr;

TEST(Packs, TheirBonusIsCountedFromTheFirstOnesRateInTens) {
    // The first pack gives 1 for each gem. At that rate 4505 gems would buy 4505, so 5000 is 495
    // more, rated as 500; 6000 for 4506 is 1494 more, rated as 1490. The dearer of these two is
    // put in first and expected last, so rating also sorts the packs.
    std::vector<ShopOffer> packs;
    for (const auto& [price, amount] : {std::pair{100, 100}, {4506, 6000}, {4505, 5000}})
        packs.push_back({.amount = amount, .price = {price, Currency::Gems}});
    RatePacks(packs);
    std::string rated;
    for (const ShopOffer& pack : packs)
        rated += std::to_string(pack.bonus) + " " + std::string(EnumName(pack.label)) + ", ";
    EXPECT_EQ(rated, "0 none, 500 most_popular, 1490 best_deal, ");

    // A pack with an amount of 0 gives no rate to measure by, so the other one gets a bonus of 0
    // but still has its label.
    packs = {{.amount = 0}, {.amount = 50, .price = {5, Currency::Gems}}};
    RatePacks(packs);
    EXPECT_EQ(packs[1].bonus, 0);
    EXPECT_EQ(packs[1].label, EPackLabel::most_popular);
}

class Purchases : public Journey {
protected:
    // A failed assertion here keeps the test body from running, so the tests can rely on an open
    // lobby.
    void SetUp() override { ASSERT_TRUE(Reach("lobby") && Opens<LobbyWindow>()); }
    static IShopManager& Shop() { return *Session().shopManager(); }
    static EntityId Named(const char* name) { return StaticDataManager::GetEntityIdFromName(name); }

    void Pass(double seconds) {
        // Measures by the game's clock and not by a number of frames. A failed assertion leaves
        // only this function, not the test that called it.
        const double until = Clock::Time() + seconds;
        ASSERT_TRUE(FramesUntil([&] { return Clock::Time() > until; }));
    }
    void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        // Gives the command time to take effect before the test goes on.
        Pass(0.2);
    }
    // Closes all open views with the back key, and returns their names.
    std::string SeeToTheEnd() {
        std::string seen;
        // The limit keeps a view that will not close from hanging the test. An empty slot is not
        // enough, as it may still be finishing.
        for (int step = 0; step < 200 && (!slot.IsEmpty() || slot.IsFinishing()); step++) {
            Pass(0.3);
            const auto view = Views().ActiveView();
            // The lobby lies beneath the popups: it is neither named nor sent the back key.
            if (!view || dynamic_cast<LobbyWindow*>(view.Get())) continue;
            // A view may need the key more than once, but its name is noted only the first time.
            if (seen.find(view->GetScreenName()) == seen.npos) seen += view->GetScreenName() + " ";
            Input::Feed({.kind = InputEvent::Kind::KeyDown, .key = Key::Back});
        }
        EXPECT_TRUE(slot.IsEmpty() && !slot.IsFinishing()) << seen;
        return seen;
    }
    // Returns nothing because the assertion can only be used in a void function. It also guards
    // the next line, which needs the view to be there.
    template <class View>
    void TapBuy() {
        ASSERT_TRUE(Opens<View>());
        Shown<View>()->buyButton->onClick();
    }
    // Returns the names of the views seen after the buying popup has closed, so a test can look
    // for the reveal.
    template <class View>
    std::string Buy() {
        TapBuy<View>();
        EXPECT_TRUE(FramesUntil([] { return !IsOpen<View>(); }));
        return SeeToTheEnd();
    }

    PopupSlot slot;
};

TEST_F(Purchases, ACardPurchaseContinuesAfterBuyingTheMissingGold) {
    EXPECT_EQ(Shop().GetNewShopItems(), 5);
    // Storing the guid of the current card offer as the last one means that neither the cards nor
    // the special offers count as new.
    Session().prefsManager()->SetLastCardGuid(Shop().GetCardOffers()->GetOfferGuid());
    EXPECT_FALSE(Shop().IsShopNew("card") || Shop().IsShopNew("special"));

    const SpecialOffer offer = Shop().GetCardOffers()->entries.at(1);
    // The 8 gold do not pay for the card, which leads to the popup for missing gold, and the gems
    // are there to be converted.
    World(R"(player {"gold": 8, "gems": 100})");
    ShowBuyOffer(slot, Context(), offer.guid);
    TapBuy<PopupBuyCard>();
    ASSERT_TRUE(Opens<PopupNotEnoughGold>());
    Pass(0.5);
    Tap(&PopupNotEnoughGold::convertBtn);
    // Buy is tapped only once: after the conversion the purchase has to finish by itself.
    ASSERT_TRUE(FramesUntil([&] { return Shop().GetSpecialOffer(offer.guid)->bought && !IsOpen<PopupBuyCard>(); }));
    EXPECT_THAT(SeeToTheEnd(), HasSubstr("RewardSequence"));
    // Only the missing gold is bought, so the 8 pieces and the converted ones together are just
    // the price and nothing is left.
    EXPECT_EQ(Player().gold, 0);
    EXPECT_LT(Player().gems, 100);
}

TEST_F(Purchases, TheCopiesOfACardCanFlyIntoTheirBarBeforeItsPopupCloses) {
    ShowBuyOffer(slot, Context(), Shop().GetCardOffers()->entries.at(1).guid);
    ASSERT_TRUE(Opens<PopupBuyCard>());
    const Ref<PopupBuyCard> popup = Shown<PopupBuyCard>();
    const auto copies = [&] { return popup->card->collector->GetTargetValue(); };
    // Read before the purchase, because the bar's target rises with it.
    const auto all = copies() + popup->card->Reward().quantity;
    popup->OnPurchase();
    // While the purchase runs, the popup must not take further taps.
    EXPECT_FALSE(popup->Interactable());
    // The view may go away while frames run, so it is tested before each use. If it closed before
    // the bar had its new target, this wait could not succeed.
    EXPECT_TRUE(FramesUntil([&] { return popup && copies() == all; }));
    EXPECT_TRUE(FramesUntil([&] { return slot.IsEmpty(); }));
}

TEST_F(Purchases, WithoutAQuoteNothingIsConverted) {
    // Refusing this call leaves the game without a price in gems for the missing gold, so the tap
    // on convert must neither take gems nor call back.
    World("refuse GetGemsForNumResource");
    bool paid = false;
    WhenAffordable(slot, Context(), {900, Currency::Gold}, [&] { paid = true; });
    ASSERT_TRUE(Opens<PopupNotEnoughGold>());
    Pass(1);
    Tap(&PopupNotEnoughGold::convertBtn);
    Pass(1);
    SeeToTheEnd();
    EXPECT_FALSE(paid);
    EXPECT_EQ(Player().gems, 100);

    // The same shortage, but as a plain question with yes and no. The test holds the presenter
    // itself so that it can read the answer from it.
    const auto question = std::make_shared<NotEnoughCurrencyPresenter>(Views(), ShopPrice{900, Currency::Gold});
    slot.Show(question);
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    EXPECT_EQ(Shown<PopupQueryMessage>()->text->Text(), Text("not_enough_gold"));
    Tap(&PopupQueryMessage::yesButton);
    EXPECT_TRUE(question->Result);
}

TEST_F(Purchases, EachKindOfWareHasItsPopupAndItsReveal) {
    World(R"(player {"gems": 5000})");
    const auto& pack = *StaticDataManager::GetEntityComponent<GShopEntry>(Named("shop_gold_1"));
    // Both totals are worked out before buying, since the player's record changes with the
    // purchase.
    const int gold = Player().gold + pack.amount, gems = 5000 - PriceOf(pack, Player().leagueid).Quantity;
    ShowBuyEntry(slot, Context(), Named("shop_gold_1"), Player().leagueid);
    TapBuy<PopupBuyGold>();
    Scenes::FindComponent<PopupBuyGold>()->buyButton->onClick();  // simulates a double tap
    ASSERT_TRUE(FramesUntil([&] { return Player().gems < 5000; }));
    EXPECT_THAT(SeeToTheEnd(), HasSubstr("RewardSequence"));
    // The totals allow for exactly one pack, so a second purchase from the double tap would show
    // here.
    EXPECT_EQ(std::pair(Player().gold, Player().gems), std::pair(gold, gems));

    ShowBuyEntry(slot, Context(), Named("shop_smallcrate_Tadpole"), Player().leagueid);
    Tap(&PopupChestInfo::buyBtn);
    // Compares with the gems left after the gold pack, so only the price of the chest can end this
    // wait.
    ASSERT_TRUE(FramesUntil([&] { return Player().gems < gems; }));
    EXPECT_THAT(SeeToTheEnd(), HasSubstr("ChestOpen"));

    const std::size_t emotes = Player().emotes.size();
    ShowBuyOffer(slot, Context(), Shop().GetEmoteOffers()->GetOfferGuid());
    Buy<PopupBuyEmote>();
    EXPECT_EQ(Player().emotes.size(), emotes + 1);

    const SpecialOffer tower = Shop().GetTowerSkinOffers()->entries.at(0);
    ShowBuyOffer(slot, Context(), tower.guid);
    EXPECT_THAT(Buy<PopupBuyTowerSkin>(), HasSubstr("NewTowerSkin"));
    // The tower skin is worn right after the purchase. The item is found through the offer's
    // entity, not its guid.
    EXPECT_EQ(Player().towerid, Shop().GetOffer(tower.entity)->item);

    // A new skin for the deck's hero is worn at once.
    World(R"(player {"offers": [{"type": "heroskin", "nextupdate": {"epoch_time": 1e11},
                                 "entries": [{"guid": "winter", "entity": 8540}]}]})");
    // This offer exists only in the record set above, and its next update lies so far ahead that
    // it does not run out during the test.
    ShowBuyOffer(slot, Context(), "winter");
    EXPECT_THAT(Buy<PopupBuyHeroSkin>(), HasSubstr("NewHero"));
    EXPECT_EQ(Player().decks.at(0).skin1, Shop().GetOffer(8540)->item);
}

TEST_F(Purchases, ARefusedHeroLeavesHisPopupToTryAgain) {
    const std::size_t cards = Player().cards.size();
    World("refuse ShopBuyFixed");
    ShowBuyEntry(slot, Context(), Named("shop_hero_commando"), Player().leagueid);
    TapBuy<PopupBuyHero>();
    // The popup is hidden as soon as buy is tapped, so the next line truly waits for its return
    // after the refusal.
    EXPECT_FALSE(Shown<PopupBuyHero>());
    ASSERT_TRUE(Opens<PopupBuyHero>());
    World("online");
    Buy<PopupBuyHero>();
    // The refused attempt must not have added a card, so both attempts together give one.
    EXPECT_EQ(Player().cards.size(), cards + 1);
}

TEST_F(Purchases, ASeriesIsBoughtAfterAQuestionAndItsTileLeadsToTodaysChest) {
    // Reads the record anew on each call, because the state follows from both the record and the
    // server's time.
    const auto state = [] {
        return DailyRewardData::Of(*Session().playerManager()->GetDailyReward()).StateAt(PluginManager::ServerTime());
    };
    const std::vector<DailyRewardOffer> offers =
        SeriesOffers(Shop().GetShopEntriesForLeague(Player().leagueid, "", true), Player().leagueid,
                     ChestOfSeries(Player().dailyreward.at(0).id, Player().leagueid));
    ASSERT_EQ(offers.size(), 3u);
    const auto priceOfADay = [this](const char* series, int days) {
        const auto& entry = *StaticDataManager::GetEntityComponent<GShopEntry>(Named(series));
        return static_cast<float>(PriceOf(entry, Player().leagueid).Quantity / days);
    };
    // The daily price is compared with that of the three-day series, and a cheaper one gives a
    // negative number: 8 a day against 10 would be 8 / 10 - 1 = -0.2.
    EXPECT_FLOAT_EQ(offers[1].discount, priceOfADay("shop_dawn_7", 7) / priceOfADay("shop_dawn_3", 3) - 1);
    EXPECT_EQ(state(), "subscribe");

    ShowDailyReward(slot, Context());
    ASSERT_TRUE(Opens<PopupDailyReward>());
    Shown<PopupDailyReward>()->offerList.At(0).purchaseBtn->onClick();
    // Tapping an offer does not buy it yet; the question has to be answered with yes.
    Tap(&PopupQueryMessage::yesButton);
    ASSERT_TRUE(FramesUntil([&] { return slot.IsEmpty(); }));
    EXPECT_EQ(state(), "open");

    // The same call does something else in each state: it offers the series at "subscribe", opens
    // today's chest at "open", which leaves 2, and shows the chest's popup at "opening".
    ShowDailyReward(slot, Context());
    ASSERT_TRUE(FramesUntil([&] { return Player().dailyreward.at(0).left == 2; }));
    SeeToTheEnd();
    EXPECT_EQ(state(), "opening");
    ShowDailyReward(slot, Context());
    EXPECT_TRUE(Opens<PopupChestInfo>());
}

TEST_F(Purchases, AnInterstitialBlocksTheLobbyUntilItHasRun) {
    bool closed = false;
    ShowInterstitial(slot, Context(), "lobby", [&] { closed = true; });
    Pass(0.5);
    // The lobby is not merely covered by the ad: no shown lobby is found while it runs.
    EXPECT_FALSE(closed || Shown<LobbyWindow>());
    EXPECT_TRUE(FramesUntil([&] { return closed; }));
}

TEST_F(Purchases, TheMusicGoesOnAfterAVideoWhosePopupHasGone) {
    MusicManager& music = *Scenes::FindComponent<MusicManager>();
    for (int frame = 0; frame < 10'000 && !music.IsPlaying(); frame++) {  // decoding it takes real time
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // A frame of length 0 lets the engine work while the game's clock stands still.
        Engine::Frame(0);
    }
    // The music is handed over explicitly, so that the video can silence it.
    ShowRewardedVideo(slot, {Views(), &Session(), &music}, AdPlacements::BattleTokens, {});
    Pass(1);
    EXPECT_FALSE(music.IsPlaying());
    // The popup goes while the video is still running. The following seconds let the video end,
    // and the music must return although no popup is left to see to it.
    slot.Dispose();
    Pass(6);
    EXPECT_TRUE(music.IsPlaying());
}

TEST_F(Purchases, AVideoThatIsNotRewardedSaysWhyAndALateAnswerIsKept) {
    const auto watch = [this](const char* placement) {
        // None of the videos in this test may end in a reward, so the callback itself is a
        // failure.
        ShowRewardedVideo(slot, Context(), placement, [](const AdRewardedResponse&) { ADD_FAILURE(); });
    };
    watch(AdPlacements::ChestTime);  // no chest slot is given
    EXPECT_EQ(Message(), Text("ad_reward_failure_internal"));
    SeeToTheEnd();

    // The delay keeps the answer away long enough for the request to be given up.
    World("latency 600");
    watch(AdPlacements::BattleTokens);
    Pass(10);
    Pass(10);
    EXPECT_EQ(Message(), Text("ad_reward_failure_timeout"));
    // The answer arrives when nobody waits for it any more, so the reward is kept. Fetching the
    // kept rewards also empties the list, so that each is handed out once.
    RPCManager::OnReciveJsonRPC("AdRewarded", R"({"result":"SUCCEED","placement_id":"battle_tokens"})");
    EXPECT_EQ(GetUnhandledAdReward().size(), 1u);
    EXPECT_TRUE(GetUnhandledAdReward().empty());
}

}  // namespace
}  // namespace Korrund
