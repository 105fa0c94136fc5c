#pragma once

#include "base/Geometry.h"

namespace Korrund {

// How an entity is seen to move. Places are reported once a tick and may jump; what is drawn follows them smoothly, and
// whether somebody walks is read off that.
class MatchMotion {
public:
    // `speed` is the entity's own, `time` the match's clock. A forced place, or one of what cannot move, is taken at
    // once.
    void SetPosition(Corvane::Vec2 position, double time, float speed, bool force);
    void Update(float deltaTime, float speed);  // once a tick
    void Reset() { *this = {}; }                // the next place is taken at once

    Corvane::Vec2 Position() const { return current_; }
    bool IsMoving() const { return isMoving_; }
    float MovingSpeed() const { return movingSpeed_; }

private:
    void Sync(Corvane::Vec2 position);

    bool hasPosition_ = false;
    bool compensate_ = false;
    bool isMoving_ = false;
    float movingSpeed_ = 0;
    Corvane::Vec2 target_;   // as reported
    Corvane::Vec2 current_;  // as drawn
    Corvane::Vec2 offset_;   // a correction that fades
    double lastTime_ = 0;
};

}  // namespace Korrund
