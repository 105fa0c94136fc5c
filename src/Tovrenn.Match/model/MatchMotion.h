#pragma once

#include "base/Geometry.h"

namespace Korrund {

// The smoothed motion of an entity. Positions are reported once a tick and may jump; the drawn position follows them
// smoothly, and decides whether the entity is walking.
class MatchMotion {
public:
    // `speed` is the entity's speed, `time` the match's clock. With `force`, or for an entity that can't move, the
    // position is taken at once.
    void SetPosition(Vec2 position, double time, float speed, bool force);
    void Update(float deltaTime, float speed);  // once a tick
    void Reset() { *this = {}; }                // the next position is taken at once

    Vec2 Position() const { return current_; }
    bool IsMoving() const { return isMoving_; }
    float MovingSpeed() const { return movingSpeed_; }

private:
    void Sync(Vec2 position);

    bool hasPosition_ = false;
    bool compensate_ = false;
    bool isMoving_ = false;
    float movingSpeed_ = 0;
    Vec2 target_;   // reported position
    Vec2 current_;  // drawn position
    Vec2 offset_;   // correction that fades out
    double lastTime_ = 0;
};

}  // namespace Korrund
