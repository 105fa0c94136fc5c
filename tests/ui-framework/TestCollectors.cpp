/*
 * Checks counters that run towards a new value, counters with a limit, and particles that carry a
 * reward to a counter. Collecting sets the target value at once, while the shown value, the text
 * and the callbacks follow over several frames. Visual events are caught by a listener placed on
 * the same object as the collector. The tests move time on in steps of 0.02 s.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

class Collectors : public testing::Test {
protected:
    struct Listener : Component, IVisualEventHandler {
        std::vector<int> events;
        void OnVisualEvent(int eventHash) override { events.push_back(eventHash); }
    };
    ~Collectors() override { Engine::Reset(); }

    // The object is inactive while it is put together, so the collector has its text and the
    // listener is in place before either wakes up.
    template <class T>
    static T& Make() {
        SceneObject& object = Scenes::Persistent().AddObject("collector");
        object.SetActive(false);
        object.Place().AddRect();
        auto& collector = object.Add<T>();
        collector.amountTxt = &object.AddChild("text").Add<Label>();
        object.Add<Listener>();
        object.SetActive(true);
        return collector;
    }
    // Works only for components whose object has a Listener, as those from Make do.
    static int Raised(const Component& component, std::string_view event) {
        const auto& events = component.Object().Get<Listener>()->events;
        return static_cast<int>(std::ranges::count(events, GenerateNameHash(event)));
    }
    static void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.02f) Engine::Frame(0.02f);
    }
};

TEST_F(Collectors, CountToTheirNewValue) {
    auto& gold = Make<Collector>();
    gold.ShowValue(20);
    std::vector<int> told;
    gold.onChange = [&](int value) { told.push_back(value); };
    gold.Collect(100);
    Pass(0.1f);
    EXPECT_GT(gold.GetValue(), 20);
    EXPECT_LT(gold.GetValue(), 120);
    // Applies to the target of 120 and not to the number shown at that moment, so the count ends
    // at 70.
    gold.Collect(-50);
    Pass(2);
    EXPECT_EQ(gold.GetValue(), 70);
    EXPECT_EQ(gold.amountTxt->Text(), "70");
    EXPECT_EQ(told.back(), 70);
    // The sum is 88,888,887. Floats of that size are 8 apart and can't hold this number, so the
    // exact result shows that the value isn't rounded to one on its way.
    gold.Collect(88'888'817);
    Pass(3);
    EXPECT_EQ(told.back(), 88'888'887);
    gold.Collect(-88'888'817);
    Pass(3);
    // Gains of 100 and 88,888,817 make two collect events, and the two losses make two consume
    // events. ShowValue adds none.
    EXPECT_EQ(Raised(gold, "Collector.onCollect"), 2);
    EXPECT_EQ(Raised(gold, "Collector.onConsume"), 2);

    // A straight curve over one second: halfway from 70 to 170 is 120.
    gold.animationCurve.keys = {{0, 0}, {1, 1}};
    gold.Collect(100, ECollectType::animationCurve);
    Pass(0.5f);
    EXPECT_NEAR(gold.GetValue(), 120, 5);

    gold.SetValue(2.5f);
    // The callback gets 2.5 cut down to 2, while the text rounds it up to 3.
    EXPECT_EQ(told.back(), 2);
    EXPECT_EQ(gold.amountTxt->Text(), "3");
    gold.isSigned = true;
    EXPECT_EQ(gold.FormatValue(5), "+5");
    gold.SetFormat("N0");
    // The fraction is dropped, not rounded. isSigned is still set, yet a number format leaves out
    // the plus sign.
    EXPECT_EQ(gold.FormatValue(1234.9f), "1,234");
}

TEST_F(Collectors, TellOnceWhenTheyAreFull) {
    auto& quest = Make<LimitedCollector>();
    Pass(0.1f);
    EXPECT_EQ(quest.CurrentState(), LimitedState::progress);  // without a limit it is never full
    int full = 0;
    quest.onFull = [&] { full++; };
    quest.displayLimit = true;
    quest.SetLimit(10);
    quest.ShowValue(5);
    Pass(0.1f);
    EXPECT_EQ(quest.amountTxt->Text(), "5/10");
    // Reaching 10 fills the collector, and the 3 collected on top must not report it again.
    quest.ShowValue(10);
    quest.Collect(3);
    Pass(1);
    EXPECT_EQ(quest.CurrentState(), LimitedState::full);
    EXPECT_EQ(full, 1);
    EXPECT_EQ(Raised(quest, "LimitedCollector.onFull"), 1);

    quest.showPercentage = true;
    quest.SetOffset(10);
    // The range from offset to limit is empty, so a plain division would be by zero. It counts as
    // complete.
    EXPECT_EQ(quest.FormatValue(0), "100%");  // offset and limit are equal
    quest.showPercentage = false;
    quest.SetLimit(LimitedCollector::Unlimited);
    Pass(0.1f);
    EXPECT_EQ(quest.CurrentState(), LimitedState::max);
    // The value is 13 and the offset 10, which leaves 3. Without a limit the "/10" part is gone
    // too.
    EXPECT_EQ(quest.amountTxt->Text(), "3");
}

// A value of ten, carried by seven particles of up to two each.
TEST_F(Collectors, CountFlyingRewardsWhenTheyArrive) {
    auto& gold = Make<Collector>();
    gold.ShowValue(0);
    SceneObject& object = Scenes::Persistent().AddObject("coins");
    object.SetActive(false);
    object.Add<ParticleSystem>();
    auto& coins = object.Add<EmitToCollector>();
    coins.initialSpeed = 300;
    coins.additionalSpeedPerSec = 1000;
    coins.lerpSpeed.keys = {{0, 5}, {1, 30}};
    coins.quantity.keys = {{0, 7}};
    int collected = 0;
    const auto emit = [&] {
        // The emitter switches itself off after delivering, so it is activated before each use.
        coins.Activate();
        coins.Emit(10, &gold, {400, 300, 0}, [&] { collected++; });
    };
    emit();
    EXPECT_EQ(object.Get<ParticleSystem>()->Particles().size(), 7u);
    Pass(0.1f);
    // The particles are still on their way, and nothing is added before they arrive.
    EXPECT_EQ(gold.GetTargetValue(), 0);
    Pass(3);
    EXPECT_EQ(gold.GetTargetValue(), 10);
    EXPECT_EQ(collected, 1);
    EXPECT_FALSE(coins.Activated());

    emit();
    // Particles that die early must still pay out, so the total rises from 10 to 20 and the
    // callback runs.
    for (Particle& one : object.Get<ParticleSystem>()->Particles()) one.remainingLifetime = 0;  // none arrives
    Pass(0.1f);
    EXPECT_EQ(gold.GetTargetValue(), 20);
    EXPECT_EQ(collected, 2);

    SceneObject& screen = Scenes::Persistent().AddObject("screen");
    emit();
    object.SetParent(&screen);
    // Hiding the parent settles the reward immediately, without another frame, and the emitter
    // detaches itself from the closed screen.
    screen.SetActive(false);  // the player has closed the screen
    EXPECT_EQ(gold.GetTargetValue(), 30);
    EXPECT_EQ(collected, 3);
    EXPECT_FALSE(object.Parent());
}

}  // namespace
}  // namespace Corvane
