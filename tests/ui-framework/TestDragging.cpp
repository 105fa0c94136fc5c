/*
 * Drives drags, drops and taps with simulated fingers. The fixture builds a canvas with a hand
 * that holds two elements, and an empty space that the card moves into while it is dragged. Finger
 * calls act at once, while glides and button movements need frames, so it matters where a test
 * calls Engine::Frame. The tests then compare parents, positions and the order of callbacks.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Corvane.Runtime/ui/pointer/DropReceiver.h"
#include "Corvane.Runtime/ui/pointer/Forwarding.h"
#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

class Bin : public DropReceiver {
public:
    std::size_t Over() const { return OverObjects().size(); }
};

// Records the drag calls as letters, so that one string shows both their order and their number.
class Taker : public Component {
public:
    std::string told;
    void OnBeginDrag(PointerEvent&) { told += 'b'; }
    void OnDrag(PointerEvent&) { told += 'd'; }
    void OnEndDrag(PointerEvent&) { told += 'e'; }
};

class Dragging : public testing::Test {
protected:
    ~Dragging() override { Engine::Reset(); }

    // The middle is a position on the canvas, not relative to the parent: the card at x = 300 lies
    // inside the hand, which spans 0 to 1000. The minimum size is switched off so that a press
    // hits exactly the given size.
    static SceneObject& Make(SceneObject& parent, const std::string& name, Vec2 middle, Vec2 size = {200, 200}) {
        SceneObject& object = parent.AddChild(name);
        object.Place().SetSize(size);
        object.Place().SetPosition({middle.x, middle.y, 0});
        object.Add<RaycastTarget>().ensureMinSize = false;
        return object;
    }
    Vec2 At(const SceneObject& object) const {
        const Vec3 place = object.Place().Position();
        return {place.x, place.y};
    }

    static SceneObject& MakeCanvas() {
        Screen::SetSize(1080, 1920);
        SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
        canvas.Add<Canvas>();
        return canvas;
    }

    // The order of these members matters: a parent must exist before its children, and the card is
    // added before its neighbour, which gives it sibling index 0.
    SceneObject& canvas = MakeCanvas();
    SceneObject& hand = Make(canvas, "hand", {500, 300}, {1000, 300});
    SceneObject& card = Make(hand, "card", {300, 300});
    SceneObject& neighbour = Make(hand, "neighbour", {600, 300});
    SceneObject& space = canvas.AddChild("space");
    Finger finger;

    Draggable& MakeDraggable() {
        card.Add<CanvasGroup>();
        auto& draggable = card.Add<Draggable>();
        draggable.dragSpace = &space;
        return draggable;
    }
};

TEST_F(Dragging, AnElementThatNoReceiverAcceptsGlidesBack) {
    MakeDraggable();
    finger.Press({310, 300});
    finger.Move({400, 800});
    // The card keeps the distance to the finger from the moment of the press. It was taken 10 to
    // the right of its middle, so a finger at 400 puts it at 390.
    EXPECT_EQ(At(card), (Vec2{390, 800}));
    EXPECT_EQ(card.Parent(), &space);

    const Finger second{2};  // a second finger must not take over the drag
    second.Press({390, 800});
    second.Move({100, 100});
    second.Release({100, 100});
    EXPECT_EQ(At(card), (Vec2{390, 800}));

    finger.Release({400, 800});
    // The release only starts the glide. The card stays in the drag space until it arrives, and
    // then returns to its old parent and index.
    EXPECT_EQ(card.Parent(), &space);
    for (int i = 0; i < 100; i++) Engine::Frame(0.02f);
    EXPECT_EQ(card.Parent(), &hand);
    EXPECT_EQ(card.SiblingIndex(), 0u);
    EXPECT_NEAR(At(card).x, 300, 0.01f);
    EXPECT_NEAR(At(card).y, 300, 0.01f);
}

TEST_F(Dragging, AnElementCanBePickedUpAgainOnItsWayBack) {
    auto& draggable = MakeDraggable();
    finger.Press({310, 300});
    finger.Move({400, 800});
    finger.Release({400, 800});
    Engine::Frame(0.02f);
    const Vec2 grabbed = At(card) + Vec2{20, 30};
    // After one frame the card must still be well above the hand, which ends at y = 450. Otherwise
    // the press below would not test a card in flight.
    ASSERT_GT(grabbed.y, 600);
    finger.Press(grabbed);
    Engine::Frame(0.02f);
    finger.Move({700, 700});
    EXPECT_TRUE(draggable.IsDragging());
    // The new grip of (20, 30) counts, not the one from the first press: 700 - 20 and 700 - 30.
    // The frame between press and move must not let the glide carry the card away from the finger.
    EXPECT_NEAR(At(card).x, 680, 0.1f);
    EXPECT_NEAR(At(card).y, 670, 0.1f);
    finger.Release({700, 700});
    for (int i = 0; i < 100; i++) Engine::Frame(0.02f);
    EXPECT_EQ(card.Parent(), &hand);
    EXPECT_NEAR(At(card).y, 300, 0.01f);
}

TEST_F(Dragging, AReceiverAcceptsBeforeItNotifiesListeners) {
    auto& draggable = MakeDraggable();
    auto& bin = Make(canvas, "bin", {500, 1000}).Add<Bin>();
    std::vector<std::string> told;
    Subscriptions all;
    all += draggable.onDropValidated.Connect([&] { told.push_back("accepted"); });
    all += bin.onDropEvent.Connect([&] { told.push_back("dropped"); });
    finger.Press({300, 300});
    finger.Move({300, 600});
    finger.Move({500, 1000});
    EXPECT_EQ(bin.StateMachine()->CurrentState(), DropReceiverState::Over);
    EXPECT_EQ(bin.Over(), 1u);
    finger.Release({500, 1000});
    EXPECT_THAT(told, ElementsAre("accepted", "dropped"));
    // After an accepted drop the card is back in the hand without a frame, unlike the glide after
    // a rejected one.
    EXPECT_EQ(card.Parent(), &hand);
    EXPECT_EQ(bin.Over(), 0u);
}

TEST_F(Dragging, ADragWhoseFingerIsGoneEnds) {
    auto& draggable = MakeDraggable();
    PointerEvent lost;
    // No finger with this number is down, so the drag has no finger from the start. With
    // DROP_INVALID off it goes on regardless; with it on, the next frame ends it. The flag is
    // static and outlives the test, which leaves it on.
    lost.pointer = 7;
    draggable.OnBeginDrag(lost);
    Draggable::DROP_INVALID = false;
    Engine::Frame(0.02f);
    EXPECT_TRUE(draggable.IsDragging());
    Draggable::DROP_INVALID = true;
    Engine::Frame(0.02f);
    EXPECT_FALSE(draggable.IsDragging());
}

TEST_F(Dragging, AForwardedTapPressesTheTarget) {
    // The button lies far from the press at (300, 300), so the press can reach it only through the
    // forwarder on the card.
    auto& button = Make(canvas, "button", {900, 1800}).Add<Button>();
    auto& forwarder = card.Add<InteractionForwarder>();
    int clicks = 0, forwarded = 0;
    Subscriptions all;
    all += button.onClick.Connect([&] { clicks++; });
    all += forwarder.onClick.Connect([&] { forwarded++; });
    forwarder.SetTarget(&button.Object(), true);
    finger.Press({300, 300});
    EXPECT_EQ(button.StateMachine()->CurrentState(), ButtonState::pressed);
    finger.Release({300, 300});
    EXPECT_EQ(button.StateMachine()->CurrentState(), ButtonState::normal);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(forwarded, 1);
}

TEST_F(Dragging, AButtonWithoutAPlateGoesDownAsAWhole) {
    auto& button = card.Add<Button>();
    const auto heightAfter = [&](int frames) {
        for (int i = 0; i < frames; i++) Engine::Frame(0.02f);
        return card.Place().Shift().y;
    };
    finger.Press({300, 300});
    // Five frames of 0.02 are enough for the whole way down to -8.
    EXPECT_FLOAT_EQ(heightAfter(5), -8);
    finger.Release({300, 300});
    EXPECT_FLOAT_EQ(heightAfter(10), 0);
    finger.Press({300, 300});
    EXPECT_LT(heightAfter(1), 0);
    button.Object().SetActive(false);  // during the movement
    button.Object().SetActive(true);
    // Switching the object off in the middle of the movement must not leave it pressed down, so it
    // ends at 0 again.
    EXPECT_FLOAT_EQ(heightAfter(5), 0);
}

TEST_F(Dragging, ADragGoesToTheListOfItsDirection) {
    auto& vertical = canvas.AddChild("vertical").Add<Taker>();
    auto& horizontal = canvas.AddChild("horizontal").Add<Taker>();
    auto& forwarding = card.Add<DragForwarding>();
    forwarding.verticalForward = &vertical.Object();
    const auto drag = [&](Vec2 way) {
        vertical.told = horizontal.told = "";
        finger.Press({300, 300});
        finger.Move(Vec2{300, 300} + way);
        finger.Release(Vec2{300, 300} + way);
        return vertical.told + "|" + horizontal.told;
    };
    EXPECT_EQ(drag({100, 20}), "bde|");  // there is no other scroll area
    forwarding.horizontalForward = &horizontal.Object();
    EXPECT_EQ(drag({100, 20}), "|bde");
    // Both directions are equally long here, and the tie goes to the vertical target.
    EXPECT_EQ(drag({-60, 60}), "bde|");
}

TEST_F(Dragging, SmallTargetsAreAsLargeAsAFinger) {
    RaycastTarget::SetMinSize(120);
    SceneObject& small = Make(canvas, "small", {500, 1000}, {40, 200});
    small.Get<RaycastTarget>()->ensureMinSize = true;
    const auto hit = [](Vec2 point) { return Pointers::FindHit(point).object.Get(); };
    // The target is 40 wide and centred on 500. Widened to 120 it spans 440 to 560, so 445 hits
    // and 435 misses. Its height of 200 is above the minimum and stays, which is why 1105 misses.
    EXPECT_EQ(hit({445, 1000}), &small);
    EXPECT_EQ(hit({435, 1000}), nullptr);
    EXPECT_EQ(hit({500, 1105}), nullptr);
    canvas.Get<Canvas>()->mode = Canvas::Mode::World;  // on a world canvas, the minimum size doesn't apply
    EXPECT_EQ(hit({445, 1000}), nullptr);
    EXPECT_EQ(hit({485, 1000}), &small);
    // Zero does not remove the minimum but selects the default of 180. The value is static, so
    // this also undoes the 120 from above.
    RaycastTarget::SetMinSize(0);
    EXPECT_EQ(RaycastTarget::MinSize(), 180);
}

}  // namespace
}  // namespace Corvane
