/*
 * Sets made-up facts about a phone and checks the usable part of the screen that is computed from
 * them. The facts and the screen size are global, so the fixture puts them back after each test.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Platform.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

class SafeArea : public testing::Test {
protected:
    SafeArea() { Screen::SetSize(1080, 2340); }
    ~SafeArea() override {
        Screen::SetSize(1080, 1920);
        Platform::Reset();
        System::Reset();
    }
    PlatformFacts& facts = Platform::Facts();
};

TEST_F(SafeArea, FollowsTheNotchWhenThePhoneIsTurnedOver) {
    facts.cutout = ScreenEdges{.top = 90};
    EXPECT_EQ(System::GetScreenSafeArea(), (Rect{0, 90, 1080, 2250}));
    // Upside down, the notch of 90 lies at the lower end: the area starts at 0 and is still 2340 -
    // 90 high.
    facts.rotation = 2;
    EXPECT_EQ(System::GetScreenSafeArea(), (Rect{0, 0, 1080, 2250}));
    facts.rotation = 1;  // not supported, so the last value is kept
    EXPECT_EQ(System::GetScreenSafeArea(), (Rect{0, 0, 1080, 2250}));
}

TEST_F(SafeArea, TheNavigationBarIsNotCountedTwice) {
    facts.navigationBarHeight = 120;
    // With a bar of 120, a cutout of 150 costs only the 30 beyond it, while one of 40 costs its
    // full 40.
    for (const auto& [bottom, left] : {std::pair(40, 40), std::pair(150, 30)}) {
        System::Reset();
        facts.cutout = ScreenEdges{.bottom = bottom};
        EXPECT_EQ(System::GetScreenSafeArea().height, 2340 - left);
    }
}

TEST_F(SafeArea, OlderPhonesAskTheirMaker) {
    facts.sdkLevel = 27;
    facts.statusBarHeight = 72;
    facts.manufacturer = "HUAWEI";
    EXPECT_EQ(System::GetAndroidInsets().top, 0);  // the maker's class doesn't respond
    // Once the class confirms a notch, the status bar's 72 is taken as its height.
    facts.makerAnswers["com.huawei.android.util.HwNotchSizeUtil.hasNotchInScreen"] = "true";
    EXPECT_EQ(System::GetAndroidInsets().ToString(), "top 72, left 0, right 0, bottom 0");
}

TEST_F(SafeArea, InsetsAreReadFromJson) {
    EXPECT_EQ(ScreenInset::FromString(R"({"top":5,"right":2.5})").ToString(), "top 5, left 0, right 2.5, bottom 0");
    // In the last text the top is valid, yet the bad value beside it makes the top 0 too.
    for (const char* wrong : {"", "no", "[1]", R"({"top":5,"right":"x"})"})
        EXPECT_EQ(ScreenInset::FromString(wrong).top, 0) << wrong;
}

}  // namespace
}  // namespace Corvane
