/*
 * Feeds presses, moves and releases of a finger to areas on a canvas and compares the order of the
 * calls their components receive. An Area makes an object hittable; the listeners beside it append
 * the object's name and the call to told. Further tests cover which object lies on top, messages
 * sent by a method's name, and key input that goes to the focused component. The areas are 200 ×
 * 200 around their middle, so two at x 200 and 600 don't touch.
 */
#include <gmock/gmock.h>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Input/PointerTarget.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "base/Value.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

// Shared by the listeners of all tests, so the fixture's constructor empties it.
std::vector<std::string> told;

class Area : public Component, public PointerTarget {};

class Listener : public Component {
public:
    void OnPointerEnter(PointerEvent&) { Tell("enter"); }
    void OnPointerExit(PointerEvent&) { Tell("exit"); }

protected:
    void Tell(const std::string& what) { told.push_back(Object().Name() + " " + what); }
};

class PressListener : public Listener {
public:
    void OnPointerDown(PointerEvent&) { Tell("down"); }
    void OnPointerUp(PointerEvent&) { Tell("up"); }
    void OnPointerClick(PointerEvent&) { Tell("click"); }
};

class DragListener : public Listener {
public:
    void OnBeginDrag(PointerEvent&) { Tell("begin"); }
    void OnDrag(PointerEvent&) { Tell("drag"); }
    void OnEndDrag(PointerEvent&) { Tell("end"); }
};

class DropListener : public Component {
public:
    void OnDrop(PointerEvent&) { told.push_back(Object().Name() + " drop"); }
};

// Forwards a drag to another object.
class Detour : public Component {
public:
    Ref<SceneObject> to;
    void OnBeginDrag(PointerEvent& event) {
        // Later drag calls of this gesture go to the new object. The begin has already come here,
        // so it's passed on by hand.
        event.drag = to;
        Pointers::Send(*to, &PointerHandlers::OnBeginDrag, event);
    }
};

class PointerTest : public testing::Test {
protected:
    PointerTest() {
        Screen::SetSize(1080, 1920);
        told.clear();
        canvas.Add<Canvas>();
    }
    ~PointerTest() override { Engine::Reset(); }

    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");

    // Creates an area of 200 × 200 on the screen.
    SceneObject& Make(SceneObject& parent, const std::string& name, Vec2 middle) {
        SceneObject& object = parent.AddChild(name);
        object.Place().SetSize({200, 200});
        object.Place().SetPosition({middle.x, middle.y, 0});
        object.Add<Area>();
        return object;
    }
    Finger finger;
    using Kind = InputEvent::Kind;
};

TEST_F(PointerTest, ATapIsAClickUnlessItEndsElsewhere) {
    Make(canvas, "a", {200, 200}).Add<PressListener>();
    Make(canvas, "b", {600, 200}).Add<PressListener>();
    finger.Press({200, 200});
    finger.Release({210, 200});
    // The release at 210 is still within a, which reaches from 100 to 300. Lifting the finger also
    // ends the hover, hence the exit.
    EXPECT_THAT(told, ElementsAre("a enter", "a down", "a up", "a click", "a exit"));
    told.clear();
    finger.Press({200, 200});
    finger.Release({600, 200});
    // The finger enters b before the up, yet the up goes to a, where the press began, and there's
    // no click.
    EXPECT_THAT(told, ElementsAre("a enter", "a down", "a exit", "b enter", "a up", "b exit"));
}

TEST_F(PointerTest, WithoutMultiTouchASecondFingerDoesNotCount) {
    Make(canvas, "a", {200, 200}).Add<PressListener>();
    Make(canvas, "b", {600, 200}).Add<PressListener>();
    Input::SetMultiTouch(false);
    const Finger second{2};
    finger.Press({200, 200});
    // The second finger is ignored while the first is down, and so is its release. Its next press,
    // with the first one gone, counts.
    second.Press({600, 200});
    finger.Release({200, 200});
    second.Release({600, 200});
    second.Press({600, 200});
    EXPECT_THAT(told, ElementsAre("a enter", "a down", "a up", "a click", "a exit", "b enter", "b down"));
}

class Switch : public Component {
public:
    void OnPointerDown(PointerEvent&) { Input::SetOn(false); }
};

TEST_F(PointerTest, AHandlerMaySwitchTheInputOff) {
    SceneObject& a = Make(canvas, "a", {200, 200});
    a.Add<PressListener>();
    a.Add<Switch>();
    finger.Tap({200, 200});
    // The press ends without a click, and exit comes before up, unlike in a completed tap.
    EXPECT_THAT(told, ElementsAre("a enter", "a down", "a exit", "a up"));
    // The switch is set back for the tests that follow.
    Input::SetOn(true);
}

// A button in a list: a short movement is a tap, a long one scrolls the list.
TEST_F(PointerTest, ADragTakesThePressAway) {
    SceneObject& list = Make(canvas, "list", {500, 500});
    list.Add<DragListener>();
    Make(list, "button", {500, 500}).Add<PressListener>();
    Make(canvas, "slot", {500, 1000}).Add<DropListener>();
    finger.Press({500, 500});
    finger.Move({500, 505});
    EXPECT_THAT(told, ElementsAre("button enter", "list enter", "button down"));
    told.clear();
    // 50 units are enough for a drag where 5 were not. The list begins, and the button gets its up
    // without a click. At the release, the slot hears the drop before the list hears the end.
    finger.Move({500, 550});
    finger.Release({500, 1000});
    EXPECT_THAT(told, ElementsAre("list begin", "button up", "list drag", "button exit", "list exit", "list drag",
                                  "slot drop", "list end"));
}

