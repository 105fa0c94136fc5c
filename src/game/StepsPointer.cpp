// Steps that simulate a player's fingers. A PLACE is a selector, or a point in pixels from the screen's lower left
// corner: 540,900.

#include <algorithm>

#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Screen.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/Hands.h"
#include "game/Steps.h"
#include "game/inspect/Selector.h"
#include "game/inspect/Sight.h"

namespace Korrund {
namespace {

using Kind = InputEvent::Kind;

constexpr int mouse = 0, finger = 1000;  // pointer ids that the device doesn't use

// What a step requires of its object; each value includes the previous ones.
enum class Reach { Seen, ScrolledTo, Touched, Answering };

void Touch(Kind kind, Vec2 point, int pointer = finger) {
    Input::Feed({.kind = kind, .pointer = pointer, .point = point});
}

// What keeps a finger from the object; empty when `point` can be touched.
std::string ObstacleAt(SceneObject& object, Reach reach, Vec2& point) {
    if (!Sight::IsShown(object)) return "is hidden";
    if (reach == Reach::Answering && Sight::IsBlocked(object)) return "takes no input";
    if (reach >= Reach::ScrolledTo && Sight::ScrollIntoView(object)) return "doesn't come to rest in its list";
    const std::optional<Rect> seen = Sight::SeenPart(object);
    if (!seen) return "is out of sight";
    point = seen->Center();
    if (reach < Reach::Touched) return {};
    const std::optional<Vec2> touched = Sight::TouchPoint(object);
    if (!touched) {
        const PointerHit hit = Pointers::FindHit(point);
        return hit.object ? "lies under " + Sight::PathOf(*hit.object) : "takes no taps";
    }
    point = *touched;
    const bool isGrey = Sight::IsGrey(object) || Sight::IsGrey(*Pointers::FindHit(point).object);
    return reach == Reach::Answering && isGrey ? "is grey" : "";
}

Routine FindPlace(std::string place, Reach reach, Vec2* point) {
    if (const std::size_t comma = place.find(','); comma != place.npos && place.find('"') == place.npos) {
        *point = {static_cast<float>(NumberIn(place.substr(0, comma))),
                  static_cast<float>(NumberIn(place.substr(comma + 1)))};
        co_return;
    }
    const Selector selector(place);
    Obstacle obstacle = [&] {
        std::string first;
        for (SceneObject* object : reach == Reach::Seen ? selector.Find() : selector.Seek()) {
            const std::string its = ObstacleAt(*object, reach, *point);
            if (its.empty()) return its;
            // Stays with an object that it has reached or is approaching, instead of going on to the next one.
            const bool isMeant = its == "is grey" || its.starts_with("doesn't");
            if (first.empty() || isMeant) first = Sight::PathOf(*object) + " " + its;
            if (isMeant) break;
        }
        return first.empty() ? "there is no " + place : first;
    };
    co_await WaitWhile(std::move(obstacle));
}

Routine Glide(Vec2 from, Vec2 to, double seconds, int pointer) {
    const double start = Clock::RealTime();
    for (double share = 0; share < 1;) {
        co_await NextFrame();
        share = seconds > 0 ? std::min((Clock::RealTime() - start) / seconds, 1.0) : 1;
        Touch(Kind::Move, from + (to - from) * static_cast<float>(share), pointer);
    }
    co_await NextFrame();
}

// tap PLACE: waits until the object can be tapped, and scrolls to it. A grey button can't.
Routine Tap(Step step) {
    Vec2 point;
    co_await FindPlace(step.written[0], Reach::Answering, &point);
    co_await TapAt(point);
}
STEP("tap", 1, 1, Tap)

// drag PLACE to PLACE in SECONDS
Routine Drag(Step step) {
    if (step.words[1] != "to" || step.words[3] != "in") throw Error("write: drag THIS to THAT in SECONDS");
    const double seconds = NumberIn(step.words[4]);
    Vec2 from, to;
    co_await FindPlace(step.written[0], Reach::Answering, &from);
    co_await FindPlace(step.written[2], Reach::Seen, &to);
    co_await DragBetween(from, to, seconds);
}
STEP("drag", 5, 5, Drag)

// press PLACE: the finger stays down. Unlike a tap it also works on grey or blocked objects.
Routine Press(Step step) {
    if (Pointers::IsPressed(finger)) throw Error("the finger is down already");
    Vec2 point;
    co_await FindPlace(step.written[0], Reach::Touched, &point);
    Touch(Kind::Press, point);
    co_await NextFrame();
}
STEP("press", 1, 1, Press)

// move PLACE [in SECONDS]: moves the finger that is down, or else the mouse.
Routine Move(Step step) {
    const bool isTimed = step.words.size() == 3 && step.words[1] == "in";
    if (step.words.size() > 1 && !isTimed) throw Error("write: move PLACE, or move PLACE in SECONDS");
    const double seconds = isTimed ? NumberIn(step.words[2]) : 0.1;
    Vec2 to;
    co_await FindPlace(step.written[0], Reach::Seen, &to);
    co_await Glide(Input::Position(), to, seconds, Pointers::IsPressed(finger) ? finger : mouse);
}
STEP("move", 1, 3, Move)

Routine Release(Step) {
    if (!Pointers::IsPressed(finger)) throw Error("no finger is down");
    Touch(Kind::Release, Input::Position());
    co_await NextFrame();
}
STEP("release", 0, 0, Release)

// rightclick [PLACE]: with the mouse.
Routine RightClick(Step step) {
    Vec2 point = Input::Position();
    if (!step.words.empty()) co_await FindPlace(step.written[0], Reach::Touched, &point);
    Touch(Kind::RightClick, point, mouse);
    co_await NextFrame();
}
STEP("rightclick", 0, 1, RightClick)

// shiftclick PLACE
Routine ShiftClick(Step step) {
    Vec2 point;
    co_await FindPlace(step.written[0], Reach::Seen, &point);
    Input::Feed({.kind = Kind::Press, .pointer = mouse, .point = point, .shift = true});
    co_await NextFrame();
    Touch(Kind::Release, point, mouse);
    co_await NextFrame();
}
STEP("shiftclick", 1, 1, ShiftClick)

// scroll SELECTOR: scrolls its list until it is visible.
Routine Scroll(Step step) {
    Vec2 point;
    co_await FindPlace(step.written[0], Reach::ScrolledTo, &point);
}
STEP("scroll", 1, 1, Scroll)

// where SELECTOR FILE: writes the position for a real mouse, in pixels from the window's upper left corner.
Routine Where(Step step) {
    Vec2 point;
    co_await FindPlace(step.written[0], Reach::Answering, &point);
    const int x = static_cast<int>(point.x) + (Window::Width() - Screen::Width()) / 2;
    const int y = Screen::Height() - static_cast<int>(point.y);
    WriteFile(step.words[1], std::to_string(x) + " " + std::to_string(y) + "\n");
}
STEP("where", 2, 2, Where)

}  // namespace

Routine TapAt(Vec2 point) {
    Touch(Kind::Press, point);
    co_await NextFrame();
    Touch(Kind::Release, point);
    co_await NextFrame();
}

Routine DragBetween(Vec2 from, Vec2 to, double seconds) {
    Touch(Kind::Press, from);
    co_await Glide(from, to, seconds, finger);
    Touch(Kind::Release, to);
    co_await NextFrame();
}

}  // namespace Korrund
