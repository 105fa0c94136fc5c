#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/widgets/Timer.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Counter.h"

namespace Korrund {
namespace {

class Timers : public testing::Test {
protected:
    Timers() { Localisation::Reset(); }
    ~Timers() override { Engine::Reset(); }

    SceneObject& object = Scenes::Persistent().AddObject("timer");
    Label& label = object.Add<Label>();
};

TEST_F(Timers, ACountdownTellsOnceForEachMoment) {
    auto& countdown = object.Add<Countdown>();
    int reached = 0;
    countdown.onTimeReached = [&] { reached++; };
    countdown.SetEta(PluginManager::ServerTime().AddSeconds(2 * 3600 + 130));
    Engine::Frame(0.01f);
    EXPECT_EQ(label.Text(), "2h 2min");
    countdown.SetEta(PluginManager::ServerTime().AddSeconds(-5));
    for (int second = 0; second < 3; second++) Engine::Frame(1);
    EXPECT_EQ(label.Text(), "-");
    EXPECT_EQ(reached, 1);
    countdown.SetEta(PluginManager::ServerTime().AddSeconds(-5));
    Engine::Frame(1);
    EXPECT_EQ(reached, 2);
}

TEST_F(Timers, ATimerShowsWhatHasPassed) {
    auto& timer = object.Add<Timer>();
    for (const auto& [seconds, text] : {std::pair{5, "05"}, {59, "59"}, {61, "01:01"}, {6000, "100:00"}}) {
        timer.SetStartTime(Time::Now().AddMilliseconds(-1000 * seconds - 200));
        EXPECT_EQ(label.Text(), text);
    }
}

TEST_F(Timers, ACounterIsGoneWithItsLastNumber) {
    object.SetActive(false);
    auto& counter = object.Add<Counter>();
    counter.text = &label;
    counter.count = 2;
    object.SetActive(true);
    std::vector<std::string> shown;
    for (int i = 0; i < 30 && object.IsActive(); i++) {
        if (shown.empty() || shown.back() != label.Text()) shown.push_back(label.Text());
        Engine::Frame(0.1f);
    }
    EXPECT_FALSE(object.IsActive());
    EXPECT_THAT(shown, testing::ElementsAre("2", "1"));
    EXPECT_EQ(label.Text(), "0");
}

}  // namespace
}  // namespace Korrund
