#include <gmock/gmock.h>
#include <sqlite3.h>

#include "clientdll/ServerState.h"
#include "clientdll/population/Population.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

Time shown;  // time on the device's clock

Time Shown() {
    return shown;
}

// Simulates one start of the game.
struct Start {
    explicit Start(const OpenWorld::Folder& folder) : world(folder.path, Shown) {
        world.reportFault = [](const std::string& fault) { FAIL() << fault; };
        CatchUp();
    }
    void CatchUp() {
        Time next;
        EXPECT_TRUE(world.Change([&] { next = CatchUpWorld(world); }));
        EXPECT_LE(next - world.Now(), HourSeconds * 1000) << "work for each hour is due";
    }
    World world;
};

class DeviceClock : public testing::Test {
protected:
    DeviceClock() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        shown = right;
    }

    const Time right = StartOfDay(22000).AddSeconds(DaySeconds / 2);
    const OpenWorld::Folder folder;
};

#ifndef __SANITIZE_ADDRESS__  // too slow with sanitizers: it simulates decades
TEST_F(DeviceClock, ChangesOfTheDeviceClockNeverMoveTheWorldBack) {
    constexpr std::int64_t Year = 365 * DaySeconds;
    const std::int64_t wrongBy[] = {0, -20 * Year, 0, 400 * DaySeconds, 0, -HourSeconds, 400 * DaySeconds,
                                    0};  // error of the device's clock on each day, in seconds
    Time last;
    for (std::int64_t day = 0; day < std::ssize(wrongBy); day++) {
        SCOPED_TRACE(day);
        shown = right.AddSeconds(static_cast<double>(day * DaySeconds + wrongBy[day]));
        Start game(folder);
        const Time start = game.world.Now();
        EXPECT_GE(start, last);
        for (int hour = 1; hour <= 3; hour++) {
            shown = shown.AddSeconds(HourSeconds);
            game.CatchUp();
            EXPECT_EQ(game.world.Now() - start, hour * HourSeconds * 1000);
        }
        if (day == 0) shown = shown.AddSeconds(-10 * DaySeconds);  // the clock is changed while the game is running
        EXPECT_EQ(game.world.Now() - start, 3 * HourSeconds * 1000);
        game.CatchUp();
        last = game.world.Now();
        if (day == 2) {
            EXPECT_EQ(start, right.AddSeconds(2 * DaySeconds)) << "the clock that was behind has left no trace";
        }
        if (day == 7) {
            EXPECT_LT(start - right, (401 + day) * DaySeconds * 1000) << "the second time ahead leads no further";
        }
    }
    shown = right.AddSeconds(2 * Year);
    EXPECT_EQ(Start(folder).world.Now(), shown) << "it has overtaken the world";
}
#endif

