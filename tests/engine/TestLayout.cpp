/*
 * Lays out small trees of boxes below one root and compares their areas with sums worked out by
 * hand. The tests set sizes and group settings, run a frame of zero seconds, in which the layout
 * is brought up to date, and read the result. A paragraph that counts its measurements shows that
 * unchanged branches are left alone.
 */
#include <gtest/gtest.h>

#include "Engine/Engine.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

// A text of 100 letters of 10 × 20, with line breaks.
class Paragraph : public Component, public LayoutSource {
public:
    int letters = 100;
    mutable int measured = 0;
    // A width of 0 means no limit and gives one line. With 260, the 1000 units of 100 letters need
    // 3.85 lines, rounded up to 4, so the height is 80.
    Vec2 PreferredSize(float width) const override {
        measured++;
        const float length = 10.0f * static_cast<float>(letters);
        return width > 0 ? Vec2{std::min(width, length), 20 * std::ceil(length / width)} : Vec2{length, 20};
    }
};

class Layouts : public testing::Test {
protected:
    ~Layouts() override { Engine::Reset(); }

    SceneObject& root = Scenes::Persistent().AddObject("root");

    static SceneObject& Box(SceneObject& parent, Vec2 size) {
        SceneObject& box = parent.AddChild("box");
        box.Place().SetSize(size);
        return box;
    }
    // The area of the object, measured from the upper left corner of its parent.
    static Rect Area(SceneObject& object) {
        // Positions grow upwards, so the distance down is taken from the parent's upper edge.
        const Rect own = object.Place().GetRect(), around = object.Parent()->Place().GetRect();
        const Vec3 at = object.Place().LocalPosition();
        return {at.x + own.x - around.x, around.Top() - (at.y + own.Top()), own.width, own.height};
    }
};

TEST_F(Layouts, RoomIsSharedByWishThenByFlexibility) {
    struct Case {
        float width;
        std::array<float, 3> expected;
    };
    root.Add<HorizontalGroup>().spacing = 10;
    std::array<SceneObject*, 3> boxes{};
    for (int i = 0; i < 3; i++) {
        boxes[i] = &Box(root, {1, 1});
        auto& element = boxes[i]->Add<LayoutElement>();
        element.min = {50, 10};
        element.preferred = {100.0f + 50.0f * static_cast<float>(i), 10};
        if (i) element.flexible = {static_cast<float>(i), 0};
    }
    // Two gaps take 20. Of 170 the minimum of 50 each remains, of 470 exactly the preferred
    // widths. At 770 there are 300 to spare, shared 0 : 1 : 2 as 0, 100 and 200.
    for (const Case& one : {Case{170, {50, 50, 50}}, Case{470, {100, 150, 200}}, Case{770, {100, 250, 400}}}) {
        root.Place().SetSize({one.width, 100});
        Engine::Frame(0);
        float at = 0;
        for (int i = 0; i < 3; i++) {
            EXPECT_EQ(Area(*boxes[i]), (Rect{at, 0, one.expected[i], 10})) << one.width << " " << i;
            at += one.expected[i] + 10;
        }
    }
}

// A bubble of maximum width, whose height follows its wrapped text, below a title of fixed size.
TEST_F(Layouts, HeightsFollowFromWidths) {
    root.Place().SetPivot({0, 1});
    root.Place().SetSize({300, 0});
    root.Add<ContentFitter>().vertical = ContentFitter::Fit::Preferred;
    auto& column = root.Add<VerticalGroup>();
    // Left and right leave 260 for the text. The height adds up to 5 + 40 + 80 + 15 = 140.
    column.padding = {20, 20, 5, 15};
    column.controlHeight = true;
    SceneObject& title = Box(root, {80, 40});
    title.Add<LayoutElement>().preferred = {80, 40};
    SceneObject& text = Box(root, {});
    auto& paragraph = text.Add<Paragraph>();
    Engine::Frame(0);
    EXPECT_EQ(Area(text), (Rect{20, 45, 260, 80}));
    EXPECT_EQ(root.Place().GetRect().height, 140);

    paragraph.letters = 20;
    // Starts at the text but also corrects the root's height, without a frame. 20 letters fit one
    // line, so 5 + 40 + 20 + 15 = 80.
    Layout::Rebuild(text);
    EXPECT_EQ(root.Place().GetRect().height, 80);
}

