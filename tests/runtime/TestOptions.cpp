/*
 * Sets the switches of the options in the lobby, then plays a match to see whether they work
 * there. The setup runs before the test body and leaves the lobby open; the body looks for a match
 * and compares vibration, frame rate, sound and damage numbers with the parameter. Both run twice,
 * once with the switches on and once off.
 */
#include <gtest/gtest.h>

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/Platform.h"
#include "Tovrenn.Runtime/account/options/PopupOptions.h"
#include "Tovrenn.Runtime/lobby/bars/MiscMenu.h"
#include "Tovrenn.Runtime/lobby/bars/TopBar.h"
#include "Tovrenn.Runtime/match/overlay/DamageResults.h"
#include "tests/runtime/Playing.h"

namespace Korrund {
namespace {

// The player turns all switches in the options on or off.
class Switches : public Playing, public testing::WithParamInterface<bool> {
protected:
    void SetUp() override {
        Playing::SetUp();
        Window().topBar->onMenu();
        Tap(&MiscMenu::optionsBtn);
        ASSERT_TRUE(Opens<PopupOptions>());
        PopupOptions& options = *Shown<PopupOptions>();
        // Each switch is first set to the opposite value, so that the second call is a real change
        // whatever the default was.
        for (const auto& toggle : {options.sound, options.music, options.vibration, options.fps, options.damage})
            for (const bool on : {!GetParam(), GetParam()}) toggle->SetOn(on);
        Back();
        ASSERT_TRUE(Opens<LobbyWindow>());
    }
    int vibrations = 0;
};

TEST_P(Switches, HaveTheirEffectInTheNextMatch) {
    const bool on = GetParam();
    Platform::Actions().vibrate = [this] { vibrations++; };
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("search 4"));  // the phone only vibrates after a longer search
    KeepPace();
    Arrange("search Ranking");
    ASSERT_TRUE(Reach("match"));
    Arrange("rest");
    Arrange("skip 8");
    ASSERT_TRUE(Opens<MatchWindow>());
    EXPECT_EQ(vibrations, on ? 1 : 0);
    // This switch limits the frame rate, so on means the lower number.
    EXPECT_EQ(Clock::TargetFrameRate(), on ? 30 : 60);
    EXPECT_EQ(SoundManager::Instance()->IsMuted(), !on);
    EXPECT_EQ(Scenes::FindComponent<MusicManager>()->IsMuted(), !on);

    // Two frogs of opposing sides stand one cell apart and fight. With the switch off, the wait
    // has to run out without any damage shown.
    Arrange("put frog 0 3 4");
    Arrange("put frog 1 3 5");
    EXPECT_EQ(FramesUntil([] { return !Scenes::FindComponent<DamageResults>()->IsEmpty(); }), on);
}
INSTANTIATE_TEST_SUITE_P(OnAndOff, Switches, testing::Bool());

}  // namespace
}  // namespace Korrund
