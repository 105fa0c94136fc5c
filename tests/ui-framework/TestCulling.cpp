/*
 * Checks which rows of a scrolled list are hidden, with real layout and frames. The fixture builds
 * a list 400 high over ten rows of 100. Rows() turns their state into a string, which the tests
 * compare after scrolling, adding rows and switching the culler off and on.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class CullingTest : public testing::Test {
protected:
    CullingTest() {
        list.Place().SetSize({300, 400});
        content.Place().SetAnchors({0, 1}, {1, 1});
        content.Place().SetPivot({0.5f, 1});
        content.Place().SetAnchoredPosition({});
        content.Add<VerticalGroup>();
        content.Add<ContentFitter>().vertical = ContentFit::Preferred;
        list.Add<ScrollArea>().content = &content;
        list.Add<ScrollRectCuller>();
        AddRows(10);
    }
    ~CullingTest() override { Engine::Reset(); }

    void AddRows(int count) {
        while (count--) {
            SceneObject& row = content.AddChild("row");
            row.Place().AddRect();
            row.Add<LayoutElement>().preferred = {300, 100};
            row.Add<Panel>();
            row.Add<ScrollRectCullable>();
        }
    }
    // One letter for each row: x is shown, - is hidden.
    std::string Rows() {
        // Frames of zero length let layout and culling settle without any time passing.
        for (int i = 0; i < 3; i++) Engine::Frame(0);
        std::string rows;
        for (const Panel* row : list.GetAllInChildren<Panel>()) rows += row->IsHidden() ? '-' : 'x';
        return rows;
    }

    SceneObject& list = Scenes::Persistent().AddObject("list");
    SceneObject& content = list.AddChild("content");
};

TEST_F(CullingTest, RowsOutOfSightAreHidden) {
    auto& area = *list.Get<ScrollArea>();
    auto& culler = *list.Get<ScrollRectCuller>();
    EXPECT_EQ(Rows(), "xxxx------");
    area.SetNormalizedPosition({0, 0.25f});
    // Of the 1000 units 600 can scroll, and 0.25 counts from the bottom, so the view spans 450 to
    // 850 and touches rows 4 to 8.
    EXPECT_EQ(Rows(), "----xxxxx-");
    AddRows(2);
    EXPECT_EQ(Rows(), "----xxxxx---");
    culler.DisableCulling();
    EXPECT_EQ(Rows(), "xxxxxxxxxxxx");
    culler.EnableCulling();
    EXPECT_EQ(Rows(), "----xxxxx---");
    content.Child(0).SetParent(nullptr);
    // Row 0 was hidden when it left the list. It must be shown again at once, without a frame.
    EXPECT_FALSE(Scenes::Persistent().Roots().back()->Get<Panel>()->IsHidden());
}

TEST_F(CullingTest, AShortContentIsAllShown) {
    for (int i = 0; i < 7; i++) content.Child(i).SetActive(false);
    // The string also has letters for the seven inactive rows, so the active ones begin at index
    // 7.
    EXPECT_EQ(Rows().substr(7), "xxx");
}

}  // namespace
}  // namespace Corvane
