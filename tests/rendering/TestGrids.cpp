/*
 * Checks a grid's conversion between cells and positions, its snapping to valid cells, and the
 * outlines drawn around areas. The fixture's grid lives in the persistent scene. Tests mark cells
 * by adding area objects and including or excluding them, then ask the grid, a placer or an
 * overlay mesh for the result. The outline tests need no scene and work on plain rectangles, first
 * with fixed cases and then with random ones compared point by point.
 */
#include <gtest/gtest.h>

#include <random>

#include "Corvane.Runtime/rendering/grid/AreaToMesh.h"
#include "Corvane.Runtime/rendering/grid/Outlines.h"
#include "Corvane.Runtime/rendering/grid/SimpleBoolGrid.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridPlacer.h"
#include "Corvane.Runtime/rendering/meshes/SimpleLineRenderer.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

// A grid of 5 × 5 cells with a size of 100.
class GridTest : public testing::Test {
protected:
    // The grid is made by its member initializer before this body runs, so it already exists in
    // this frame.
    GridTest() { Engine::Frame(0); }
    ~GridTest() override { Engine::Reset(); }

    SimpleGridArea& AddArea(GridCell from, GridCell to) {
        auto& area = grid.Object().AddChild("area").Add<SimpleGridArea>();
        area.SetGrid(&grid);
        area.SetMinMax(grid.GetPosition(from.row, from.col), grid.GetPosition(to.row, to.col));
        return area;
    }
    // Clear fills the cells with the default state, so that state must be set first. Each call
    // thus starts from no valid cell, whatever was included before.
    void AllowOnly(std::initializer_list<GridCell> cells) {
        grid.defaultCellState = 0;
        grid.Clear();
        for (const GridCell cell : cells) grid.IncludeArea(AddArea(cell, cell));
    }

    SimpleBoolGrid& grid = Scenes::Persistent().AddObject("grid").Add<SimpleBoolGrid>();
};

TEST_F(GridTest, CellsAndPlacesAreFoundFromEachOther) {
    // Column 3 spans x from 300 to 400 and row 2 spans y from 200 to 300, so the top right corner
    // is at 400, 300.
    EXPECT_EQ(grid.GetPosition(2, 3, GridAlignment::TopRight), (Vec3{400, 300, 0}));
    EXPECT_EQ(grid.GetGridPos({-10, 600, 0}), (GridCell{4, 0}));
    grid.clampToGrid = false;
    // Without clamping, positions are rounded down and not towards zero: x = -10 lies in column
    // -1.
    EXPECT_EQ(grid.GetGridPos({-10, 650, 0}), (GridCell{6, -1}));

    grid.SetInclinaison(45);
    grid.SetDepthFactorY(0.01f);
    // The corner lies at y = 200. The slant of 45 degrees moves it by the same 200 in x, and the
    // depth is 200 * 0.01 = 2.
    EXPECT_LT((grid.GetPosition(2, 0, GridAlignment::BottomLeft) - Vec3{200, 200, 2}).Length(), 1e-3f);
    grid.Object().Place().SetLocalRotation(Rotation::FromAngles({90, 180, 0}));
    for (int kind = 0; kind < 10; kind++) {
        const auto alignment = static_cast<GridAlignment>(kind);
        EXPECT_EQ(grid.GetGridPos(grid.GetPosition(1, 3, alignment), alignment), (GridCell{1, 3})) << kind;
    }
}

TEST_F(GridTest, SnappingFindsTheNearestValidPlace) {
    AllowOnly({{2, 1}, {2, 3}});
    // Both cells are 100 away from the point. On a tie the lower column wins, and below the lower
    // row.
    EXPECT_EQ(grid.Snap({250, 250, 0}), (Vec3{150, 250, 0}));
    AllowOnly({{1, 2}, {3, 2}});
    EXPECT_EQ(grid.Snap({250, 250, 0}), (Vec3{250, 150, 0}));
    AllowOnly({});
    EXPECT_EQ(grid.Snap({250, 250, 0}), (Vec3{250, 250, 0}));

    // The corners are given in reverse order, and the area still covers rows 0 to 2.
    grid.IncludeArea(AddArea({2, 4}, {0, 0}));
    // Three rows fit only around row 1, so y becomes 150 although the point lies in row 2. The
    // column is free and stays 2.
    EXPECT_EQ(grid.SnapArea({260, 260, 0}, 3, 3), (Vec3{250, 150, 0}));
    auto& placer = Scenes::Persistent().AddObject("card").Add<SimpleGridAreaPlacer>();
    placer.SetGrid(&grid);
    placer.width = placer.height = 2;
    placer.Object().Place().SetPosition({110, 110, 0});
    placer.SnapToGrid();
    // An even size also snaps to the middle of a cell and not to a corner between cells.
    EXPECT_EQ(placer.Object().Place().Position(), (Vec3{150, 150, 0}));
    EXPECT_EQ(placer.Row(), 1);
}