TEST_F(Layouts, GroupsNoticeTheirChildren) {
    auto& column = root.Add<VerticalGroup>();
    column.controlWidth = column.controlHeight = false;
    root.Place().SetSize({100, 400});
    SceneObject& first = Box(root, {10, 30});
    SceneObject& second = Box(root, {10, 40});
    SceneObject& third = Box(root, {10, 50});
    const auto tops = [&] {
        Engine::Frame(0);
        return std::array{Area(first).y, Area(second).y, Area(third).y};
    };
    EXPECT_EQ(tops(), (std::array{0.0f, 30.0f, 70.0f}));
    second.SetActive(false);
    EXPECT_EQ(tops()[2], 30);
    first.Place().SetSize({10, 100});
    EXPECT_EQ(tops()[2], 100);
    third.SetSiblingIndex(0);
    EXPECT_EQ(tops()[0], 50);
    // The box stays among the siblings but takes no room, so second follows directly after the 50
    // of third.
    first.Add<LayoutElement>().ignoreLayout = true;
    second.SetActive(true);
    EXPECT_EQ(tops()[1], 50);
    column.align = {0, 0};
    column.reverse = true;
    // Settings changed after a layout are announced by Refresh. The two boxes that count are 90
    // high and now lie at the bottom of 400, second before third: 400 − 90 = 310, then 310 + 40 =
    // 350.
    column.Refresh();
    EXPECT_EQ(tops()[1], 310);
    EXPECT_EQ(tops()[2], 350);
}

TEST_F(Layouts, AStillScreenIsNotMeasured) {
    root.Add<VerticalGroup>();
    SceneObject& inner = Box(root, {});
    inner.Add<HorizontalGroup>();
    auto& text = Box(inner, {}).Add<Paragraph>();
    auto& neighbour = Box(root, {}).Add<Paragraph>();
    Engine::Frame(0);
    text.measured = neighbour.measured = 0;
    Engine::Frame(0);
    EXPECT_EQ(text.measured + neighbour.measured, 0);
    Layout::MarkDirty(neighbour.Object());
    Engine::Frame(0);
    EXPECT_EQ(text.measured, 0);
    EXPECT_GT(neighbour.measured, 0);
}

TEST_F(Layouts, GridsFillRowByRow) {
    auto& grid = root.Add<GridGroup>();
    grid.cellSize = {100, 50};
    grid.spacing = {10, 5};
    // Three columns need 320 of the 340, and half of the rest puts the first at 10. Five cells
    // make two rows: 50 + 5 + 50 = 105.
    grid.align = {0.5f, 1};
    root.Place().SetSize({340, 500});
    std::vector<SceneObject*> cells;
    for (int i = 0; i < 5; i++) cells.push_back(&Box(root, {}));
    Engine::Frame(0);
    EXPECT_EQ(Area(*cells[0]), (Rect{10, 0, 100, 50}));
    EXPECT_EQ(Area(*cells[4]), (Rect{120, 55, 100, 50}));
    EXPECT_EQ(Layout::PreferredSize(root).y, 105);

    // The last row holds two cells, 210 wide, so it begins at (340 − 210) / 2 = 65. The full row
    // stays where it was.
    grid.centersRest = true;
    grid.Refresh();
    Engine::Frame(0);
    EXPECT_EQ(Area(*cells[2]), (Rect{230, 0, 100, 50}));
    EXPECT_EQ(Area(*cells[3]), (Rect{65, 55, 100, 50}));
}

}  // namespace
}  // namespace Corvane
