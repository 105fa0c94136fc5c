#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "Engine/Component.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "base/Signal.h"

namespace Corvane {
class IView;
class IViewManager;
}  // namespace Corvane

namespace Korrund {

// Counts late frames for each screen. When the player leaves a screen, its counts are added to the performance traces.
class PerformanceTracker : public Component {
public:
    static constexpr float SlowThreshold = 0.04f, FreezeThreshold = 0.5f;  // seconds

    void Setup(IViewManager& viewManager);

    void StartTracking(const Ref<IView>& view);
    void EndTracking();

    std::uint32_t FrameCount() const { return frameCount_; }
    std::uint32_t SlowFrames() const { return slowFrames_; }  // includes frozen frames
    std::uint32_t FrozenFrames() const { return frozenFrames_; }

    void Update();
    void Destroyed();

private:
    std::string viewName_;  // empty while a loading screen or nothing is shown
    std::uint32_t frameCount_ = 0, slowFrames_ = 0, frozenFrames_ = 0;
    std::unique_ptr<Trace> trace_;  // covers the time since the screen was opened
    Subscription viewChanges_;
};

}  // namespace Korrund
