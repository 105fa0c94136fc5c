/*
 * Plays simulated matches up to their intro or result window and checks what the player sees and
 * hears there. The result tests end a match by taking a hero's health to 0, then follow the window
 * until the lobby is back. The intro tests share one template, which opens a window and gives it
 * several remaining times in turn.
 */
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Tovrenn.Runtime/match/intro/IntroWindows.h"
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"
#include "tests/runtime/Playing.h"

namespace Korrund {
namespace {

using MatchResults = Playing;

// Looks through the sound sources below the music manager's object, so a clip counts as heard even
// if another source plays beside it.
bool IsHeard(const SoundClipPtr& music) {
    return std::ranges::any_of(Scenes::FindComponent<MusicManager>()->Object().GetAllInChildren<SoundSource>(),
                               [&](SoundSource* source) { return source->clip == music && source->IsPlaying(); });
}

TEST_F(MatchResults, AreRevealedInTurnAndGiveTheSoundsBack) {
    // Decoding takes real time, which is longer than these simulated frames.
    const SoundClipPtr before[] = {SoundClip::Find("lobby"), SoundClip::Find("match")};
    const SoundClipPtr tune = SoundClip::Find("resultwin"), loop = SoundClip::Find("resultloop");
    for (const SoundClipPtr& clip : {before[0], before[1], tune, loop})
        while (!clip->IsReady()) std::this_thread::yield();
    Enter("Ranking");
    Arrange("health 1 hero 0");
    Ref<MatchResultWindow> result;
    ASSERT_TRUE(
        FramesUntil([&] { return (result = Scenes::FindComponent<MatchResultWindow>()) && result->IsOpened(); }));
    result->MedalsBonus = 12;  // the simulated servers never give a bonus

    Pass(2.4);
    EXPECT_TRUE(result->medalsBonus->IsActiveSelf());
    EXPECT_EQ(result->medalsBonusValue->Text(), "+12");
    // The elo still shows 0 here because the bonus has its turn first; four seconds later the
    // bonus is hidden and the elo has reached 42.
    EXPECT_EQ(result->elo->GetValue(), 0);
    EXPECT_FALSE(result->Interactable());
    EXPECT_TRUE(IsHeard(tune));
    Pass(4);
    EXPECT_FALSE(result->medalsBonus->IsActiveSelf());
    EXPECT_EQ(result->elo->GetValue(), 42);

    const SoundMixer& mixer = *SoundManager::Instance()->sfxMaster;
    EXPECT_FLOAT_EQ(mixer.Volume("Match"), 0.4f);
    EXPECT_TRUE(FramesUntil([&] { return IsHeard(loop); }));

    result->closeBtn->onClick();
    ASSERT_TRUE(Reach("lobby"));
    Pass(1);
    // The volume has to rise from 0.4 to 1 again, or the sounds of later matches would stay quiet.
    EXPECT_FLOAT_EQ(mixer.Volume("Match"), 1);
}

TEST_F(MatchResults, AreShownToAPlayerWhoWasStillLoading) {
    StartMatch("Ranking");
    Arrange("skip 8");
    Arrange("health 0 hero 0");
    Arrange("skip 8");
    ASSERT_TRUE(Opens<MatchResultWindow>());
    EXPECT_EQ(Shown<MatchResultWindow>()->OpponantScore, 3);
    Back();
    EXPECT_TRUE(Reach("lobby"));
}

class MatchIntros : public Playing {
protected:
    // Checks the animation's speed for each number of remaining seconds.
    template <class Window>
    void ExpectSpeeds(const std::string& type, const std::vector<std::pair<double, float>>& cases) {
        StartMatch(type);
        Window* intro = nullptr;
        ASSERT_TRUE(FramesUntil([&] { return (intro = Scenes::FindComponent<Window>()) && intro->IsOpened(); }));
        // One window takes the cases in turn, so each call of EndIn must replace the speed set
        // before. The figures fit 4 / seconds: 2 seconds give 2, and 8 give 0.5.
        for (const auto& [seconds, speed] : cases) {
            intro->EndIn(seconds);
            EXPECT_FLOAT_EQ(intro->Object().template Get<Animator>()->speed, speed) << seconds;
        }
    }
};

TEST_F(MatchIntros, ThePlainOneHurriesButNeverDawdles) {
    // Here the speed is kept from 1 to 10: 4 / 5 would be 0.8 but gives 1, and 4 / 0.1 would be 40
    // but gives 10.
    ExpectSpeeds<MatchIntroWindow>("Ranking", {{5, 1}, {2, 2}, {0.1, 10}, {0, 10}});
}

TEST_F(MatchIntros, ThatOfAnEventTakesTheWholeCountdown) {
    // No such limits apply here, so 0.1 seconds give 40; a time already past gives 10.
    ExpectSpeeds<MatchIntroEventWindow>("FrogRain", {{8, 0.5f}, {0.1, 40}, {-1, 10}});
}

}  // namespace
}  // namespace Korrund
