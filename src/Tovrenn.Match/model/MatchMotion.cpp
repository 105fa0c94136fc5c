/*
 * Turns reported positions into a smooth drawn one. SetPosition moves the target and, on a jump,
 * puts the difference into an offset, so that target plus offset stays where it was; Update then
 * lets the offset fade and draws the position closer to that sum. Both need the entity's current
 * speed.
 */
#include "Tovrenn.Match/model/MatchMotion.h"

#include <algorithm>

namespace Korrund {
namespace {

constexpr float SnapDistance = 2;
constexpr float WalkingSpeed = 0.25f;  // slower units count as standing

float FadeOut(float offset, float step) {
    // Never crosses zero: offset 0.3 with step 0.5 gives 0, and so does -0.3 with -0.5. The step
    // must have the offset's sign.
    return offset - (offset > 0 ? std::min(offset, step) : std::max(offset, step));
}

}  // namespace

void MatchMotion::SetPosition(Vec2 position, double time, float speed, bool force) {
    if (!force) {
        const float step = speed * static_cast<float>(time - lastTime_);
        const float distance = (position - target_).Length();
        // More than four times the way it could have walked since the last report is a jump: at
        // speed 1 after 0.1 s, anything over 0.4.
        if (distance > 4 * step) {
            // Needs the old target, so it comes before the assignment below. From 3 to 4 the
            // offset becomes -1, and the sum stays 3.
            offset_ += target_ - position;
            if (distance > SnapDistance || offset_.Length() > SnapDistance) {
                current_ = position;
                offset_ = {};
            }
        }
        target_ = position;
        compensate_ = distance > 0.5f * step;
    }
    // The first position also lands here, which overrides whatever the block above worked out from
    // the empty start values.
    if (force || !hasPosition_) Sync(position);
    lastTime_ = time;
}

void MatchMotion::Sync(Vec2 position) {
    hasPosition_ = true;
    current_ = target_ = position;
    offset_ = {};
    movingSpeed_ = 0;
    isMoving_ = false;
}

void MatchMotion::Update(float deltaTime, float speed) {
    const float length = offset_.Length();
    if (compensate_ && length > 0) {
        const Vec2 direction = length > 1e-5f ? offset_ / length : Vec2{};
        const Vec2 step = direction * deltaTime * speed * 0.25f;
        offset_ = {FadeOut(offset_.x, step.x), FadeOut(offset_.y, step.y)};
    }
    const Vec2 before = current_;
    // Closes a fifth of the gap per call, whatever deltaTime is, so the smoothing depends on being
    // called once a tick.
    current_ += (target_ + offset_ - current_) * 0.2f;
    movingSpeed_ = deltaTime > 0 ? (current_ - before).Length() / deltaTime : 0;
    isMoving_ = movingSpeed_ > WalkingSpeed;
}

}  // namespace Korrund
