/*
 * Checks the shop from the phone's side: what is listed, what a purchase costs and gives, and when
 * it is refused. Most tests use ShopServers, which sends requests through Phone and changes the
 * player or the clock with commands through World. Ask sends one request and waits for its answer,
 * Buy looks for a granted bundle among the lines that came with it, and ExpectSale compares the
 * holdings before and after. The last test works on an OpenWorld directly, because it has to fill
 * a player's whole collection.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/economy/Giving.h"
#include "tests/Places.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

namespace Korrund {
namespace {

using std::to_string, testing::HasSubstr;
using Data = StaticDataManager;
using Goods = std::map<EntityId, std::int64_t>;

// The static data is global to the process, so each test loads it again before the login. The
// player and the clock are state that a test carries from step to step, so the order of its lines
// matters.
class ShopServers : public testing::Test {
protected:
    ShopServers() {
        Data::SetSource(Data::FolderSource(Places::GameData()));
        Data::InitFromFile(2);
        phone.LogIn("mira");
        // Without this, time passing between two requests could fill the mine or renew an offer
        // and upset exact comparisons.
        World("step 0.0001");  // the clock practically stops
    }
    // Runs a frame after the command, so that its effect is in place before the next request. A
    // failed ASSERT leaves only this method, and the test goes on.
    void World(const std::string& command) {
        ASSERT_TRUE(phone.Command(command)) << command;
        phone.Frame();
    }
    void SkipHours(int hours) { World("skip " + to_string(hours * 3600)); }
    PlayerDoc Me() { return FromJson<PlayerDoc>(phone.Doc("/game/player")); }
    std::vector<EntityId> Entries(EntityId league, bool onlyValid, const char* filter = "") {
        return FromJson<std::vector<EntityId>>(NATIVE_CALL(phone, GetShopEntries, league, onlyValid, filter));
    }
    static const GShopEntry& Entry(EntityId id) { return *Data::GetEntityComponent<GShopEntry>(id); }
    static EntityId Named(const char* name) { return Data::GetEntityIdFromName(name); }
    static std::string Fixed(EntityId id) { return "{\"id\":" + to_string(id) + "}"; }

    // Sends a request and returns the body of its answer, which is named after the request unless
    // another name is given. The lines in phone.told are cleared first, so afterwards they belong
    // to this request alone. From "AdRewarded {...}" the ten letters of the name and the space are
    // cut, which leaves the JSON.
    std::string Ask(const std::string& request, const std::string& body, const std::string& answer = {}) {
        phone.told.clear();
        phone.Send(request, body);
        const std::string name = answer.empty() ? request + "Result" : answer;
        return phone.Until(name).substr(name.size() + 1);
    }
    // Returns the single bundle that was granted. Without a bundle, the player's data must not have changed.
    std::optional<RewardResult> Buy(const std::string& request, const std::string& body) {
        const std::string before = phone.Doc("/game/player");
        Ask(request, body);
        // The bundle comes in a line of its own besides the request's answer. Its prefix with the
        // space is 12 characters long, and the JSON list starts behind it.
        for (const std::string& line : phone.told)
            if (line.starts_with("ItemsResult ")) return FromJson<std::vector<RewardResult>>(line.substr(12)).at(0);
        EXPECT_EQ(phone.Doc("/game/player"), before) << request << " " << body;
        return std::nullopt;
    }
    // Reports a watched video, by default as the player himself and without a chest slot. The body
    // carries no event_id, unlike the one in the test of double reports.
    AdRewardedResponse Watch(const std::string& placement, int slot = -1, const std::string& user = {}) {
        const std::string body = R"({"chest_slot":")" + to_string(slot) + R"(","placement_id":")" + placement +
                                 R"(","user_id":")" + (user.empty() ? Me().loginid : user) + "\"}";
        return FromJson<AdRewardedResponse>(Ask("AdVideoWatched", body, "AdRewarded"));
    }

    // Counts what the player has by entity id, so that purchases can be checked by adding and
    // subtracting. Emotes, skins and towers are counted one by one, so a duplicate shows as 2.
    // Card levels are not included.
    Goods Holdings() {
        const PlayerDoc me = Me();
        Goods goods{{Data::GoldId, me.gold}, {Data::GemsId, me.gems}, {Data::HTokenId, me.herotoken}};
        for (const CardData& card : me.cards) goods[card.entity] = card.amount;
        for (const auto& emote : me.emotes) goods[emote.id]++;
        for (const auto& skin : me.heroskins) goods[skin.id]++;
        for (const auto& tower : me.towers) goods[tower.id]++;
        return goods;
    }
    // Checks that the purchase is refused with one coin too few. With enough, the player must lose the price and gain
    // the bundle's items.
    RewardResult ExpectSale(const std::string& request, const std::string& body, const GShopEntry& entry, int price) {
        SCOPED_TRACE(request + " " + body);
        // Pairs the name that the player command understands with the id under which Holdings
        // counts the currency.
        const auto [member, currency] = std::map<Currency, std::pair<std::string, EntityId>>{
            {Currency::Gold, {"gold", Data::GoldId}},
            {Currency::Gems, {"gems", Data::GemsId}},
            {Currency::HToken, {"herotoken", Data::HTokenId}}}[entry.Currency()];
        World("player {\"" + member + "\":" + to_string(price - 1) + "}");
        EXPECT_FALSE(Buy(request, body));
        // The seven coins too many tell a subtracted price from an emptied purse: at a price of
        // 100 he holds 107, and 7 must remain.
        World("player {\"" + member + "\":" + to_string(price + 7) + "}");
        // Taken after the purse was set, so that the price is the only loss to expect.
        Goods expected = Holdings();
        const RewardResult bundle = Buy(request, body).value_or(RewardResult());
        EXPECT_EQ(bundle.id, entry.item);
        expected[currency] -= price;
        // An item of a sort that Holdings doesn't count still gets a key here, so the comparison
        // fails for it and doesn't pass unnoticed.
        for (const RewardItem& item : bundle.items) expected[item.id] += item.amount;
        for (const RewardChest& chest : bundle.chests)
            for (const RewardItem& item : chest.items) expected[item.id] += item.amount;
        EXPECT_EQ(Holdings(), expected);
        return bundle;
    }

    Phone phone;
};

// Sells in each league what is valid there, then tries everything sold so far that is no longer
// valid and expects a refusal. The set sold grows over the leagues, so entries from a lower league
// are tried again in the higher ones.
TEST_F(ShopServers, EveryShopEntryCostsItsPriceAndGivesItsItems) {
    std::set<EntityId> sold;
    for (const EntityId league : Data::Leagues()) {
        World("medals " + to_string(Data::GetMedalForLeague(league)));
        const std::vector<EntityId> listed = Entries(league, false);
        for (const EntityId id : listed) {
            // A reward series is sold even when it isn't listed as valid. His current series are
            // cleared first, because a running one blocks the purchase.
            if (Data::GetEntityComponent<GDailyRewardFeature>(Entry(id).item))
                World(R"(player {"dailyreward": []})");
            else if (!std::ranges::count(Entries(league, true), id))
                continue;
            ExpectSale("ShopBuyFixed", Fixed(id), Entry(id), Entry(id).GetFinalPrice(league));
            sold.insert(id);
        }
        // With plenty of every currency, a refusal below can't come from a lack of money.
        World(R"(player {"gold": 99999, "gems": 99999, "herotoken": 99999})");
        const std::vector<EntityId> valid = Entries(league, true);
        for (const EntityId id : sold)
            if (!std::ranges::count(valid, id)) {
                EXPECT_FALSE(Buy("ShopBuyFixed", Fixed(id))) << id << " in " << league;
            }
    }
    for (const char* name : {"shop_hero_viktor", "shop_goldmine_legendary", "shop_largecrate_Moon", "shop_xpbooster"})
        EXPECT_TRUE(sold.contains(Named(name))) << name;
    EXPECT_FALSE(sold.contains(Named("shop_event_ticket")));
    // The ticket is listed only when the filter names an event, so the loop above never sold it.
    EXPECT_THAT(Entries(Me().leagueid, false, R"({"eventid":"x"})"), testing::Contains(Named("shop_event_ticket")));
}

// Buys each offer in each league once and expects a second attempt to be refused. The first entry
// of the card list is left out, because it is given for a video and can't be bought.
TEST_F(ShopServers, EveryOfferOfEveryLeagueIsSoldOnceAtThePriceOfItsTile) {
    std::map<std::string, int> sales;
    for (const EntityId league : Data::Leagues()) {
        World("medals " + to_string(Data::GetMedalForLeague(league)));
        // Remembered before the skip renews the list, to show at the end that an offer from a
        // replaced list can't be bought.
        const std::string stale = Me().offers.at(0).entries.at(0).guid;
        SkipHours(72);
        for (const char* name : {"FirstLantern", "PondParty", "NightShift", "HeroPurse"})
            World(std::string("offer ") + name);
        World("medals 0");  // an existing list keeps the prices of its league
        // Runs over a snapshot from before the purchases, so offers that disappear once they are
        // bought don't disturb the loop.
        for (const SpecialOffersData& list : Me().offers)
            for (const SpecialOffer& offer : list.entries) {
                const std::string body = '"' + offer.guid + '"';
                const auto* special = Data::GetEntityComponent<GShopSpecialOffer>(offer.entity);
                // An offer's entity is either a special offer that points to its shop entry or the
                // shop entry itself.
                const GShopEntry& entry = Entry(special ? special->entry : offer.entity);
                if (list.type != "card" || &offer != &list.entries.front()) {
                    const RewardResult bundle = ExpectSale("ShopBuyOffer", body, entry, entry.GetFinalPrice(league));
                    sales[list.type]++;
                    if (list.type == "card") {
                        EXPECT_EQ(bundle.items.at(0).amount, entry.GetFinalAmount(league));
                    }
                    if (special) {
                        EXPECT_TRUE(bundle.items.size() > 1 && bundle.chests.empty());
                    }
                    if (list.type == "dyncard") {
                        EXPECT_EQ(offer.cards.size(), 4u);
                        // The tile shows four cards, and exactly two of them must be in the chest,
                        // each with the amount shown.
                        EXPECT_EQ(
                            std::ranges::count_if(
                                offer.cards,
                                [&](const DynamicCardData& shown) {
                                    return std::ranges::any_of(bundle.chests.at(0).items, [&](const RewardItem& item) {
                                        return item.id == shown.id && static_cast<int>(item.amount) == shown.amount;
                                    });
                                }),
                            2);
                    }
                }
                World(R"(player {"gold": 99999, "gems": 99999})");
                EXPECT_FALSE(Buy("ShopBuyOffer", body)) << "again, or the video's card";
            }
        EXPECT_FALSE(Buy("ShopBuyOffer", '"' + stale + '"'));
        // These lists drop an offer when it is bought, so they are empty after the loop.
        for (const int place : {1, 2, 3}) EXPECT_TRUE(Me().offers.at(place).entries.empty()) << place;
    }
    // Counts the types of list from which something was sold, so that a type without offers
    // doesn't go unnoticed.
    EXPECT_EQ(sales.size(), 7u);
}

TEST_F(ShopServers, OffersOutlastARestartAndRenewWhenTheirTimeHasCome) {
    const std::string first = phone.Doc("/game/player/offers");
    phone.End();
    phone.LogIn("mira");
    EXPECT_EQ(phone.Doc("/game/player/offers"), first);
    EXPECT_EQ(Me().offers.at(1).entries.at(0).entity, Named("OfferFirstLantern"));

    const std::vector<EntityId> timed{Named("OfferPondParty"), Named("OfferNightShift")};
    // Collects the guids of each offer over the days. A run that lasts several days keeps its guid
    // and counts once, while a return of the offer adds another.
    std::map<EntityId, std::set<std::string>> runs;
    for (int day = 1; day <= 40; day++) {
        const std::string yesterdays = Me().offers.at(0).GetOfferGuid();
        // The first nine days are spent in the lowest league. The medals are raised before day 10
        // is skipped, so that its new lists are already made for the higher league.
        if (day == 10) World("medals 3000");
        SkipHours(24);
        const std::vector<SpecialOffersData> lists = Me().offers;
        EXPECT_NE(lists.at(0).GetOfferGuid(), yesterdays);
        std::set<EntityId> cards;
        for (const SpecialOffer& offer : lists.at(0).entries) cards.insert(offer.entity);
        EXPECT_EQ(cards.size(), 4u);
        // The offer is there after 24 and 48 hours and gone after 72.
        EXPECT_EQ(std::ranges::count(lists.at(1).entries, Named("OfferFirstLantern"), &SpecialOffer::entity), day < 3)
            << day;
        for (const SpecialOffer& offer : lists.at(5).entries) {
            const EntityId skin = StaticDataManager::GetEntityComponent<GShopEntry>(offer.entity)->item;
            const EntityId hero = StaticDataManager::GetEntityComponent<GCardSkin>(skin)->card;
            EXPECT_TRUE(day >= 10 || hero == Named("card_Vevoriro") || hero == Named("card_commando"))
                << "a skin of a hero whom he can't have";
        }
        EXPECT_LE(lists.at(2).entries.size(), 1u);
        for (const SpecialOffer& offer : lists.at(2).entries) {
            runs[offer.entity].insert(offer.guid);
            EXPECT_TRUE(day >= 10 || !std::ranges::count(timed, offer.entity)) << "not in the lowest league";
        }
    }
    EXPECT_EQ(runs.size(), 3u);
    // Within the 40 days this offer comes exactly twice, and PondParty at least three times
    // although it can start only from day 10.
    EXPECT_EQ(runs[Named("OfferHeroPurse")].size(), 2u);
    EXPECT_GE(runs[timed[0]].size(), 3u);
}

TEST_F(ShopServers, ASeriesGivesOneChestADayAndLosesNone) {
    const std::string series = Fixed(Me().dailyreward.at(0).id), entry = Fixed(Named("shop_dawn_3"));
    World("give Gems 1000");
    // Nothing can be collected before the series is bought.
    EXPECT_FALSE(Buy("ConsumeDailyReward", series));
    // The purchase itself gives no items; the chests come through ConsumeDailyReward.
    EXPECT_TRUE(Buy("ShopBuyFixed", entry).value().items.empty());
    EXPECT_FALSE(Buy("ShopBuyFixed", entry));
    EXPECT_FALSE(Buy("ConsumeDailyReward", Fixed(1)));
    // After five days away one chest is waiting and not five, but the third still comes a day
    // later. So a missed day delays a chest and doesn't lose it. With the third one the series is
    // used up and can be bought again.
    for (const int hoursAway : {24, 24 * 5, 24}) {
        EXPECT_EQ(Buy("ConsumeDailyReward", series).value().chests.size(), 1u);
        EXPECT_FALSE(Buy("ConsumeDailyReward", series));
        SkipHours(hoursAway);
    }
    EXPECT_FALSE(Buy("ConsumeDailyReward", series));
    EXPECT_TRUE(Buy("ShopBuyFixed", entry));
}

TEST_F(ShopServers, TheMineFillsToItsCapAndIsPaidOutWhenItsLifeEnds) {
    const auto collected = [this] { return Buy("ConsumeGoldMine", "{}").value().items.at(0).amount; };
    EXPECT_FALSE(Buy("ConsumeGoldMine", "{}"));
    SkipHours(2);
    // Two hours bring 40, so the mine makes 20 an hour. The tolerance covers the little time that
    // passes around the skip.
    EXPECT_NEAR(collected(), 40, 1);
    SkipHours(30);
    // At 20 an hour 30 hours would make 600, but the mine holds no more than 160. With premium the
    // same time gives 240.
    EXPECT_EQ(collected(), 160u);
    World("premium");
    SkipHours(30);
    EXPECT_EQ(collected(), 240u);

    World("mine rare");
    const int gold = Me().gold;
    SkipHours(24 * 121);
    // The gold arrives without a request to collect it, as the mine's life ended while he was
    // away.
    EXPECT_EQ(Me().gold - gold, 400);
    EXPECT_EQ(Me().goldmine.at(0).id, Named("minebot_common"));  // a new mine has replaced the old one
    // The new mine holds nothing to collect yet.
    EXPECT_FALSE(Buy("ConsumeGoldMine", "{}"));
    World("mine empty");
    EXPECT_THAT(Entries(Me().leagueid, true), testing::Contains(Named("shop_goldmine_common")));
}

TEST_F(ShopServers, MissingGoldCostsWhatWasQuoted) {
    const auto gold = [](int amount) { return R"({"resource":"Gold","amount":)" + to_string(amount) + "}"; };
    // The pairs fit one gem for every 16 gold, rounded up: 16 cost 1, 17 cost 2, and 380 / 16 =
    // 23.75 cost 24.
    for (const auto& [amount, gems] : {std::pair{1, 1}, {16, 1}, {17, 2}, {380, 24}}) {
        EXPECT_EQ(Ask("GetGemsForNumResource", gold(amount)), "{\"gems\":" + to_string(gems) + "}");
        // One gem less than quoted must fail. The single gem given next makes it enough, and the
        // exchange leaves exactly the amount of gold and no gems.
        World("player {\"gold\": 0, \"gems\": " + to_string(gems - 1) + "}");
        EXPECT_THAT(Ask("ConvertGemsToResource", gold(amount)), HasSubstr("FAILED"));
        World("give Gems 1");
        EXPECT_THAT(Ask("ConvertGemsToResource", gold(amount)), HasSubstr("SUCCEED"));
        EXPECT_EQ(std::pair(Me().gold, Me().gems), std::pair(amount, 0));
    }
    EXPECT_THAT(Ask("GetGemsForNumResource", gold(0)), HasSubstr("FAILED"));
}

TEST_F(ShopServers, ACodePaysOnceAndUntilItsEnd) {
    const auto redeem = [this](const std::string& code) {
        return FromJson<PromoCodeResponse>(Ask("RedeemCode", "{\"code\":\"" + code + "\"}"));
    };
    const int gold = Me().gold;
    EXPECT_EQ(redeem("lantern").items.at(0).items.at(0).amount, 500u);
    // The items are in the answer itself. An ItemsResult line besides it would report them twice.
    EXPECT_THAT(phone.told, Each(Not(HasSubstr("ItemsResult"))));
    // The three errors are joined to compare them at once. The order in which the calls run
    // doesn't matter, as each code fails for its own reason.
    EXPECT_EQ(redeem("lantern").error + redeem("firstlight").error + redeem("frogs").error, "usedexpiredinvalid");
    EXPECT_EQ(Me().gold, gold + 500);
}

TEST_F(ShopServers, VideosAreRewardedUpToTheirCapsForTheDay) {
    // A video counts only for the player who reports it and only for a known placement.
    EXPECT_FALSE(Watch("battle_tokens", -1, "another").Succeeded());
    EXPECT_FALSE(Watch("lobby").Succeeded());
    for (int day = 0; day < 2; day++) {
        for (int video = 0; video < 4; video++) EXPECT_EQ(Watch("battle_tokens").Succeeded(), video < 3);
        const SpecialOffer card = Me().offers.at(0).entries.at(0);
        // Taken after the token videos, so the card is the only gain to expect. The refused second
        // video must add nothing.
        Goods expected = Holdings();
        const RewardItem given = Watch("free_card").data.reward_content.at(0).items.at(0);
        expected[Entry(card.entity).item] += given.amount;
        EXPECT_FALSE(Watch("free_card").Succeeded());
        EXPECT_EQ(Holdings(), expected);
        EXPECT_EQ(Ask("GetAdsCardOfferIdx", "{}"), R"({"idx":0,"bought":true})");
        SkipHours(24);
    }
    for (int video = 0; video < 3; video++) {
        // Two videos are used before the clock is set back a day and the third after it. They must
        // share one cap, so the fourth is refused when the clock is forward again.
        if (video == 2) SkipHours(-24);
        EXPECT_TRUE(Watch("battle_tokens").Succeeded());
    }
    SkipHours(24);
    EXPECT_FALSE(Watch("battle_tokens").Succeeded()) << "a clock set back brings no new day";
    EXPECT_TRUE(Watch("xp_boost").Succeeded());
    EXPECT_FALSE(Watch("xp_boost").Succeeded()) << "it runs";

    World("chest 1 MossyChest");
    EXPECT_FALSE(Watch("chest_time", 1).Succeeded()) << "it is locked";
    NATIVE_CALL(phone, UnlockMetaReward, 1u);
    phone.Until("UnlockRewardSucceed");
    // Read after the unlocking, so that the difference below comes from the video alone.
    const std::uint64_t start = Me().rewards.at(1).time;
    EXPECT_EQ(Watch("chest_time", 1).data.reward_slot, 1);
    EXPECT_EQ(start - Me().rewards.at(1).time, 3'600'000u);
}

TEST_F(ShopServers, AVideoThatIsReportedTwiceIsRewardedOnce) {
    const std::string video = R"({"event_id":"a","placement_id":"battle_tokens","user_id":")" + Me().loginid + "\"}";
    for (int report = 0; report < 2; report++) {
        // The repeated report is answered like the first, but the count for the placement stays at
        // 1. The same event_id marks both as one video.
        EXPECT_THAT(Ask("AdVideoWatched", video), HasSubstr("SUCCEED"));
        EXPECT_EQ(Me().adplacements->data.at(0).count, 1);
    }
}

TEST(CardOffers, AreOfCardsThatThePlayerLacksCopiesOf) {
    OpenWorld open;
    // The expected offers are the lacking cards themselves, in this order. With nothing lacking
    // the list must be empty.
    for (const std::vector<std::string>& lacking : {std::vector<std::string>{"frog", "eel", "wisp"}, {"eel"}, {}}) {
        std::vector<std::string> offered;
        open.Do([&] {
            Player& mira = open.PlayerOf("mira");
            SetMedals(mira, 7000);
            mira.document.cards.clear();
            for (const EntityId id : Data::Cards()) {
                const auto& card = *Data::GetEntityComponent<GCard>(id);
                CardData& held = mira.document.cards.emplace_back();
                held.entity = id;
                if (std::ranges::count(lacking, card.assetId)) continue;
                // Cards that need no copies are made in two ways: those with an odd id are at
                // their highest level, the others have copies in abundance. Both must stay out of
                // the offers.
                if (id % 2)
                    held.level = Data::GetCardMaxLevel(card.rarity);
                else
                    held.amount = 100'000;  // he has only to pay for its levels
            }
        });
        // The offers in the list were made for the old collection, so a day has to pass before the
        // catch-up makes new ones.
        open.Skip(DaySeconds);
        open.Do([&] {
            Player& mira = open.PlayerOf("mira");
            CatchUpPlayer(open.world, mira);
            for (const SpecialOffer& offer : mira.document.offers.at(0).entries)
                offered.push_back(Data::GetEntityComponent<GShopEntry>(offer.entity)->assetId);
        });
        EXPECT_EQ(offered, lacking) << "in place of a rarity that he needs nothing of comes a rarer card";
    }
}

}  // namespace
}  // namespace Korrund
