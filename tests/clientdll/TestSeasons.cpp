/*
 * Checks that catching up puts a player into the season that runs now, just before its end, at its
 * end and after several were missed. The lambda look catches him up and returns his season with
 * its end, and the test skips time between the calls.
 */
#include "tests/clientdll/OpenWorld.h"

using namespace Korrund;

TEST(Seasons, APlayerIsInTheOneThatRunsHoweverLongHeWasAway) {
    constexpr std::int64_t fourWeeks = 28 * DaySeconds;
    OpenWorld open;
    std::int32_t season = 0;
    Corvane::Time end;
    const auto look = [&] {
        open.Do([&] {
            Player& player = open.PlayerOf("moss");
            const Corvane::Time nextDue = CatchUpPlayer(open.world, player);
            season = player.document.season;
            end = {static_cast<std::int64_t>(player.document.seasonEnd)};
            EXPECT_GT(end, open.world.Now());
            EXPECT_LE(nextDue, end);  // a player who is online at the end is notified
        });
        return std::pair(season, end);
    };
    const auto [first, firstEnd] = look();
    // Stops one second before the end. The next second already belongs to the new season.
    open.Skip(firstEnd.Seconds() - open.world.Now().Seconds() - 1);
    EXPECT_EQ(look(), std::pair(first, firstEnd));
    open.Skip(1);
    EXPECT_EQ(look(), std::pair(first + 1, firstEnd.AddSeconds(fourWeeks)));
    // The clock now stands eight weeks after firstEnd, exactly where season first + 2 ends, so
    // first + 3 runs until week twelve.
    open.Skip(2 * fourWeeks);
    EXPECT_EQ(look(), std::pair(first + 3, firstEnd.AddSeconds(3 * fourWeeks)));
}
