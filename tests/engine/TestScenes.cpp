#include <gtest/gtest.h>

#include "Engine/Engine.h"
#include "Engine/Reply.h"
#include "Engine/Routine.h"
#include "Engine/Scenes.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

std::string calls;

struct Named {
    virtual ~Named() = default;
    virtual std::string Says() const = 0;
};

class Probe : public Component, public Named {
public:
    explicit Probe(std::string name) : name(std::move(name)) {}
    std::string Says() const override { return name; }

    void Created() { calls += name + "+ "; }
    void Enabled() { calls += name + "on "; }
    void Started() { calls += name + "first "; }
    void Update() {
        calls += name + " ";
        if (onUpdate) onUpdate();
    }
    void Disabled() { calls += name + "off "; }
    void Destroyed() { calls += name + "- "; }

    std::string name;
    std::function<void()> onUpdate;
};

class EngineTest : public testing::Test {
protected:
    EngineTest() { calls.clear(); }
    ~EngineTest() override { Engine::Reset(); }
    std::string Frame() {
        calls.clear();
        Engine::Frame(0.1f);
        return calls;
    }
    SceneObject& root = Scenes::Persistent().AddObject("root");
};

TEST_F(EngineTest, HooksComeInOrder) {
    SceneObject& hidden = root.AddChild("hidden");
    hidden.SetActive(false);
    hidden.Add<Probe>("b");
    root.Add<Probe>("a");
    EXPECT_EQ(calls, "a+ aon ");
    EXPECT_EQ(Frame(), "afirst a ");
    hidden.SetActive(true);
    EXPECT_EQ(calls, "afirst a b+ bon ");
    EXPECT_EQ(Frame(), "bfirst a b ");
    root.Destroy();
    EXPECT_EQ(Frame(), "a b aoff boff a- b- ");
}

TEST_F(EngineTest, ComponentsCanBeAddedAndDisabledDuringAnUpdate) {
    Probe& first = root.Add<Probe>("a");
    Probe& second = root.Add<Probe>("b");
    bool done = false;
    first.onUpdate = [&] {
        if (std::exchange(done, true)) return;
        second.SetEnabled(false);
        root.Add<Probe>("c");
        throw Error("reported, and the frame goes on");
    };
    EXPECT_EQ(Frame(), "afirst bfirst a boff c+ con cfirst ");
    EXPECT_EQ(Frame(), "a c ");
    second.SetEnabled(true);
    EXPECT_EQ(Frame(), "a c b ");
}

TEST_F(EngineTest, ReferencesEndWithTheDestroyHook) {
    SceneObject& object = root.AddChild("x");
    const Ref<Probe> probe = &object.Add<Probe>("x");
    const Ref<Named> named = probe;
    const Ref<SceneObject> held = &object;
    object.Destroy();
    EXPECT_EQ(named->Says(), "x");
    Engine::Frame(0.1f);
    EXPECT_FALSE(probe || named || held);
    EXPECT_THROW(named->Says(), Error);
}

TEST_F(EngineTest, LoadingASceneReplacesAllButKeptScenes) {
    Scenes::SetBuilder([](Scene& scene) { scene.AddObject("in " + scene.Name()).Add<Probe>(scene.Name()); });
    const Ref<Scene> first = &Scenes::Load("one", LoadMode::Replace);
    Scenes::KeepAcrossLoads(first->AddObject("kept"));
    Scenes::Load("two", LoadMode::Add);
    Scenes::Load("three", LoadMode::Replace);
    Engine::Frame(0.1f);
    EXPECT_FALSE(first);
    EXPECT_FALSE(Scenes::Find("two"));
    EXPECT_TRUE(Scenes::Find("three"));
    EXPECT_EQ(Scenes::Persistent().Roots().back()->Name(), "kept");
}

Routine Inner() {
    calls += "in ";
    co_await NextFrame();
    throw Error("inner");
}

Routine Outer() {
    calls += "start ";
    co_await Seconds(0.15);
    try {
        co_await Inner();
    } catch (const Error& error) {
        calls += error.what();
    }
    co_await EndOfFrame();
    calls += " end";
}

TEST_F(EngineTest, RoutinesWaitAndPassErrorsOn) {
    Probe& owner = root.Add<Probe>("");
    const RoutineHandle handle = owner.StartRoutine(Outer());
    std::string seen = calls.substr(calls.find("start"));
    for (int frame = 1; frame <= 3; frame++) {
        EXPECT_TRUE(handle.Running());
        seen += std::to_string(frame) + Frame();
    }
    EXPECT_EQ(seen, "start 1first  2 in 3 inner end");
    EXPECT_FALSE(handle.Running());
}

Routine Take(Reply<std::string> reply, std::string* taken) {
    try {
        *taken += co_await reply;
    } catch (const Error& error) {
        *taken += std::string("no: ") + error.what();
    }
}

TEST_F(EngineTest, RoutinesTakeTheFirstReply) {
    const Reply<std::string> good, bad;
    std::string fromGood, fromBad;
    Probe& owner = root.Add<Probe>("");
    owner.StartRoutine(Take(good, &fromGood));
    bad.Failure()("offline"), bad.Success()("?");
    owner.StartRoutine(Take(bad, &fromBad));
    good.Success()("a token"), good.Failure()("?");
    EXPECT_EQ(fromGood, "a token");
    EXPECT_EQ(fromBad, "no: offline");
}

Routine Count() {
    for (;;) {
        calls += "n";
        co_await NextFrame();
    }
}

TEST_F(EngineTest, RoutinesEndWithTheirObject) {
    SceneObject& object = root.AddChild("x");
    object.Add<Probe>("").StartRoutine(Count());
    EXPECT_EQ(Frame(), "first  n");
    object.SetActive(false);
    EXPECT_EQ(Frame(), "");
    object.Get<Probe>()->StartRoutine(Count());  // a routine can be started on an inactive object
    object.Destroy();
    EXPECT_EQ(Frame(), "n- ");
    EXPECT_EQ(Frame(), "");
}

}  // namespace
}  // namespace Corvane
