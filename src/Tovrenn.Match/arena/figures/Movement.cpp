/*
 * Loads the movements from XML into a map by name, and computes the pose of a figure at a given
 * time. The constructor checks the rules that `At` relies on: a movement has two poses or more,
 * and their times rise. Poses are blended by `Towards` or laid over each other by `With`.
 */
#include "Tovrenn.Match/arena/figures/Movement.h"

#include <algorithm>

#include "Engine/SceneFile/SceneDocuments.h"
#include "base/Error.h"

namespace Korrund {

Pose Pose::Towards(const Pose& other, float share) const {
    const auto part = [&](float Pose::*member) { return this->*member + (other.*member - this->*member) * share; };
    return {part(&Pose::x), part(&Pose::up),    part(&Pose::turn), part(&Pose::w),
            part(&Pose::h), part(&Pose::light), part(&Pose::alpha)};
}

// Offsets, turn and light add up while sizes and alpha multiply, so a default Pose changes
// nothing.
Pose Pose::With(const Pose& o) const {
    return {x + o.x, up + o.up, turn + o.turn, w * o.w, h * o.h, light + o.light, alpha * o.alpha};
}

// Before the first key and after the last the pose stands still; between two keys an S-curve eases
// it. With keys at 0.2 and 0.6 and time 0.3, t is 0.25 and the share 0.156.
Pose Movement::At(float time) const {
    const auto next = std::ranges::find_if(keys, [time](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return next->pose;
    const Key& last = *std::prev(next);
    if (next == keys.end()) return last.pose;
    const float t = (time - last.time) / (next->time - last.time);
    return last.pose.Towards(next->pose, t * t * (3 - 2 * t));
}

Movements::Movements() {
    const auto file = SceneDocuments::All().Read("figures/movements.xml");
    for (const pugi::xml_node line : file->xml.first_child().children("movement")) {
        Movement& movement = byName_[line.attribute("name").value()];
        movement.ground = line.attribute("ground").as_float();
        movement.turnsAboutMiddle = line.attribute("about").value() == std::string_view("middle");
        for (const pugi::xml_node pose : line.children("pose")) {
            const auto number = [&](const char* name, float atRest) { return pose.attribute(name).as_float(atRest); };
            const float time = number("at", 0);
            // `At` takes the first key later than its time, which is the right neighbour only in
            // rising order. A repeated name continues the same entry.
            if (!movement.keys.empty() && time <= movement.Length())
                throw Error(file->Place(pose) + ": the time `at` must be later than that of the pose above");
            movement.keys.push_back({time,
                                     {number("x", 0), number("up", 0), number("turn", 0), number("w", 1),
                                      number("h", 1), number("light", 0), number("a", 1)}});
            if (pose.attribute("step")) movement.steps.push_back(time);
        }
        if (movement.keys.size() < 2) throw Error(file->Place(line) + ": a movement has two poses or more");
    }
}

const Movement& Movements::Find(std::string_view name) const {
    const auto found = byName_.find(name);
    if (found == byName_.end()) throw Error("there is no movement \"" + std::string(name) + "\"");
    return found->second;
}

}  // namespace Korrund
