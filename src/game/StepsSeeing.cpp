// Steps that examine the screen. All of them wait until their condition holds.

#include <algorithm>
#include <cstdio>

#include "Engine/Drawing/Drawing.h"
#include "Engine/Input/Selectable.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/GlyphAtlas.h"
#include "base/Error.h"
#include "game/Steps.h"
#include "game/inspect/Selector.h"
#include "game/inspect/Sight.h"
#include "game/inspect/ViewCheck.h"

namespace Korrund {
namespace {

// returns the reason why an object doesn't qualify; empty: it does
using Objection = std::function<std::string(const SceneObject&)>;

// Ends when one of the objects qualifies.
Routine WaitForOne(std::string name, Objection objection) {
    const Selector selector(name);
    Obstacle obstacle = [&] {
        std::string all;
        for (const SceneObject* object : selector.Find()) {
            const std::string its = objection(*object);
            if (its.empty()) return its;
            all += (all.empty() ? "" : "; ") + Sight::PathOf(*object) + " " + its;
        }
        return all.empty() ? "there is no " + name : all;
    };
    co_await WaitWhile(std::move(obstacle));
}

// wait SELECTOR: until it is open and takes input. Then the topmost screen is checked.
Routine Wait(Step step) {
    Objection closed = [](const SceneObject& object) {
        return !Sight::IsShown(object) ? "is hidden" : Sight::IsBlocked(object) ? "takes no input" : "";
    };
    co_await WaitForOne(step.written[0], std::move(closed));
    co_await CheckViews();
}
STEP("wait", 1, 1, Wait)

Objection UnlessItSays(const std::string& wanted) {
    return [wanted](const SceneObject& object) {
        const std::optional<std::string> own = Sight::TextOf(object);
        const std::vector<std::string> texts = own ? std::vector{*own} : Sight::TextsIn(object);
        if (std::ranges::count(texts, wanted)) return std::string();
        std::string says = texts.empty() ? "says nothing" : "says";
        for (const std::string& text : texts) says += " \"" + text + "\"";
        return says;
    };
}

Objection UnlessItIs(const std::string& state) {
    if (state == "grey") return [](const SceneObject& object) { return Sight::IsGrey(object) ? "" : "isn't grey"; };
    if (state != "on" && state != "off") throw Error("the state must be grey, on or off");
    return [on = state == "on"](const SceneObject& object) {
        const auto* toggle = object.GetInParents<Toggle>();
        if (!toggle) toggle = object.GetInChildren<Toggle>();
        return !toggle ? "is no switch" : toggle->IsOn() == on ? "" : on ? "is off" : "is on";
    };
}

// see SELECTOR, see SELECTOR = "WHOLE TEXT", see SELECTOR is grey|on|off
Routine See(Step step) {
    Objection more = [](const SceneObject&) { return ""; };
    if (step.words.size() == 3 && step.words[1] == "=")
        more = UnlessItSays(step.words[2]);
    else if (step.words.size() == 3 && step.words[1] == "is")
        more = UnlessItIs(step.words[2]);
    else if (step.words.size() > 1)
        throw Error("write: see THIS, see THIS = \"TEXT\", or see THIS is grey");
    Objection unseen = [&](const SceneObject& object) { return Sight::SeenPart(object) ? more(object) : "isn't seen"; };
    co_await WaitForOne(step.written[0], std::move(unseen));
}
STEP("see", 1, 3, See)

// read SELECTOR: prints its text, for scripts to compare.
Routine Read(Step step) {
    Objection unseen = [&](const SceneObject& object) {
        const std::optional<std::string> text = Sight::TextOf(object);
        if (!text || !Sight::SeenPart(object)) return "isn't seen, or is no text";
        std::printf("       %s: %s\n", step.words[0].c_str(), text->c_str());
        return "";
    };
    co_await WaitForOne(step.written[0], std::move(unseen));
}
STEP("read", 1, 1, Read)

// if SELECTOR STEP; STEP…: runs the steps if the object is visible and takes input now.
Routine If(Step step) {
    std::string lines = step.rest.substr(step.written[0].size());
    for (std::size_t end; (end = lines.find("; ")) != lines.npos;) lines[end] = '\n';
    const std::vector<Step> then = ParseSteps(lines);
    const std::vector<SceneObject*> found = Selector(step.written[0]).Find();
    if (std::ranges::none_of(
            found, [](const SceneObject* object) { return Sight::SeenPart(*object) && !Sight::IsBlocked(*object); }))
        co_return;
    for (const Step& next : then) {
        std::printf("       %s\n", next.text.c_str());
        co_await StepCommand::Of(next).run(next);
    }
}
STEP("if", 2, 100, If)

// gone SELECTOR: until no such object is visible or further down its list.
Routine Gone(Step step) {
    const Selector selector(step.written[0]);
    if (const std::string name = selector.UnknownName(); !name.empty())
        throw Error("nothing has been named " + name + " so far");
    Obstacle there = [&] {
        for (const SceneObject* object : selector.Find())
            if (Sight::IsShown(*object) && Sight::SeenPart(Sight::OuterListOf(*object)))
                return Sight::PathOf(*object) + " is still there";
        return std::string();
    };
    co_await WaitWhile(std::move(there));
}
STEP("gone", 1, 1, Gone)

// shot FILE: saves a screenshot, and checks the topmost screen.
Routine Shot(Step step) {
    co_await SaveShot(step.words[0]);
    co_await CheckViews();
}
STEP("shot", 1, 1, Shot)

// moves SELECTOR: compares two screenshots a second apart; pixels must differ within the object and nowhere else.
Routine Moves(Step step) {
    Rect area;
    Objection unseen = [&area](const SceneObject& object) {
        area = Sight::SeenPart(object).value_or(Rect());
        return area.width > 0 ? "" : "isn't seen";
    };
    co_await WaitForOne(step.written[0], std::move(unseen));
    co_await EndOfFrame();
    const std::vector<std::uint8_t> before = Drawing::Capture()->Read();
    co_await Seconds(1);
    co_await EndOfFrame();
    const TexturePtr screen = Drawing::Capture();
    const std::vector<std::uint8_t> after = screen->Read();

    bool hasMoved = false;
    for (std::size_t byte = 0; byte < after.size(); byte++) {
        if (before.at(byte) == after[byte]) continue;
        const int x = static_cast<int>(byte / 4) % screen->Width();
        const int y = screen->Height() - 1 - static_cast<int>(byte / 4) / screen->Width();
        if (!area.Overlaps({static_cast<float>(x), static_cast<float>(y), 1, 1}))
            throw Error("a pixel changes outside the element, at " + std::to_string(x) + "," + std::to_string(y));
        hasMoved = true;
    }
    if (!hasMoved) throw Error("the element doesn't move");
}
STEP("moves", 1, 1, Moves)

}  // namespace

Routine SaveShot(std::string file) {
    const GlyphAtlas::AtOnce letters;  // draws letters at once that are shown for the first time
    co_await EndOfFrame();
    Drawing::SavePicture(file);
}

}  // namespace Korrund
