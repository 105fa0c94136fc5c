#include "Tovrenn.Runtime/core/PerformanceTracker.h"

#include <utility>

#include "Corvane.Runtime/ui/IViewManager.h"
#include "Engine/Engine.h"

namespace Korrund {

void PerformanceTracker::Setup(IViewManager& viewManager) {
    viewChanges_ = viewManager.ListenViewChanges([this](const Ref<IView>& view) {
        EndTracking();
        StartTracking(view);
    });
}

void PerformanceTracker::StartTracking(const Ref<IView>& view) {
    viewName_ = view ? view->GetScreenName() : "";
    if (viewName_ == "LoadingScreen") viewName_.clear();
    frameCount_ = slowFrames_ = frozenFrames_ = 0;
    trace_ = viewName_.empty() ? nullptr : PerformanceManager::CreateTrace("frames of " + viewName_);
}

void PerformanceTracker::EndTracking() {
    const auto trace = std::exchange(trace_, nullptr);
    if (!trace) return;
    trace->SetAttribute("all", std::to_string(frameCount_));
    trace->SetAttribute("slow", std::to_string(slowFrames_));
    trace->SetAttribute("frozen", std::to_string(frozenFrames_));
    trace->Stop();
}

void PerformanceTracker::Update() {
    const float seconds = Clock::RealDeltaTime();
    frozenFrames_ += seconds >= FreezeThreshold;
    slowFrames_ += seconds >= SlowThreshold;
    frameCount_++;
}

void PerformanceTracker::Destroyed() {
    viewChanges_.End();
    EndTracking();
}

}  // namespace Korrund
