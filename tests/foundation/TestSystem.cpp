/*
 * Replaces the platform's facts and actions, then checks what the game learns from them and what
 * it hands to the phone. The fixture records the last opened address and the last shared text. All
 * of this is global state, so the destructor resets it; the recording functions hold a pointer to
 * the fixture and must not outlive it.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

class SystemTest : public testing::Test {
protected:
    SystemTest() {
        Platform::Actions() = {[this](const std::string& url) { opened = url; },
                               [this](const SharedText& text) { shared = text.message; }};
    }
    ~SystemTest() override {
        Engine::Reset();
        System::Reset();
        Platform::Reset();
        Screen::SetSize(1080, 1920);
    }
    std::string opened, shared;
};

TEST_F(SystemTest, TellsOnceWhenTheScreenTurns) {
    int resized = 0;
    Screen::SetSize(1080, 2340);
    const Subscription counting = System::onScreenResized().Connect([&] { resized++; });
    System::SetStartDeviceTime();
    Engine::Frame(0.1f);
    EXPECT_EQ(resized, 0);
    Screen::SetSize(2340, 1080);
    for (int frame = 0; frame < 3; frame++) Engine::Frame(0.1f);
    // Three frames have passed since the turn, but it is reported just once.
    EXPECT_EQ(resized, 1);
}

TEST_F(SystemTest, KnowsLanguagesAndPackages) {
    Platform::Facts().language = "PT";
    EXPECT_EQ(System::GetLanguage(), SystemLanguage::Portuguese);
    Platform::Facts().language = "nl";
    EXPECT_EQ(System::GetLanguage(), SystemLanguage::Unknown);
    Platform::Facts().packages["wallet"] = 120;
    // An installed version 120 meets a demand for 120 but not for 121, and an absent package
    // doesn't even meet 1.
    EXPECT_TRUE(System::IsPackageVersion("wallet", 120));
    EXPECT_FALSE(System::IsPackageVersion("wallet", 121) || System::IsPackageVersion("purse", 1));
}

TEST_F(SystemTest, CallsBackWhenThePlayerReturnsFromSharing) {
    std::string called;
    System::SendMessage("one", "", "", [&] { called += "1"; });
    System::SendMessage("two", "", "", [&] { called += "2"; });
    EXPECT_EQ(shared, "two");
    Engine::Focus(false);
    EXPECT_EQ(called, "");
    Engine::Pause(false);
    Engine::Focus(true);
    // Only the latest callback is kept, and it runs once although two signals of the return come
    // in.
    EXPECT_EQ(called, "2");
    System::SendMessage("three", "", "", [&] { called += "3"; });
    Engine::Focus(true);
    EXPECT_EQ(called, "23");
}

TEST_F(SystemTest, TheStorePageGetsWholeSecondsRoundedHalfToEven) {
    // The clock adds up: 2.5 seconds give 2, one more makes 3.5 and gives 4. Rounding halves up
    // would give 3 first.
    for (const char* expected : {"=2", "=4"}) {
        Engine::Frame(expected[1] == '2' ? 2.5f : 1.0f);
        System::OpenStore("");
        EXPECT_EQ(opened, "market://details?id=" + Platform::Facts().applicationId + "&time" + expected);
    }
}

}  // namespace
}  // namespace Corvane
