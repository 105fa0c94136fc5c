#pragma once

#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Engine/Animation/Animator.h"

namespace Corvane {

// In an animator's state: the collector on the animated object counts from the animator's value "currentValue" to its
// "targetValue" while the state plays.
class OnCollect : public AnimatorHook {
public:
    void OnStateEnter(Animator& animator, const AnimatorState&, int layer) override;
    void OnStateUpdate(Animator&, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator&, const AnimatorState&, int layer) override;

private:
    Ref<Collector> collector_;
    float from_ = 0, to_ = 0;
};

// An object that flies to a collector and is counted there, like a star of a match.
class Collectable : public Component {
public:
    virtual Collector* GetCollector() const = 0;
    virtual void Collect() = 0;  // it has arrived
};

// In an animator's state: the Collectable on the animated object flies to its collector, and is collected at the end.
class MoveToCollector : public AnimatorHook {
public:
    Vec3 offset;  // offset from the collector
    Curve curve;  // over the state's time (0 to 1): the fraction of the remaining way that it moves in a frame

    void OnStateEnter(Animator& animator, const AnimatorState&, int layer) override;
    void OnStateUpdate(Animator&, const AnimatorState& state, int layer) override;
    void OnStateExit(Animator& animator, const AnimatorState&, int layer) override;

private:
    Vec3 target_;
};

// In an animator's state: moves the animated object from the animator's point "sourceX", "sourceY" to "targetX",
// "targetY", once in each loop.
class MoveToTarget : public AnimatorHook {
public:
    Curve movementCurve;  // over the loop's time (0 to 1): the fraction of the whole way

    void OnStateUpdate(Animator& animator, const AnimatorState& state, int layer) override;
};

}  // namespace Corvane
