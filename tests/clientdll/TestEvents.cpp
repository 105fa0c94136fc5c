#include <gmock/gmock.h>

#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.StaticData/Events.h"
#include "base/Json.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/population/Population.h"
#include "clientdll/rankings/Scores.h"
#include "tests/clientdll/MatchPhone.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

using std::to_string, testing::HasSubstr;

constexpr int Hour = 3600, Day = 24 * Hour;
constexpr EntityId Ticket = 8650, Pass = 8651, CheaperPass = 8652;

// Mira has just entered the Frog Rain.
class EventServers : public testing::Test {
protected:
    EventServers() {
        World("event FrogRain");
        EXPECT_TRUE(Me().events->data.empty()) << "she is below its league";
        World("medals 500");
        guid = Me().events->data.at(0).guid;
    }
    void World(const std::string& command) {
        ASSERT_TRUE(mira.Command(command)) << command;
        mira.Frame();
    }
    void Skip(int seconds) { World("skip " + to_string(seconds)); }
    PlayerDoc Me() { return FromJson<PlayerDoc>(mira.Doc("/game/player")); }
    EventData Record() { return Me().events->data.at(0); }

    std::string Ask(const std::string& request, const std::string& body, std::string answer = {}) {
        if (answer.empty()) answer = request + "Result";
        mira.told.clear();
        mira.Send(request, body);
        return mira.Until(answer).substr(answer.size() + 1);
    }
    bool Buy(EntityId entry) {
        const std::string body = R"({"id":)" + to_string(entry) + R"(,"filter":{"eventid":")" + guid + "\"}}";
        return FromJson<RPCBoolResult>(Ask("ShopBuyFixed", body)).Succeeded();
    }
    CollectEventRewardResponse Collect(bool paid) {
        return FromJson<CollectEventRewardResponse>(
            Ask("ConsumeEventReward", ToJson(ConsumeEventRewardBody{guid, paid})));
    }
    CollectEventRewardResponse CollectChest() {
        return FromJson<CollectEventRewardResponse>(Ask("ConsumeEventChest", ToJson(ConsumeEventChestBody{guid})));
    }
    void RequestMatch() {
        mira.told.clear();
        mira.Send("RequestEvent", ToJson(RequestEventBody{guid}));
        ASSERT_EQ(mira.Until("proxy requestmatch"), "proxy requestmatch");
    }

    MatchPhone mira;
    std::string guid;
};

TEST_F(EventServers, FreeTicketsRefillByTheClockUpToWhatTheBattlePassAllows) {
    EXPECT_EQ(Record().tickets, 5);
    EXPECT_EQ(Record().freeticket.epoch_time, 0);
    World("give shop_event_ticket -5");
    const double since = Record().freeticket.epoch_time;
    Skip(9 * Hour);
    EXPECT_EQ(Record().tickets, 2);
    EXPECT_EQ(Record().freeticket.epoch_time, since + 8 * Hour);
    Skip(Day);
    EXPECT_EQ(Record().tickets, 5);
    World("premium");
    Skip(Day);
    EXPECT_EQ(Record().tickets, 8);
}

TEST_F(EventServers, TicketsAndPassesAreSoldWhileItRuns) {
    World(R"(player {"gems": 1000})");
    EXPECT_THAT(Ask("ShopBuyFixed", R"({"id":8650})"), HasSubstr("FAILED")) << "no event is named";
    EXPECT_TRUE(Buy(Ticket));
    EXPECT_FALSE(Buy(CheaperPass));
    World("premium");
    EXPECT_TRUE(Buy(CheaperPass));
    EXPECT_FALSE(Buy(Pass)) << "she has one";
    const std::string video = R"({"chest_slot":"-1","placement_id":"event_ticket","user_id":")" + Me().loginid + "\"}";
    EXPECT_THAT(Ask("AdVideoWatched", video, "AdRewarded"), HasSubstr(R"("reward_item":318513540)"));
    EXPECT_EQ(Record().tickets, 5 + 1 + 8 + 1);
    Skip(5 * Day);
    EXPECT_FALSE(Buy(Ticket));
    EXPECT_THAT(Ask("AdVideoWatched", video, "AdRewarded"), HasSubstr("FAILED"));
    EXPECT_EQ(Me().gems, 1000 - 20 - 100);
}

