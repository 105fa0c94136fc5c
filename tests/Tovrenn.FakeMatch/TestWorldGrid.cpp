#include <gmock/gmock.h>

#include <cstring>

#include "Tovrenn.FakeMatch/PathFinder.h"
#include "Tovrenn.FakeMatch/Route.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "base/Json.h"

namespace Korrund {
namespace {

using testing::ElementsAre;
using Move = PathFinder::MoveAction;

// Creates a grid from a drawing, with row 0 at the top; # is a blocked cell. Cells are 1 x 1, and (0, 0) is the corner
// of the first one.
WorldGrid Draw(std::initializer_list<const char*> rows) {
    WorldGrid grid(static_cast<int>(rows.size()), static_cast<int>(std::strlen(*rows.begin())), {0, 0}, {1, 1});
    int row = 0;
    for (const char* line : rows) {
        for (int col = 0; line[col]; col++)
            if (line[col] == '#') grid.Block(row, row, col, col);
        row++;
    }
    return grid;
}

TEST(WorldGrid, LiesOnTheMapAsTheFirstPlayerSeesIt) {
    const auto map = FromJson<MatchMap>(R"({"Grid":{"Rows":32,"Cols":18,"CellSize":1.0},"Areas":[
        {"Type":"TeamA0","MinRow":0,"MaxRow":14,"MinCol":0,"MaxCol":17},
        {"Type":"Null","MinRow":31,"MaxRow":40,"MinCol":16,"MaxCol":17}]})");
    const WorldGrid grid(map);
    EXPECT_EQ(grid.GetGridPos({8.5f, 15.5f}), (WorldGrid::Cell{0, 0}));
    EXPECT_EQ(grid.GetGridPos({-30, -30}), (WorldGrid::Cell{31, 17}));
    EXPECT_EQ(grid.GetPosition({31, 17}), Vec2(-8.5f, -15.5f));
    EXPECT_TRUE(grid.IsFree(0, 0, 1, 1));
    EXPECT_TRUE(grid.IsFree(30, 16, 2, 1));
    EXPECT_FALSE(grid.IsFree(30, 16, 1, 2));
}

TEST(WorldGrid, FootprintsAreTakenWholeOrNotAtAll) {
    WorldGrid grid = Draw({"....", "...#", "...."});
    EXPECT_TRUE(grid.RegisterElement(1, 2, 2, 2));  // buildings may also stand on blocked cells
    EXPECT_FALSE(grid.RegisterElement(0, 1, 2, 2));
    EXPECT_TRUE(grid.IsFree(0, 1, 2, 1));
    EXPECT_FALSE(grid.RegisterElement(2, 0, 1, 2));  // exceeds the last row
    EXPECT_TRUE(grid.RegisterElement(0, 3, 2, 1));   // exceeds the row, and so continues in the next one
    EXPECT_FALSE(grid.IsFree(1, 0, 1, 1));
    grid.UnregisterElement(1, 2, 2, 2);
    EXPECT_TRUE(grid.IsFree(2, 2, 2, 1));
    EXPECT_FALSE(grid.IsFree(1, 3, 1, 1));
    grid.UnregisterElement(2, 3, 5, 5);
}

TEST(WorldGrid, ALineSeesAllButItsStart) {
    const WorldGrid grid = Draw({"#...", "....", "...#"});
    const std::tuple<int, int, int, int, bool> cases[] = {
        {0, 0, 0, 0, false},  // start and end are the same
        {0, 0, 0, 1, false},  // starts in a blocked cell
        {2, 2, 2, 3, true},   // ends in a blocked cell
        {1, 0, 2, 3, true},   // exactly between two rows, the upper one counts
        {2, 0, 0, 1, false},
    };
    for (const auto& [row, col, toRow, toCol, hit] : cases)
        EXPECT_EQ(grid.Circlecast(row, col, toRow, toCol), hit) << row << col << toRow << toCol;
    // Sums of thirds and sevenths are slightly too large because of rounding, which must not lead beyond the last row.
    const WorldGrid wide(4, 50, {0, 0}, {1, 1});
    for (int col = 1; col < 50; col++) EXPECT_FALSE(wide.Circlecast(0, 0, 3, col));
}

