/*
 * Checks two kinds of state machine: one over enum values, which notifies registered behaviours by
 * state hash, and one over state objects that begin, update and end. The behaviours and states
 * write a trace into the shared string "told", and the tests compare that trace to pin down the
 * exact order of calls. One-shot hooks in them ask for further changes in the middle of a notice.
 * The string is global, so each fixture clears it before use.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Corvane.Runtime/state/ObjectStateMachine.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

ENUM(Look, normal, pressed, disabled)

std::string told;

// A hash can't be turned back into a name, so each known name is hashed and compared. The prefix
// has to match the name "Button" given to the machine. Zero reads as "none" and an unknown hash as
// "?".
std::string LookOf(int hash) {
    for (const EnumEntry& entry : LookEntries)
        if (GenerateNameHash("Button." + std::string(entry.name)) == hash) return std::string(entry.name);
    return hash ? "?" : "none";
}

// Writes "a+normal" on entering and "a-normal" on leaving. A hook is taken out before it is
// called, so it runs once even if it causes another notice. Otherwise a hook that asks for a
// change on leaving would ask again on each following exit.
struct Follower : IStateBehaviour {
    explicit Follower(std::string name, float duration = 0) : name(std::move(name)), duration(duration) {}
    float GetDuration(int) override { return duration; }
    void OnEnterState(int state) override {
        told += name + "+" + LookOf(state) + " ";
        if (onEnter) std::exchange(onEnter, nullptr)();
    }
    void OnExitState(int state) override {
        told += name + "-" + LookOf(state) + " ";
        if (onExit) std::exchange(onExit, nullptr)();
    }
    std::string name;
    float duration;
    std::function<void()> onEnter, onExit;
};

class ValueMachine : public testing::Test {
protected:
    ValueMachine() { told.clear(); }
    std::string Set(Look look) {
        told.clear();
        machine.SetCurrentState(look);
        return told;
    }
    EnumStateMachine<Look> machine{"Button", true, Look::normal};
    Follower a{"a"}, b{"b", 1.5f};
};

TEST_F(ValueMachine, TellsBehavioursThenListeners) {
    EXPECT_THAT(machine.GetSupportedStates(), ElementsAre("Button.normal", "Button.pressed", "Button.disabled"));
    // A blank machine name leaves the state names without a prefix.
    EXPECT_THAT((EnumStateMachine<Look>(" ", true, Look::normal).GetSupportedStates()),
                ElementsAre("normal", "pressed", "disabled"));
    EXPECT_EQ(machine.MaxBehaviourDuration(), 0);
    machine.RegisterBehaviour(a);
    machine.RegisterBehaviour(b);
    // Registering sends the current state at once, and registering again sends nothing.
    machine.RegisterBehaviour(a);
    EXPECT_EQ(told, "a+normal b+normal ");
    EXPECT_EQ(machine.MaxBehaviourDuration(), 1.5f);

    // Listeners are told after the behaviours, when both the previous and the current state are
    // already updated.
    const Subscription listening = machine.onStateChanged.Connect([&] {
        told += std::string(EnumName(machine.PreviousState())) + ">" + std::string(EnumName(machine.CurrentState()));
    });
    EXPECT_EQ(Set(Look::pressed), "a-normal b-normal a+pressed b+pressed normal>pressed");
    // Setting the state that is already current repeats the whole notice. The object machine
    // below, made with false before its initial state, does nothing in that case.
    EXPECT_EQ(Set(Look::pressed), "a-pressed b-pressed a+pressed b+pressed pressed>pressed");
    told.clear();
    // Leaving the list counts as leaving the state, so b gets one last exit. The second call has
    // no effect.
    machine.UnregisterBehaviour(b);
    machine.UnregisterBehaviour(b);
    EXPECT_EQ(told, "b-pressed ");
}

TEST_F(ValueMachine, BehavioursComeAndGoDuringANotice) {
    Follower late("c");
    machine.RegisterBehaviour(a);
    machine.RegisterBehaviour(b);
    // b is removed during the exit round. It still hears its exit exactly once, and no entry after
    // it. The behaviour added during the entry round hears that entry once, not twice.
    a.onExit = [&] { machine.UnregisterBehaviour(b); };
    a.onEnter = [&] { machine.RegisterBehaviour(late); };
    EXPECT_EQ(Set(Look::pressed), "a-normal b-normal a+pressed c+pressed ");
    EXPECT_EQ(Set(Look::normal), "a-pressed c-pressed a+normal c+normal ");
}

TEST_F(ValueMachine, AChangeAskedForInANoticeFollowsTheRunningOne) {
    machine.RegisterBehaviour(a);
    machine.RegisterBehaviour(b);
    // The change to disabled waits until both behaviours have left normal and entered pressed.
    // Without that, b could hear the states in another order than a.
    a.onExit = [&] { machine.SetCurrentState(Look::disabled); };
    EXPECT_EQ(Set(Look::pressed), "a-normal b-normal a+pressed b+pressed a-pressed b-pressed a+disabled b+disabled ");
    // The error reaches the caller of Set, but the change asked for before it is still carried
    // out, so the machine ends in normal and not in pressed.
    a.onExit = [&] {
        machine.SetCurrentState(Look::normal);
        throw Error("in a notice");
    };
    EXPECT_THROW(Set(Look::pressed), Error);
    EXPECT_EQ(machine.CurrentState(), Look::normal);
}

TEST_F(ValueMachine, RefusesAStateNamedTwice) {
    using Machine = StateMachine<int>;
    // One value with two names is an error, while two values that share a name are accepted and
    // listed once.
    EXPECT_THROW(Machine({{1, "one"}, {1, "uno"}}, false, 1), Error);
    EXPECT_THAT(Machine({{1, "same"}, {2, "same"}}, false, 1).GetSupportedStates(), ElementsAre("same"));
    EXPECT_THAT(Machine(
                    {3, 4}, [](int state) { return std::to_string(state); }, false, 3)
                    .GetSupportedStates(),
                ElementsAre("3", "4"));
}

struct App {
    std::string name = "app";
};

// The trace reads "Intro! " when initialized, "Intro( " on beginning and ")Intro " on ending.
// Update writes the name from the context, which shows that the state can reach it.
struct Traced : ObjectState<App> {
    void OnInitialized() override { told += Name() + "! "; }
    void Begin() override {
        told += Name() + "( ";
        if (onBegin) std::exchange(onBegin, nullptr)();
    }
    void Update(float) override { told += Context().name; }
    void End() override {
        told += ")" + Name() + " ";
        if (onEnd) std::exchange(onEnd, nullptr)();
    }
    // Asks the machine that the state belongs to. This also works while that machine is still
    // being constructed and has no usable variable of its own.
    template <class S>
    void Go() {
        Machine().ChangeState<S>();
    }
    std::function<void()> onBegin, onEnd;
};
struct Intro : Traced {};
struct Login : Traced {
    std::string Name() const override { return "login"; }
};
struct Lobby : Traced {};

class ObjectMachine : public testing::Test {
protected:
    ObjectMachine() {
        told.clear();
        // Built after the states exist and "told" is cleared, because construction already writes
        // to the trace. The initial state isn't in the list, so the machine adds it last. Being
        // declared last, the machine is also destroyed before the states and the app.
        machine.emplace(app, std::vector<std::shared_ptr<ObjectState<App>>>{login, lobby}, false, intro);
    }
    template <class S>
    std::string Change() {
        told.clear();
        machine->ChangeState<S>();
        return told;
    }
    App app;
    std::shared_ptr<Intro> intro = std::make_shared<Intro>();
    std::shared_ptr<Login> login = std::make_shared<Login>();
    std::shared_ptr<Lobby> lobby = std::make_shared<Lobby>();
    std::optional<ObjectStateMachine<App>> machine;
};

TEST_F(ObjectMachine, BeginsTheInitialStateWhileItIsMade) {
    EXPECT_EQ(told, "login! Lobby! Intro! Intro( ");
    EXPECT_EQ(machine->CurrentState(), intro.get());
    EXPECT_FALSE(machine->PreviousState() || machine->NextState());

    told.clear();
    // The hook fires inside the constructor of "moved", which has to finish with Lobby as its
    // current state. Both states also belong to the fixture's machine, and Go reaches the one that
    // initialized them last.
    intro->onBegin = [&] { intro->Go<Lobby>(); };
    const ObjectStateMachine<App> moved(app, {lobby}, false, intro);
    EXPECT_EQ(told, "Lobby! Intro! Intro( )Intro Lobby( ");
    EXPECT_EQ(moved.CurrentState(), lobby.get());
}

TEST_F(ObjectMachine, ListenersSeeTheNewStateBeforeTheOldOneEnds) {
    const Subscription listening =
        machine->onStateChanged.Connect([&] { told += "now " + machine->CurrentState()->Name() + " "; });
    // The listener runs between the switch and the end of the old state, so "now login" stands
    // before ")Intro".
    EXPECT_EQ(Change<Login>(), "now login )Intro login( ");
    EXPECT_EQ(Change<Login>(), "");
    told.clear();
    machine->Update(0.1f);
    EXPECT_EQ(told, "app");
}

TEST_F(ObjectMachine, NestedChangesRunInTheOrderAskedFor) {
    // The change asked for while Intro ends waits until login has begun. Login is therefore
    // entered and left again on the way to Lobby.
    intro->onEnd = [&] { intro->Go<Lobby>(); };
    EXPECT_EQ(Change<Login>(), ")Intro login( )login Lobby( ");
    lobby->onEnd = [&] { lobby->Go<Login>(); };
    // Lobby's end has already queued login when Intro begins and asks for Lobby. Go called from
    // Begin works through the queue before it returns: Intro gives way to login, login to Lobby,
    // and only then is "back" written.
    intro->onBegin = [&] {
        intro->Go<Lobby>();
        told += "back ";
    };
    EXPECT_EQ(Change<Intro>(), ")Lobby Intro( )Intro login( )login Lobby( back ");
}

TEST_F(ObjectMachine, RefusesWhatItDoesNotKnow) {
    struct Stranger : Traced {};
    // An unknown type, a second state of a known type and a null state each throw, and the machine
    // stays in Intro.
    EXPECT_THROW(machine->ChangeState<Stranger>(), Error);
    EXPECT_THROW(machine->AddState(std::make_shared<Login>()), Error);
    EXPECT_THROW(machine->SetCurrentState(nullptr), Error);
    EXPECT_EQ(machine->CurrentState(), intro.get());
}

}  // namespace
}  // namespace Corvane
