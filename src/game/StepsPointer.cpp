// Steps that do what a player's fingers do. Objects are named by their id, or by "view/id" where several have the same;
// points are pixels of the screen from its lower left corner: 540,900.

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Scenes.h"
#include "Engine/ScreenPoint.h"
#include "base/Error.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

using Corvane::Error;
using Corvane::Input;
using Corvane::NextFrame;
using Corvane::Pointers;
using Corvane::Routine;
using Corvane::SceneObject;
using Corvane::Vec2;
using Kind = Corvane::InputEvent::Kind;

constexpr int finger = 1000;  // none of the device's

bool HasName(const SceneObject* object, std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) return object->Name() == path;
    if (object->Name() != path.substr(slash + 1)) return false;
    while ((object = object->Parent()))
        if (HasName(object, path.substr(0, slash))) return true;
    return false;
}

// The middle of the object, when a finger there would reach it.
std::optional<Vec2> FindTouchable(const SceneObject& object, std::string_view path) {
    if (!object.IsActive()) return std::nullopt;
    Corvane::Canvas* canvas = HasName(&object, path) ? object.GetInParents<Corvane::Canvas>() : nullptr;
    if (canvas) {
        const Vec2 middle = object.Place().GetRect().Center();
        const Vec2 point = Corvane::ElementToScreen(object.Place(), middle, canvas->EventCamera());
        const Corvane::PointerHit hit = Pointers::FindHit(point);
        if (hit.object && hit.object->IsAtOrBelow(object)) return point;
    }
    for (std::size_t i = 0; i < object.ChildCount(); i++)
        if (const std::optional<Vec2> point = FindTouchable(object.Child(i), path)) return point;
    return std::nullopt;
}

std::optional<Vec2> FindPlace(const std::string& place) {
    if (const std::size_t comma = place.find(','); comma != place.npos)
        return Vec2{static_cast<float>(NumberIn(place.substr(0, comma))),
                    static_cast<float>(NumberIn(place.substr(comma + 1)))};
    for (const auto& scene : Corvane::Scenes::Open())
        for (const auto& root : scene->Roots())
            if (const std::optional<Vec2> point = FindTouchable(*root, place)) return point;
    return std::nullopt;
}

Routine WaitForPlace(std::string place) {
    std::function<bool()> there = [place] { return FindPlace(place).has_value(); };
    co_await WaitUntil(std::move(there), place + " can't be touched");
}

void Touch(Kind kind, Vec2 point) {
    Input::Feed({.kind = kind, .pointer = finger, .point = point});
}

Routine Tap(Step step) {
    co_await WaitForPlace(step.words[0]);
    const Vec2 point = *FindPlace(step.words[0]);
    Touch(Kind::Press, point);
    co_await NextFrame();
    Touch(Kind::Release, point);
    co_await NextFrame();
}
STEP("tap", 1, 1, Tap)

// drag card1 to 540,900 in 0.4
Routine Drag(Step step) {
    if (step.words[1] != "to" || step.words[3] != "in") throw Error("write: drag THIS to THAT in SECONDS");
    const double seconds = NumberIn(step.words[4]);
    co_await WaitForPlace(step.words[0]);
    co_await WaitForPlace(step.words[2]);
    const Vec2 from = *FindPlace(step.words[0]), way = *FindPlace(step.words[2]) - from;
    const double start = Corvane::Clock::RealTime();
    Touch(Kind::Press, from);
    for (double share = 0; share < 1;) {
        co_await NextFrame();
        share = seconds > 0 ? std::min((Corvane::Clock::RealTime() - start) / seconds, 1.0) : 1;
        Touch(Kind::Move, from + way * static_cast<float>(share));
    }
    co_await NextFrame();
    Touch(Kind::Release, from + way);
    co_await NextFrame();
}
STEP("drag", 5, 5, Drag)

Routine Type(Step step) {
    std::function<bool()> focused = [] { return Input::Focus() != nullptr; };
    co_await WaitUntil(std::move(focused), "no field has the focus");
    Input::Feed({.kind = Kind::Text, .text = step.words[0]});
    co_await NextFrame();
}
STEP("type", 1, 1, Type)

Routine Back(Step) {
    Input::Feed({.kind = Kind::KeyDown, .key = Corvane::Key::Back});
    co_await NextFrame();
}
STEP("back", 0, 0, Back)

}  // namespace
}  // namespace Korrund
