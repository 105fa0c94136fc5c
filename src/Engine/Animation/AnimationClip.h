#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/Ease.h"
#include "Engine/Ref.h"
#include "base/Value.h"

namespace Corvane {

class SceneObject;

// What an animation can change. x, y and z move an object away from its place, which layouts don't notice; rotate is in
// degrees, counter-clockwise.
ENUM(Animated, x, y, z, scale, rotate, alpha, fill, active)

// What moves and what is called when; times in seconds. Written in content/animators (AnimatorTable.h).
struct AnimationClip {
    struct Move {
        std::vector<std::string> parts;  // names of objects below the animated one; empty: the animated object itself
        bool each = false;               // the children of the parts, one after the other
        float apart = 0;                 // seconds between two of these children
        Animated what{};
        std::optional<float> from;  // without it, the motion starts at the current value
        float to = 0;
        float start = 0, seconds = 0;
        Ease ease{};
    };
    struct Call {
        float at = 0;
        std::string message;  // of the animated object (MESSAGES)
        Value argument;
    };

    std::string name;
    int nameHash = 0;
    float seconds = 0;
    bool loops = false;
    std::vector<Move> moves;
    std::vector<Call> calls;

    // "Lobby/collect" is the state "collect" of content/animators/Lobby.xml. Null, with a warning, when there is none.
    static std::shared_ptr<const AnimationClip> Find(std::string_view name);
    // Sets the object and its children to the clip's values at that time.
    void Sample(SceneObject& object, float time) const;
    // Makes the calls that are due after `from` and up to `to`. Stops when `goesOn` returns false: a call may end the
    // clip.
    template <class GoesOn>
    void MakeCalls(Ref<SceneObject> object, float from, float to, const GoesOn& goesOn) const {
        for (const Call& call : calls)
            if (call.at > from && call.at <= to && object && goesOn()) Send(*object, call);
    }

private:
    static void Send(SceneObject& object, const Call& call);
};

// A clip at work on one object.
class ClipRun {
public:
    ClipRun() = default;
    ClipRun(SceneObject& object, const AnimationClip& clip);

    void Show(float time) const;
    void PutBack() const;  // restores the values from before the clip

private:
    struct Bound {
        const AnimationClip::Move* move;
        Ref<SceneObject> object;
        float start, from, before;
        bool first;  // no earlier move of the clip changes the same value
    };
    void Bind(SceneObject& part, const AnimationClip::Move& move, float start);

    std::vector<Bound> moves_;
};

}  // namespace Corvane