TEST_F(GridTest, CellsKeepTheirFlagsWhenTheGridGrows) {
    grid.ExcludeArea(AddArea({1, 4}, {1, 4}));
    grid.SetNumCols(7);
    // IsPointValid takes the column first, unlike GridCell. Of the 5 * 7 = 35 cells this one alone
    // stays invalid, as the new columns get the default state.
    EXPECT_FALSE(grid.IsPointValid(4, 1));
    EXPECT_EQ(std::ranges::count(grid.cells, 1), 34);
}

TEST_F(GridTest, ALineThatWasNotNeededIsShownAgain) {
    auto& overlay = Scenes::Persistent().AddObject("overlay").Add<AreaToMesh>();
    overlay.grid = &grid;
    overlay.negate = true;
    // With negate the mesh covers what the areas leave free. Up to row 1 that is y from 200 to
    // 500; up to row 4 nothing is left, so the line is hidden. The third pass must reuse that
    // child and not add another.
    for (const int lastRow : {1, 4, 1}) {
        overlay.areas = {&AddArea({0, 0}, {lastRow, 4})};
        overlay.ConstructMesh();
        EXPECT_EQ(overlay.Object().Child(0).IsActive(), lastRow == 1);
    }
    EXPECT_EQ(overlay.Object().ChildCount(), 1u);
    EXPECT_EQ(overlay.Object().Get<MeshRenderer>()->GetMesh()->vertices,
              (std::vector<Vec3>{{0, 200, 0}, {0, 500, 0}, {500, 500, 0}, {500, 200, 0}}));
}

TEST(Outlines, RunAroundWhatTouches) {
    // Points run clockwise. Where corners of two rectangles meet, the point stays even on a
    // straight edge, as {2, 2} in the first case. A rectangle within another vanishes, and two
    // that touch only at a corner keep separate outlines.
    const struct {
        std::vector<Rect> rects;
        std::vector<LinkedShape> outlines;
    } cases[] = {
        {{{0, 0, 2, 2}, {2, 0, 2, 2}}, {{{0, 0}, {0, 2}, {2, 2}, {4, 2}, {4, 0}, {2, 0}}}},
        {{{0, 0, 2, 2}, {1, 1, 2, 2}}, {{{0, 0}, {0, 2}, {1, 2}, {1, 3}, {3, 3}, {3, 1}, {2, 1}, {2, 0}}}},
        {{{1, 1, 1, 1}, {0, 0, 3, 3}}, {ToLinkedShape({0, 0, 3, 3})}},
        {{{0, 0, 1, 1}, {1, 1, 1, 1}}, {ToLinkedShape({0, 0, 1, 1}), ToLinkedShape({1, 1, 1, 1})}},
        {{{0, 0, 3, 1}, {1, 0, 1, 3}}, {{{0, 0}, {0, 1}, {1, 1}, {1, 3}, {2, 3}, {2, 1}, {3, 1}, {3, 0}}}},
    };
    for (const auto& one : cases) EXPECT_EQ(Outlines::Around(one.rects), one.outlines) << &one - cases;
}

TEST(Outlines, EncloseExactlyTheirRectanglesHoweverTheseLie) {
    // The generator has its default seed, so each run sees the same rectangles and a failing round
    // can be repeated.
    std::minstd_rand random;
    const auto below = [&](unsigned most) { return static_cast<float>(random() % most); };
    for (int round = 0; round < 500; round++) {
        std::vector<Rect> rects;
        // Positions go up to 5 and sizes up to 4, so the rectangles stay within the 10 * 10 square
        // that is sampled.
        for (int i = 0; i < 2 + round % 5; i++) rects.push_back({below(6), below(6), 1 + below(4), 1 + below(4)});
        if (round % 2) rects = Substract({0, 0, 10, 10}, rects);
        const std::vector<Rect> inside = Outlines::Inside(Outlines::Around(rects));
        for (float x = 0.5f; x < 10; x++)
            for (float y = 0.5f; y < 10; y++) {
                const auto covers = [&](const Rect& rect) { return rect.Contains({x, y}); };
                // Comparing a count with a bool demands exactly one rectangle at a covered point,
                // so overlapping results fail too. All edges are whole numbers, and samples at .5
                // never lie on one.
                ASSERT_EQ(std::ranges::count_if(inside, covers), std::ranges::any_of(rects, covers)) << round;
            }
    }
}

}  // namespace
}  // namespace Corvane
