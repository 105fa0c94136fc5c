/*
 * Checks the war pass of one player over several seasons: claiming steps, buying with or without a
 * deal, skipping tiers and opening the chest. The fixture brings her into a fresh season with
 * known gems and gold, and keeps the id of her newest pass for the requests. Tests earn tokens,
 * ask through the request layer and then read a copy of her document. The stored id doesn't follow
 * a change of season, so a test must refresh it to act on the new pass.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Contract/requests/WarPass.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "clientdll/Request.h"
#include "clientdll/Seasons.h"
#include "clientdll/economy/Giving.h"
#include "tests/clientdll/OpenWorld.h"

using namespace Korrund;

namespace {

class WorldPass : public testing::Test {
protected:
    WorldPass() {
        // Comes before the change of season, so that she has the achievement when the new pass
        // begins.
        With([](Player& me) { me.achievements.push_back("FtueBattlepassReward"); });
        NextSeason();
        // Set after the change of season, so that the tests can count from exactly 1000 gems and 0
        // gold.
        With([](Player& me) { me.document.gems = 1000, me.document.gold = 0; });
        id = Me().warpass.back().id;
    }

    void With(const std::function<void(Player&)>& work) {
        open.Do([&] { work(open.PlayerOf("mira")); });
    }
    // Catches the player up before copying, so changes due by now are included. The copy doesn't
    // follow later changes; call it again after each request.
    PlayerDoc Me() {
        PlayerDoc copy;
        With([&](Player& me) { CatchUpPlayer(open.world, me), copy = me.document; });
        return copy;
    }
    void NextSeason(int more = 0) {
        double seconds = 0;
        open.Do([&] { seconds = CurrentSeason(open.world).end.Seconds() - open.world.Now().Seconds(); });
        // One second past the end lies surely in the next season. Each further season adds 28
        // days, so 3 skips 84 days more.
        open.Skip(seconds + 1 + more * 28 * DaySeconds);
    }
    void Earn(int tokens) {
        With([&](Player& me) { Give(open.world, me, StaticDataManager::BTokenId, tokens); });
    }
    template <class Body, class Answer>
    bool Ask(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body) {
        bool isAccepted = false;
        With([&](Player& me) {
            isAccepted = !ActAs(open.world, me.document.dbid, request.name, BodyText(body))->isRefusal;
        });
        return isAccepted;
    }

    OpenWorld open;
    std::string id;
};

TEST_F(WorldPass, AStepIsPaidOnceInTheColumnThatItWasReachedIn) {
    // The medals come before the tokens, so the steps are reached with 1200 medals.
    With([](Player& me) { SetMedals(me, 1200); });
    Earn(39);
    // In turn: a step that 39 tokens don't reach, a negative step, the column of a pass not
    // bought, and an unknown pass.
    for (const ConsumeWarPassStepBody& refused :
         {ConsumeWarPassStepBody{id, 4, false}, {id, -1, false}, {id, 0, true}, {"season-0", 0, false}})
        EXPECT_FALSE(Ask(Requests::ConsumeWarPassStep, refused)) << BodyText(refused);
    EXPECT_TRUE(Ask(Requests::ConsumeWarPassStep, {id, 0, false}));
    EXPECT_FALSE(Ask(Requests::ConsumeWarPassStep, {id, 0, false}));
    EXPECT_EQ(Me().gold, 100);
    // Step 3 can be claimed while 1 and 2 are still open, so the order is free.
    EXPECT_TRUE(Ask(Requests::ConsumeWarPassStep, {id, 3, false}));
    EXPECT_EQ(Me().gold, 100 + 400);
}

TEST_F(WorldPass, TheDealHoldsOnlyWhileItRuns) {
    const GWarPassRewards& pass =
        *StaticDataManager::GetEntityComponent<GWarPass>(Me().warpass.back().entity)->GetRewards();
    // The second number of a purchase picks a deal, and -1 means the full price. Both prices are
    // read from the first pass and also expected in the next season.
    const int price = pass.price, reduced = pass.deals.at(0).price;
    EXPECT_FALSE(Ask(Requests::BuyWarPass, {id, 1}));
    EXPECT_TRUE(Ask(Requests::BuyWarPass, {id, 0}));
    EXPECT_FALSE(Ask(Requests::BuyWarPass, {id, -1}));
    EXPECT_EQ(Me().gems, 1000 - reduced);

    NextSeason();
    // Three days into the season the deal is over, while the full price still works.
    open.Skip(3 * DaySeconds);
    id = Me().warpass.back().id;
    EXPECT_FALSE(Ask(Requests::BuyWarPass, {id, 0}));
    EXPECT_TRUE(Ask(Requests::BuyWarPass, {id, -1}));
    EXPECT_EQ(Me().gems, 1000 - reduced - price);

    NextSeason();
    EXPECT_FALSE(Ask(Requests::BuyWarPass, {Me().warpass.back().id, 0}));
    EXPECT_FALSE(IsBought(Me().warpass.back()));
}

TEST_F(WorldPass, ASkipReachesTheNextTierAndEndsAtTheLast) {
    Earn(5);
    EXPECT_TRUE(Ask(Requests::SkipWarPassStep, {id}));
    // The skip fills up to the next tier, from 5 tokens to 12, instead of adding a fixed number.
    EXPECT_EQ(Me().warpass.back().tokens, 12);
    EXPECT_EQ(Me().warpass.back().steps.size(), 2u);
    Earn(1000);
    EXPECT_FALSE(Ask(Requests::SkipWarPassStep, {id}));
    // One skip cost 40 gems, 1000 - 960; the refused one cost nothing.
    EXPECT_EQ(Me().gems, 960);
}

TEST_F(WorldPass, TheWarChestOfABoughtPassWaitsForMonthsAndOpensOnce) {
    Earn(1000 + 130);
    ASSERT_TRUE(Ask(Requests::BuyWarPass, {id, -1}));
    EXPECT_FALSE(Ask(Requests::ConsumeWarPassChest, {id}));
    NextSeason(3);
    // She wasn't caught up during the seasons between, so only the old pass and the current one
    // exist.
    ASSERT_EQ(Me().warpass.size(), 2u);
    EXPECT_EQ(WarChestLevelOf(Me().warpass[0]), 1);
    EXPECT_FALSE(Ask(Requests::SkipWarPassStep, {id}));
    const int before = Me().gold;
    EXPECT_TRUE(Ask(Requests::ConsumeWarPassChest, {id}));
    // The chest's gold varies, so only its range is checked.
    EXPECT_THAT(Me().gold - before, testing::AllOf(testing::Ge(500), testing::Le(650)));
    EXPECT_FALSE(Ask(Requests::ConsumeWarPassChest, {id}));
    // Steps of an ended pass can still be claimed, here in the bought column.
    EXPECT_TRUE(Ask(Requests::ConsumeWarPassStep, {id, 0, true}));

    id = Me().warpass.back().id;
    Earn(2000);
    NextSeason();
    EXPECT_FALSE(Ask(Requests::ConsumeWarPassChest, {id}));  // the pass wasn't bought
}

}  // namespace