TEST_F(DeviceClock, MovesTheWorldButNoRunningMatch) {
    Start game(folder);
    const Time now = game.world.Now(), match = game.world.MatchTime();
    shown = shown.AddSeconds(HourSeconds);
    Start another(folder);
    game.CatchUp();
    for (World* world : {&game.world, &another.world}) {
        EXPECT_EQ(world->Now() - now, HourSeconds * 1000);
        EXPECT_LT(world->MatchTime() - match, 60'000);
    }
}

TEST_F(DeviceClock, GoesOnInRunningMatchesWhileTheMachineIsOff) {
    Time match;
    {
        Start game(folder);
        match = game.world.MatchTime();
        ASSERT_TRUE(game.world.Change([&] { game.world.Server().boot = "yesterday"; }));
    }
    shown = shown.AddSeconds(HourSeconds);
    Start game(folder);
    EXPECT_GE(game.world.MatchTime() - match, HourSeconds * 1000);
}

TEST_F(DeviceClock, MayBeFarBehindForMonths) {
    for (const int days : {0, 100, 400}) {  // days before the first season
        shown = StartOfDay(13000 + days);
        const Start game(folder);
    }
}

TEST_F(DeviceClock, FreesAWorldOfAnEarlierBuildThatAWrongOneHasFrozen) {
    Time reached;
    {
        shown = right.AddSeconds(400 * DaySeconds);
        reached = Start(folder).world.Now();
    }
    {
        Store store(folder.path);
        ASSERT_TRUE(store.Begin());
        store.Write("server", "state", R"({"random": 7})");
        store.Commit();
    }
    shown = right;
    Start game(folder);
    EXPECT_LE(reached - game.world.Now(), HourSeconds * 1000);
    const std::int64_t day = Today(game.world);
    shown = shown.AddSeconds(DaySeconds);
    game.CatchUp();
    EXPECT_EQ(Today(game.world), day + 1);
}

#ifndef __SANITIZE_ADDRESS__
std::vector<std::string> Records(const OpenWorld& open) {
    sqlite3* database = nullptr;
    sqlite3_open((open.folder.path / "world.db").c_str(), &database);
    std::vector<std::string> records;
    const auto add = [](void* list, int, char** columns, char**) {
        static_cast<std::vector<std::string>*>(list)->push_back(std::string(columns[0]) + " " + columns[1]);
        return 0;
    };
    sqlite3_exec(database, "select key, text from records where tab != 'server' order by tab, key", add, &records,
                 nullptr);
    sqlite3_close(database);
    return records;
}

TEST(CatchUp, EndsInPiecesAsAtOnce) {
    constexpr int days = 150;  // more than are lived
    OpenWorld atOnce, inPieces;
    for (OpenWorld* open : {&atOnce, &inPieces}) open->Do([open] { Populate(open->world, 100); });
    atOnce.Skip(days * DaySeconds);

    inPieces.Do([&] { inPieces.world.SetClock(inPieces.world.Now().AddSeconds(days * DaySeconds)); });
    float caughtUp = 0;
    int pieces = 0;
    for (Time next; next <= inPieces.world.Now(); pieces++) {
        inPieces.Do([&] { next = CatchUpWorld(inPieces.world, [work = 0]() mutable { return ++work > 40; }); });
        EXPECT_GE(CaughtUp(inPieces.world), caughtUp);
        caughtUp = CaughtUp(inPieces.world);
        if (pieces == 0) {
            EXPECT_LT(caughtUp, 0.1);
        }
    }
    EXPECT_GT(pieces, 20);
    EXPECT_EQ(caughtUp, 1);
    EXPECT_EQ(Records(inPieces), Records(atOnce));
}
#endif

bool fails = false;

void SpoilTheWorld(World& world) {
    if (!fails) return;
    for (const std::string& dbid : world.players.Keys()) world.players.Find(dbid)->document.cards.clear();
    throw Error("spoilt");
}
EVERY(HourSeconds, SpoilTheWorld)

TEST(CatchUp, GoesOnWhenWorkFailsAndUndoesIt) {
    OpenWorld open;
    open.Do([&] { open.PlayerOf("mira"); });
    fails = true;
    open.Skip(2 * HourSeconds);
    fails = false;
    EXPECT_THAT(open.faults, testing::ElementsAre("SpoilTheWorld: spoilt", "SpoilTheWorld: spoilt"));
    EXPECT_FALSE(open.PlayerOf("mira").document.cards.empty());
}

// SQLite then rolls back the whole transaction, and would store each later write on its own.
TEST(CatchUp, StoresAllOrNothingWhenTheDiskIsFull) {
    OpenWorld open;
    World& world = open.world;
    sqlite3* file = nullptr;
    sqlite3_open((open.folder.path / "world.db").c_str(), &file);
    sqlite3_exec(file,
                 "CREATE TRIGGER full BEFORE INSERT ON records WHEN new.key='jorunn' "
                 "BEGIN SELECT RAISE(ROLLBACK, 'the disk is full'); END",
                 nullptr, nullptr, nullptr);
    sqlite3_close(file);
    const auto add = [&](const char* user) { open.PlayerOf(user), world.users.Keys(); };  // Keys() writes all users
    const std::function<void()> changes[] = {
        [&] { add("mira"), world.Survive("work", [&] { add("jorunn"); }), add("tove"); },
        [&] {
            add("mira");
            EXPECT_THROW(world.Attempt([&] { add("jorunn"); }), Error);
        }};
    for (const std::function<void()>& change : changes) {
        EXPECT_THROW(open.Do(change), Error);
        EXPECT_THAT(world.users.Keys(), testing::IsEmpty());
        EXPECT_THAT(world.players.Keys(), testing::IsEmpty());
    }
}

TEST(CatchUp, ALackInTheDataStopsOnlyThoseWhomItConcerns) {
    OpenWorld open;
    open.Do([&] { Populate(open.world); });
    StaticDataSource lacksBots = StaticDataManager::FolderSource(Places::GameData());
    lacksBots.file = [whole = lacksBots.file](const std::string& path) {
        std::optional<std::string> text = whole(path);
        const std::string row = R"("minMedals":1000)";
        if (const std::size_t place = text ? text->find(row) : text->npos; place != text->npos)
            text->replace(place, row.size(), R"("minMedals":1100)");
        return text;
    };
    StaticDataManager::SetSource(lacksBots);
    StaticDataManager::InitFromFile(2);
    open.Skip(3 * DaySeconds);
    EXPECT_THAT(open.faults, testing::Not(testing::IsEmpty()));
    EXPECT_LT(open.faults.size(), 100u);
}

}  // namespace
}  // namespace Korrund
