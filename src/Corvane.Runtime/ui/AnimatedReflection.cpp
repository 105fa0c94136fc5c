/*
 * Runs a repeating timer that puts the reflection material on the graphic, moves its UV point from
 * one end to the other and then puts the material back. doReflect_ is true between StoreMaterial
 * and RestoreMaterial and keeps the two paired, also when the component is disabled in mid-sweep.
 * While the graphic is culled, the timer stands still.
 */
#include "Corvane.Runtime/ui/AnimatedReflection.h"

#include <algorithm>

#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Engine/Drawing/Graphic.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void AnimatedReflection::StoreMaterial() {
    if (!graphic_) return;
    storedMaterial_ = graphic_->GetMaterial();
    graphic_->SetMaterial(reflectionMaterial);
}

void AnimatedReflection::RestoreMaterial() {
    if (graphic_) graphic_->SetMaterial(defaultMaterialIsNull ? nullptr : storedMaterial_);
}

void AnimatedReflection::Created() {
    setuv_ = Object().Get<SetUV>();
    graphic_ = Object().Get<Graphic>();
}

void AnimatedReflection::Enabled() {
    // A full timer makes the first running Update start a sweep.
    timer_ = repeatTime;
}

void AnimatedReflection::Update() {
    if (!graphic_ || !setuv_ || graphic_->IsCulled()) return;
    timer_ += Clock::DeltaTime();
    if (timer_ >= repeatTime) {
        // Subtracting keeps the overshoot: with a repeatTime of 5, 5.1 becomes 0.1, so the starts
        // don't drift.
        timer_ -= repeatTime;
        // Storing again during a sweep would save the reflection material as the one to restore.
        if (!doReflect_) {
            doReflect_ = true;
            StoreMaterial();
        }
    }
    if (!doReflect_) return;
    // With a reflectionTime of 2, a timer of 0.5 gives 0.25, which is x = 0.5 between the default
    // ends. A reflectionTime of 0 ends the sweep in the Update that starts it.
    const float part = reflectionTime > 0 ? std::clamp(timer_ / reflectionTime, 0.0f, 1.0f) : 1;
    const Vec2 at = from + (to - from) * part;
    setuv_->SetMax(at);
    setuv_->SetMin(at);
    if (part < 1) return;
    doReflect_ = false;
    RestoreMaterial();
}

void AnimatedReflection::Disabled() {
    if (setuv_) {
        setuv_->SetMin(from);
        setuv_->SetMax(from);
    }
    if (!doReflect_) return;
    doReflect_ = false;
    RestoreMaterial();
}

ELEMENT(AnimatedReflection)
    .With<SetUV>()
    .Value("reflectionTime", &AnimatedReflection::reflectionTime)
    .Value("repeatTime", &AnimatedReflection::repeatTime)
    .Value("from", &AnimatedReflection::from)
    .Value("to", &AnimatedReflection::to);

}  // namespace Corvane
