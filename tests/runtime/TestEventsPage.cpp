/*
 * Follows the events from the planning that the manager delivers, through the list that
 * EventsToList sorts, to the cards on the open page and the reward road of one event. The fixture
 * changes the world with console commands and then lets some time pass, so that the session has
 * the change before a test reads it. The road test builds its EventData by hand and takes just the
 * event's static data from the game.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class EventsInLobby : public LobbyVisit {
protected:
    static IEventManager& Events() { return *Session().eventManager(); }
    // The planning comes through a callback, so frames run until it is there. Two results are
    // equal when they are the same kept object, which is how the first test sees whether the
    // planning was built anew.
    IEventManager::Planning Planning() {
        IEventManager::Planning planning;
        Events().GetEventPlanning([&](const IEventManager::Planning& events) { planning = events; });
        EXPECT_TRUE(FramesUntil([&] { return planning != nullptr; }));
        return planning;
    }
    void Arrange(const std::string& command) {
        // A refused command ends just this helper, because ASSERT_TRUE returns from the function
        // it stands in; the test goes on.
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Pass(0.2);
    }
};

TEST_F(EventsInLobby, ThePlanningLooksTwoWeeksAheadAndIsKeptUntilThePlanMoves) {
    const auto before = Planning();
    EXPECT_EQ(Planning(), before);
    Arrange("event TwoBoats");
    const auto planning = Planning();
    ASSERT_NE(planning, before);
    const Time now = PluginManager::ServerTime();
    // The first event has already ended, and the last one starts more than 7 and at most 14 days
    // from now.
    EXPECT_LT(planning->front().end, now);
    EXPECT_LE(planning->back().start, now.AddSeconds(14 * 86400));
    EXPECT_GT(planning->back().start, now.AddSeconds(7 * 86400));
    EXPECT_EQ(planning->front().background, "banner/event_frograin");
}

TEST_F(EventsInLobby, TheListHasRunningEventsThenEndedOnesWithPointsThenThoseToCome) {
    // The order matters: points go to the event that was started just before, and a new event ends
    // the running one. So FrogRain and HoneyMoon end with 30 points, while BorrowedDecks is still
    // running.
    for (const char* command : {"medals 500", "event FrogRain", "event points 30", "event HoneyMoon", "event points 30",
                                "event BorrowedDecks"})
        Arrange(command);
    const auto listed = EventsToList(*Planning(), Events(), 500, PluginManager::ServerTime());
    std::vector<std::string> names;
    for (const EventInstance& event : listed) names.push_back(event.assetId);
    EXPECT_THAT(names,
                ElementsAre("event_borrowed", "event_honeymoon", "event_frograin", "event_twoboats", "event_small"));
    EXPECT_EQ(listed.at(1).uncollectedRewards, 1);
}

TEST_F(EventsInLobby, AnEventThatEndsLeavesTheListWhileItIsOpen) {
    Arrange("medals 500");
    Arrange("event FrogRain");
    auto& page = *Scenes::FindComponent<EventsView>();
    // Reads the first card anew at each call, because the cards change while the page stays open.
    const auto first = [&] { return page.eventCards.At(0).card->eventName->id; };
    ASSERT_EQ(first(), "event_frograin_name");
    // 345600 seconds are 4 * 86400, four days, after which FrogRain is over.
    Arrange("skip 345600");
    EXPECT_TRUE(FramesUntil([&] { return first() != "event_frograin_name"; }));
}

TEST_F(EventsInLobby, BeyondTheLastStepTheBarCountsBonusChests) {
    using enum BattlepassReward::EState;
    EventData record;
    record.id = StaticDataManager::GetEntityIdFromName("FrogRain");  // last step: 1568 points; bonus chest: 300
    // With 2200 points, 632 lie beyond the last step at 1568, enough for two bonus chests of 300.
    // If one was taken, the bar runs from 1868 to 2168 and one chest is left. If none was taken,
    // it stays at 1568 to 1868 with two available, which are locked without the pass. Level -1
    // means that the first step, at 10 points, isn't reached.
    const struct {
        int points, chests;
        bool hasPass;
        int level, from, to, available;
        BattlepassReward::EState state;
    } cases[] = {{9, 0, true, -1, 0, 10, 0, normal},
                 {1568, 0, true, 19, 1568, 1868, 0, normal},
                 {2200, 1, true, 19, 1868, 2168, 1, collectable},
                 {2200, 0, false, 19, 1568, 1868, 2, locked}};
    for (const auto& c : cases) {
        // The pass counts as bought when its time isn't 0, so the bool becomes a time of 0 or 1.
        record.points = c.points, record.chest = c.chests, record.bought.epoch_time = c.hasPass;
        const EventRoad road = EventRoad::Of(record.id, record, 0);
        EXPECT_THAT((std::array{road.currentLevel, road.currentLevelPoints, road.nextLevelPoints,
                                road.bonusChest->chestAvailableCount}),
                    ElementsAre(c.level, c.from, c.to, c.available));
        EXPECT_EQ(road.bonusChest->rewardState, c.state) << c.points;
    }
    EXPECT_TRUE(EventRoad::Of(StaticDataManager::GoldId, record, 0).steps.empty()) << "an event without a road";
}

}  // namespace
}  // namespace Korrund
