#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Animation/Curve.h"

namespace Corvane {

class Collector;
class ParticleSystem;

// Rewards that fly from here into a counter, which grows as they arrive. It hangs in a canvas and comes from a pool:
//
//     auto* coins = SimplePoolManager::GetObjectFromPool<EmitToCollector>(*view->coins);
//     coins->Object().SetParent(&chest);
//     coins->Emit(120, &view->gold, view->gold->Object().Place().Position(), [this] { … });
class EmitToCollector : public SimplePoolableObject {
public:
    float initialSpeed = 1;           // units a second
    float additionalSpeedPerSec = 5;  // more with each second
    Curve lerpSpeed;                  // how strongly particles turn to the target, over the way from 0 to 1
    Curve quantity;                   // number of particles for a value
    bool followCollector = false;     // the target follows a moving collector

    // The collector may be missing; the target is a point of the world. `onCollected` runs once, when all is credited.
    void Emit(int value, Collector* collector, Vec3 target, std::function<void()> onCollected);
    void Settle();  // credits at once what still flies

    void Created();
    void LateUpdate() override;
    void Disabled() { Settle(); }  // credits everything at once, because callers may wait for onCollected

protected:
    void OnDeactivate() override;

private:
    int CollectorDepth() const;
    void Scatter();
    void CreditOne();
    void Finish();

    Ref<ParticleSystem> particles_;
    Ref<Collector> collector_;
    std::function<void()> onCollected_;
    Vec2 target_;  // target in its own coordinates
    float speed_ = 0, distance_ = 0;
    int value_ = 0, particleValue_ = 0;  // value that remains to be credited, and the share of each particle
    bool flying_ = false;
};

}  // namespace Corvane