std::vector<Move> Find(const WorldGrid& grid, int size, WorldGrid::Cell from, WorldGrid::Cell to, bool found = true) {
    PathFinder finder;
    std::vector<Move> moves;
    EXPECT_EQ(finder.FindPath(grid, size, size, from.row, from.col, to.row, to.col, moves), found);
    return moves;
}

TEST(PathFinder, GoesRoundAndNeverCutsACorner) {
    const WorldGrid grid = Draw({"...", ".#.", "..."});
    EXPECT_THAT(Find(grid, 1, {0, 0}, {0, 0}), ElementsAre(Move::STOP));
    EXPECT_THAT(Find(grid, 1, {0, 0}, {2, 2}), ElementsAre(Move::EAST, Move::EAST, Move::NORTH, Move::NORTH));
    EXPECT_THAT(Find(grid, 1, {0, 1}, {1, 2}), ElementsAre(Move::EAST, Move::NORTH));
    EXPECT_THAT(Find(Draw({"...", "...", "..."}), 1, {2, 2}, {0, 0}), ElementsAre(Move::SOUTHWEST, Move::SOUTHWEST));
    // The unit is too wide for the gap, so it goes as near as possible.
    EXPECT_THAT(Find(Draw({"....", "####", "...."}), 1, {0, 0}, {2, 3}),
                ElementsAre(Move::EAST, Move::EAST, Move::EAST));
}

TEST(PathFinder, GivesUpAfterALongSearch) {
    WorldGrid grid(60, 60, {0, 0}, {1, 1});
    grid.Block(30, 30, 30, 30);
    Find(grid, 1, {28, 30}, {30, 30}, false);
    grid.Block(5, 5, 0, 5);
    grid.Block(0, 5, 5, 5);
    Find(grid, 1, {0, 0}, {30, 30});  // without a way out, the search visits all cells
}

TEST(Route, TurnsWhereTheLineOfSightBreaks) {
    const WorldGrid grid = Draw({".....", ".###.", ".....", "....."});
    PathFinder finder;
    Route route;
    route.SetTargetPosition({2.5f, 3.5f}, {2.5f, 0.5f}, 0.4f, &grid, finder);
    EXPECT_FALSE(route.Waypoints().empty());
    Vec2 last{2.5f, 0.5f};
    for (const Vec2 point : route.Waypoints()) {
        EXPECT_NE(point, last);
        last = point;
    }
    EXPECT_EQ(route.Destination(), Vec2(2.5f, 3.5f));
    const std::vector<Vec2> planned = route.Waypoints();
    route.SetTargetPosition({2.6f, 3.6f}, {0.5f, 0.5f}, 0.4f, &grid, finder);  // within the same cell
    EXPECT_EQ(route.Waypoints(), planned);
    route.SetTargetPosition({4.5f, 3.5f}, {4.5f, 2.5f}, 0.4f, &grid, finder);  // in sight of the target
    EXPECT_TRUE(route.Waypoints().empty());
}

// The unit starts in the middle of a building, where no path begins. Otherwise it would restart there whenever its
// target moves.
TEST(Route, AWalledInUnitGoesStraightOn) {
    PathFinder finder;
    Route route;
    const WorldGrid grid = Draw({"###..", "###..", "###.."});
    route.SetTargetPosition({4.5f, 1.5f}, {1, 1}, 0.4f, &grid, finder);
    EXPECT_TRUE(route.Waypoints().empty());
}

TEST(Route, AUnitWithoutWidthAdvances) {
    const WorldGrid grid = Draw({".....", "#####", "#####", "....."});
    PathFinder finder;
    Route route;
    route.SetTargetPosition({2.5f, 3.5f}, {2.5f, 0.5f}, 0, &grid, finder);
    EXPECT_LE(route.Waypoints().size(), 4u);
}

}  // namespace
}  // namespace Korrund
