/*
 * Checks a selector that steps through a list of texts with two buttons. The fixture wires the
 * widget, gives it three values and records the indices passed to onChange. One test lets the
 * index cycle, the other stops it at the ends.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class Selectors : public testing::Test {
protected:
    Selectors() {
        SceneObject& object = Scenes::Persistent().AddObject("selector");
        // Inactive while its parts are assigned, so that the widget is activated with its text and
        // buttons in place.
        object.SetActive(false);
        selector = &object.Add<SelectorTextWidget>();
        selector->text = &object.AddChild("text").Add<Label>();
        selector->btnNext = &object.AddChild("next").Add<PlainButton>();
        selector->btnPrevious = &object.AddChild("previous").Add<PlainButton>();
        selector->onChange = [this](int index) { told.push_back(index); };
        object.SetActive(true);
        selector->SetValues({"frog", "heron", "stag"});
    }
    ~Selectors() override { Engine::Reset(); }

    Ref<SelectorTextWidget> selector;
    std::vector<int> told;
};

TEST_F(Selectors, GoRoundInCircles) {
    EXPECT_EQ(selector->text->Text(), "frog");
    EXPECT_TRUE(told.empty());
    selector->btnPrevious->onClick();
    EXPECT_EQ(selector->text->Text(), "stag");
    selector->btnNext->onClick();
    EXPECT_EQ(selector->Index(), 0);
    EXPECT_THAT(told, testing::ElementsAre(2, 0));
    // A negative index goes to the last value, so -5 gives 2 and not the 1 of a true modulo; 7
    // gives 7 % 3 = 1.
    for (const auto& [set, index] : {std::pair{-5, 2}, {7, 1}}) {
        selector->SetIndex(set);
        EXPECT_EQ(selector->Index(), index);
    }
}

TEST_F(Selectors, StopAtTheirEnds) {
    selector->allowCyclingThrough = false;
    selector->SetIndex(2);
    selector->SetIndex(3);
    selector->SetIndex(-1);
    // Indices outside the range are ignored, not clamped: clamping -1 would have given 0.
    EXPECT_EQ(selector->Index(), 2);
    EXPECT_FALSE(selector->btnNext->IsInteractable());
    EXPECT_TRUE(selector->btnPrevious->IsInteractable());
    selector->SetValues({});
    selector->btnNext->onClick();
    // With no values left, a click changes nothing and the last text stays.
    EXPECT_EQ(selector->text->Text(), "stag");
}

}  // namespace
}  // namespace Corvane
