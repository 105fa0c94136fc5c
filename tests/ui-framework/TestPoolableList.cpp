/*
 * Tests a list that shows many entries with a few reused rows. The fixture supplies an inactive
 * prototype, whose recipe counts the copies made, and a delegate that records which rank a row was
 * last filled with. Shown() runs a frame, compares the rows' positions with their ranks and
 * returns the visible ranks. The tests scroll by moving the content directly.
 */
#include <gmock/gmock.h>

#include <map>

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Engine.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

class Lists : public testing::Test {
protected:
    Lists() {
        SceneObject& prototype = Scenes::Persistent().AddObject("row");
        prototype.SetActive(false);
        prototype.SetRecipe([this](SceneObject& copy) {
            copy.Place().AddRect();
            copy.Add<SimplePoolableObject>();
            made++;
        });
        view.Place().SetSize({500, 600});
        content.Place().SetAnchors({0, 1}, {1, 1});
        content.Place().SetPivot({0.5f, 1});
        content.Place().SetAnchoredPosition({});
        view.Add<ScrollArea>().content = &content;
        list.widgetTemplate = &prototype;
        list.list = &content;
        list.view = &view;
        list.maxEntries = 1000;
        // A row that is used again overwrites its old rank, so the map holds what each row shows
        // now.
        list.initializeDelegate = [this](SimplePoolableObject& widget, int rank) { filled[&widget] = rank; };
        view.SetActive(true);
    }
    ~Lists() override { Engine::Reset(); }

    // The ranks of all visible rows, after checking their positions.
    std::vector<int> Shown() {
        Engine::Frame(0.02f);
        std::vector<int> ranks;
        for (const auto* row : content.GetAllInChildren<SimplePoolableObject>())
            if (row->Object().IsActive()) {
                ranks.push_back(filled[row]);
                EXPECT_EQ(row->Object().Place().LocalPosition().y, list.GetPositionForRank(ranks.back()).y);
            }
        std::ranges::sort(ranks);
        return ranks;
    }
    void ScrollTo(float y) { content.Place().SetAnchoredPosition({0, y}); }

    int made = 0;
    std::map<const SimplePoolableObject*, int> filled;
    static SceneObject& MakeView() {
        SceneObject& view = Scenes::Persistent().AddObject("view");
        view.SetActive(false);  // inactive until the list has all its parts
        return view;
    }
    SceneObject& view = MakeView();
    SceneObject& content = view.AddChild("content");
    PoolableList& list = view.Add<PoolableList>();
};

TEST_F(Lists, ASheetIsAsLongAsItsRows) {
    auto& room = view.Add<LayoutElement>();
    room.preferred.y = 700;
    list.SetEntryCount(2);
    EXPECT_EQ(room.preferred.y, 700);
    list.fitsRows = true;
    list.SetEntryCount(3);
    // Rows are 132 high, so three of them need 396. Before fitsRows was set, the 700 given by the
    // owner of the layout stayed.
    EXPECT_EQ(room.preferred.y, 3 * 132);
    list.SetEntryCount(0);  // the layout no longer belongs to the list
    EXPECT_EQ(room.preferred.y, 3 * 132);
}

TEST_F(Lists, RowsThatLeaveComeBackAtTheOtherEnd) {
    list.SetEntryCount(1500);
    EXPECT_EQ(list.EntryCount(), 1000);
    // The view is 600 high and 600 / 132 is about 4.5, so five rows can be seen, and a sixth
    // covers a partly scrolled position.
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4, 5));
    ScrollTo(140);
    EXPECT_THAT(Shown(), ElementsAre(1, 2, 3, 4, 5, 6));
    ScrollTo(132 * 500);
    EXPECT_THAT(Shown(), ElementsAre(500, 501, 502, 503, 504, 505));
    ScrollTo(0);
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4, 5));
    // The jump by 500 rows made no new copies: the same six rows were filled again.
    EXPECT_EQ(made, 6);
    list.SetEntryCount(2);
    EXPECT_THAT(Shown(), ElementsAre(0, 1));
    list.CenterToWorldPoint({});  // no effect: all rows are visible already
    EXPECT_THAT(Shown(), ElementsAre(0, 1));
}

TEST_F(Lists, AnimatedRowsAppearOneAfterTheOther) {
    list.animatedUpdate = true;
    list.SetEntryCount(100);
    EXPECT_THAT(Shown(), ElementsAre());
    EXPECT_THAT(Shown(), ElementsAre());
    // The first row appears in the third frame, after 0.06, and is still alone one frame later.
    EXPECT_THAT(Shown(), ElementsAre(0));
    EXPECT_THAT(Shown(), ElementsAre(0));
    for (int i = 0; i < 20; i++) Shown();
    EXPECT_THAT(Shown(), ElementsAre(0, 1, 2, 3, 4, 5));
}

TEST_F(Lists, ScrollToAPoint) {
    list.SetEntryCount(100);
    Engine::Frame(0);
    // The point is taken after a frame, when the list is laid out. Row 50 of 100 is far from both
    // ends, so the limits of scrolling do not get in the way.
    const Vec3 row = content.Place().ToWorld(list.GetPositionForRank(50));
    list.CenterToWorldPoint(row);
    // The content has moved, so the position has to be converted again.
    EXPECT_NEAR(content.Place().ToWorld(list.GetPositionForRank(50)).y, 0, 0.1f);
}

}  // namespace
}  // namespace Corvane