TEST_F(PointerTest, WhatTheSystemTakesAwayIsNotDropped) {
    Make(canvas, "card", {500, 500}).Add<DragListener>();
    Make(canvas, "slot", {500, 1000}).Add<DropListener>();
    finger.Press({500, 500});
    finger.Move({500, 1000});
    told.clear();
    // The finger is over the slot, but a cancel only ends the drag. The release after it finds no
    // gesture.
    Input::Feed({.kind = Kind::Cancel});
    finger.Release({500, 1000});
    EXPECT_THAT(told, ElementsAre("card end"));
}

TEST_F(PointerTest, AHandlerMayHandTheGestureOn) {
    Make(canvas, "list", {900, 900}).Add<DragListener>();
    // The finger never touches the list, which lies at 800 to 1000; what it hears comes through
    // the detour.
    Make(canvas, "card", {500, 500}).Add<Detour>().to = canvas.FindBelow("list");
    finger.Press({500, 500});
    finger.Move({500, 600});
    finger.Release({500, 600});
    EXPECT_THAT(told, ElementsAre("list begin", "list drag", "list end"));
}

TEST_F(PointerTest, TheTopmostOpenTargetIsHit) {
    SceneObject& below = Make(canvas, "below", {500, 500});
    SceneObject& above = Make(canvas, "above", {500, 500});
    const auto hit = [] {
        const PointerHit found = Pointers::FindHit({500, 500});
        return found.object ? found.object->Name() : "nothing";
    };
    EXPECT_EQ(hit(), "above");
    auto& unseen = canvas.AddChild("unseen");
    unseen.Place().Fill();
    // Covers the whole canvas as the last child, but being hidden it stops nothing.
    unseen.Add<Panel>().SetHidden(true);
    EXPECT_EQ(hit(), "above");
    auto& group = above.Add<CanvasGroup>();
    group.blocksRaycasts = false;
    EXPECT_EQ(hit(), "below");
    // Lies inside above, whose group lets pointers through, but doesn't follow that group and is
    // hit.
    Make(above, "within", {500, 500}).Add<CanvasGroup>().ignoreParentGroups = true;
    EXPECT_EQ(hit(), "within");
    auto& popup = below.Add<Canvas>();
    // A canvas of its own with a higher order beats the order of the siblings.
    popup.overrideSorting = true;
    popup.sortingOrder = 5;
    EXPECT_EQ(hit(), "below");
    below.SetActive(false);
    above.SetActive(false);
    EXPECT_EQ(hit(), "nothing");
    EXPECT_FALSE(Pointers::FindHit({-1, 500}).object);
}

class Counter : public Component {
public:
    int count = 0;
    std::string text;
    void Count() { count++; }
    void Add(int number) { count += number; }
    void Say(const std::string& words) { text = words; }
    MESSAGES(Count, Add)
};
class TalkingCounter : public Counter {
public:
    // Takes in the names of the base class, so Count and Add are found here too.
    MESSAGES_FROM(Counter, Say)
};

TEST_F(PointerTest, MessagesReachComponentsByName) {
    auto& counter = canvas.Add<TalkingCounter>();
    EXPECT_TRUE(canvas.Send("Count"));
    EXPECT_TRUE(canvas.Send("Add", 41));
    EXPECT_TRUE(canvas.Send("Say", "done"));
    EXPECT_FALSE(canvas.Send("Shout"));
    EXPECT_EQ(counter.count, 42);
    EXPECT_EQ(counter.text, "done");
}

class Field : public Component, public KeyTarget {
public:
    std::string text;
    void OnPointerClick(PointerEvent&) { Input::SetFocus(this); }
    void OnInput(const InputEvent& event) override { text += event.text; }
    void OnFocusLost() override { text += "."; }
};

TEST_F(PointerTest, KeysGoToTheFocusAndTheBackKeyTakesItAway) {
    auto& field = Make(canvas, "field", {500, 500}).Add<Field>();
    const auto type = [] { Input::Feed({.kind = Kind::Text, .text = "Mira"}); };
    const auto back = [] { Input::Feed({.kind = Kind::KeyDown, .key = Key::Back}); };
    // Nothing has the focus yet, so this text is lost.
    type();
    finger.Press({500, 500});
    finger.Release({500, 500});
    type();
    // The first back is used up by the focus: the field writes its full stop and BackPressed stays
    // false. The second finds no focus and counts for one frame.
    back();
    Engine::Frame(0);
    EXPECT_EQ(field.text, "Mira.");
    EXPECT_FALSE(Input::BackPressed());
    back();
    Engine::Frame(0);
    EXPECT_TRUE(Input::BackPressed());
    Engine::Frame(0);
    EXPECT_FALSE(Input::BackPressed());
}

}  // namespace
}  // namespace Corvane
