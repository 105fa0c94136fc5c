/*
 * Animates scene objects by computing their values for a given time. A ClipRun finds the objects
 * of a clip's moves once and notes the start time and start value of each; Show then writes the
 * values for a time, and PutBack restores what was read at the beginning. The clip's order
 * matters: a later move of the same value continues from the earlier one and is written after it.
 * A run points to the clip's moves, so the clip must outlive it.
 */
#include "Engine/Animation/AnimationClip.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneObject.h"

namespace Corvane {
namespace {

// longest time in seconds between the first and the last element of a cascade, whatever its length
constexpr float longestCascade = 0.25f;

float Read(SceneObject& object, Animated what) {
    const Transform& place = object.Place();
    switch (what) {
        case Animated::x:
            return place.Shift().x;
        case Animated::y:
            return place.Shift().y;
        case Animated::z:
            return place.Shift().z;
        case Animated::scale:
            // One axis is enough, as Write sets all three alike.
            return place.LocalScale().x;
        case Animated::rotate: {
            const float angle = place.LocalRotation().Angles().z;
            // Turns 350 into -10, so that a move to 0 goes 10 degrees and not 350 the other way.
            return angle > 180 ? angle - 360 : angle;
        }
        case Animated::alpha:
            // Even reading adds a CanvasGroup if the object has none.
            return object.GetOrAdd<CanvasGroup>().alpha;
        case Animated::fill: {
            const Image* image = object.Get<Image>();
            return image ? image->FillAmount() : 0;
        }
        case Animated::active:
            return object.IsActiveSelf() ? 1 : 0;
    }
    return 0;
}

void Write(SceneObject& object, Animated what, float value) {
    Transform& place = object.Place();
    Vec3 shift = place.Shift();
    switch (what) {
        case Animated::x:
            return shift.x = value, place.SetShift(shift);
        case Animated::y:
            return shift.y = value, place.SetShift(shift);
        case Animated::z:
            return shift.z = value, place.SetShift(shift);
        case Animated::scale:
            return place.SetLocalScale({value, value, value});
        case Animated::rotate:
            return place.SetLocalRotation(Rotation::FromAngles({0, 0, value}));
        case Animated::alpha:
            object.GetOrAdd<CanvasGroup>().alpha = std::clamp(value, 0.0f, 1.0f);
            return;
        case Animated::fill:
            if (Image* image = object.Get<Image>()) image->SetFillAmount(value);
            return;
        case Animated::active:
            // Switches halfway: from 0 to 1, the object becomes active once the value exceeds 0.5.
            return object.SetActive(value > 0.5f);
    }
}

}  // namespace

ClipRun::ClipRun(SceneObject& object, const AnimationClip& clip) {
    for (const AnimationClip::Move& move : clip.moves) {
        // Without part names the move is for the object itself.
        if (move.parts.empty()) Bind(object, move, move.start);
        for (const std::string& name : move.parts) {
            SceneObject* part = object.FindBelow(name);
            if (!part) continue;  // the part may be missing: not every popup has a close button
            if (!move.each) {
                Bind(*part, move, move.start);
                continue;
            }
            const auto count = static_cast<float>(part->ChildCount());
            // Six children with 0.1 seconds between them would take 0.5, so the gap shrinks to
            // 0.25 / 5 = 0.05. A single child has no gap, which also avoids a division by zero.
            const float apart = count > 1 ? std::min(move.apart, longestCascade / (count - 1)) : 0;
            for (std::size_t i = 0; i < part->ChildCount(); i++)
                Bind(part->Child(i), move, move.start + apart * static_cast<float>(i));
        }
    }
}

void ClipRun::Bind(SceneObject& part, const AnimationClip::Move& move, float start) {
    const float before = Read(part, move.what);
    float from = move.from.value_or(before);
    bool first = true;
    // Goes through all earlier moves, so the last match sets `from`. After a move of alpha to 1, a
    // second one without its own `from` starts at 1, not at the value read now.
    for (const Bound& earlier : moves_)
        if (earlier.object == &part && earlier.move->what == move.what) {
            first = false;
            if (!move.from) from = earlier.move->to;
        }
    moves_.push_back({&move, &part, start, from, before, first});
}

void ClipRun::Show(float time) const {
    for (const Bound& bound : moves_) {
        const AnimationClip::Move& move = *bound.move;
        // A move waits for its start, or it would overwrite the moves before it. Only the first
        // one for a value is written earlier, and only if it has its own `from`.
        if (!bound.object || (time < bound.start && !(bound.first && move.from))) continue;
        // With start 0.2 and 0.4 seconds, time 0.3 gives 0.25. A move of no length jumps from 0 to
        // 1 at its start instead of dividing by zero.
        const float part = move.seconds > 0 ? (time - bound.start) / move.seconds : time < bound.start ? 0 : 1;
        Write(*bound.object, move.what, bound.from + (move.to - bound.from) * Eased(move.ease, part));
    }
}

void ClipRun::PutBack() const {
    // Restores each value once, through the first move that changes it.
    for (const Bound& bound : moves_)
        if (bound.first && bound.object) Write(*bound.object, bound.move->what, bound.before);
}

void AnimationClip::Send(SceneObject& object, const Call& call) {
    object.Send(call.message, call.argument);
}

void AnimationClip::Sample(SceneObject& object, float time) const {
    // Binds anew at each call, so a first move without `from` starts at the object's present
    // value, including what an earlier Sample left there.
    ClipRun(object, *this).Show(time);
}

}  // namespace Corvane