TEST_F(EventServers, TheRoadPaysEachReachedStepOnceAlsoAfterTheEnd) {
    EXPECT_FALSE(Collect(false).Succeeded());
    World("event points 10");
    const auto gold = Me().gold;
    EXPECT_EQ(Collect(false).items.at(0).items.at(0).amount, 100u);
    EXPECT_EQ(Me().gold, gold + 100);
    EXPECT_FALSE(Collect(false).Succeeded());
    EXPECT_FALSE(Collect(true).Succeeded());

    World("event points 2100");  // enough for one bonus chest, and nearly for a second one
    EXPECT_FALSE(CollectChest().Succeeded()) << "without the pass";
    World(R"(player {"gems": 150})");
    ASSERT_TRUE(Buy(Pass));
    Skip(5 * Day);
    EXPECT_EQ(Collect(true).items.at(0).items.at(0).amount, 300u);
    EXPECT_EQ(CollectChest().items.at(0).chests.size(), 1u);
    EXPECT_FALSE(CollectChest().Succeeded());
    EXPECT_THAT((std::array{Record().free, Record().paid, Record().chest}), testing::ElementsAre(1, 1, 1));
}

TEST_F(EventServers, AnEventIsForgottenWeeksAfterItsEndUnlessRewardsWait) {
    const auto isKnown = [&] { return std::ranges::count(Me().events->data, guid, &EventData::guid) == 1; };
    World("event points 10");
    Skip(3 * 365 * Day);
    EXPECT_TRUE(isKnown());
    EXPECT_TRUE(Collect(false).Succeeded());
    EXPECT_TRUE(isKnown()) << "until the next event begins, since he may be looking at it";
    Skip(7 * Day);
    EXPECT_FALSE(isKnown());
}

TEST_F(EventServers, AMatchTakesATicketWhenItBeginsAndGivesPointsButNoMedals) {
    RequestMatch();
    EXPECT_EQ(Record().tickets, 5);
    ASSERT_THAT(mira.Until("instance"), HasSubstr("Event"));
    mira.Fight();
    EXPECT_EQ(Record().tickets, 4);
    World("match health 1 left 0");
    World("match health 1 right 0");
    World("match health 1 hero 0");
    mira.Until("proxy matchresult");
    mira.LeaveResult();
    EXPECT_EQ(Record().points, 5 + 10 + 3 * 5);
    EXPECT_EQ(Me().medals, 500);

    World("give shop_event_ticket -4");
    mira.Send("RequestEvent", ToJson(RequestEventBody{guid}));
    EXPECT_THAT(mira.Until("RequestRefused"), HasSubstr("NoTickets"));
}

TEST(EventPlan, InhabitantsEarnPointsOnlyWhileItRuns) {
    OpenWorld open;
    World& world = open.world;
    std::string board;
    const auto total = [&] {
        int points = 0;
        open.Do([&] {
            for (const Score& score : ScoresOn(world, board)) points += score.points;
        });
        return points;
    };
    open.Do([&] {
        Populate(world, 100);
        BringEventForward(world, StaticDataManager::GetEntityIdFromName("HoneyMoon"));
        board = EventBoard(RunningEvents(world).at(0).guid);
    });
    open.Skip(4 * Day);
    const int atTheEnd = total();
    EXPECT_GT(atTheEnd, 0);
    open.Skip(2 * Day);
    EXPECT_EQ(total(), atTheEnd);
}

}  // namespace
}  // namespace Korrund
