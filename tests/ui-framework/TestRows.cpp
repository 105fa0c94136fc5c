/*
 * Checks how a list keeps its row objects in step with the values passed to Show. A part is bound
 * to a prototype child first; each Show then fills rows from the values, hides spare ones and
 * reuses them later. The second half checks that click subscriptions end when a row is refilled or
 * hidden.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

struct Row : Component {
    int number = 0;
    Signal<> onClick;
};
struct List : Component {
    Rows<Row> rows;
    PARTS(rows)
};

TEST(Rows, StandInThePlaceOfTheirPrototypeAndAreUsedAgain) {
    SceneObject& object = Scenes::Persistent().AddObject("list");
    object.AddChild("head");
    SceneObject& prototype = object.AddChild("row");
    object.AddChild("foot");
    prototype.SetActive(false);
    prototype.Add<Row>();
    prototype.SetRecipe([](SceneObject& copy) { copy.Add<Row>(); });
    auto& list = object.Add<List>();
    const ViewPart& part = *list.Class().parts->Find("rows");
    EXPECT_FALSE(part.isBound(list));
    // The head has no Row component, so binding to it is refused; the prototype carries one.
    EXPECT_FALSE(part.bind(list, object.Child(0), 0));
    ASSERT_TRUE(part.bind(list, prototype, 0));

    // The inactive prototype and hidden copies also hold a Row, so the active check is what leaves
    // them out.
    const auto shown = [&] {
        std::vector<int> numbers;
        for (std::size_t i = 0; i < object.ChildCount(); i++)
            if (const Row* row = object.Child(i).Get<Row>(); row && object.Child(i).IsActive())
                numbers.push_back(row->number);
        return numbers;
    };
    const auto fill = [](Row& row, int number) { row.number = number; };
    list.rows.Show(std::vector{1, 2, 3}, fill);
    EXPECT_THAT(shown(), testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(object.Child(object.ChildCount() - 1).Name(), "foot");
    const Row* first = &list.rows.At(0);
    list.rows.Show(std::vector{7}, fill);
    EXPECT_THAT(shown(), testing::ElementsAre(7));
    EXPECT_EQ(&list.rows.At(0), first);
    list.rows.Show(std::vector{4, 5}, fill);
    EXPECT_THAT(shown(), testing::ElementsAre(4, 5));
    // Six children are head, prototype, three copies and foot: showing two rows after one added no
    // fourth copy.
    EXPECT_EQ(object.ChildCount(), 6u);

    std::vector<int> bought;
    const auto offer = [&](Row& row, int number, Subscriptions& whileShown) {
        whileShown += row.onClick.Connect([&bought, number] { bought.push_back(number); });
    };
    list.rows.Show(std::vector{1, 2}, offer);
    const Row& second = list.rows.At(1);
    list.rows.Show(std::vector{3}, offer);
    first->onClick();
    second.onClick();
    // Row 0 was connected for 1 and then for 3, row 1 for 2 and then hidden, so clicking both
    // records 3 alone.
    EXPECT_THAT(bought, testing::ElementsAre(3));
    Engine::Reset();
}

}  // namespace
}  // namespace Corvane
