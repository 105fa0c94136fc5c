#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Korrund {

// A named measurement that the performance service collects.
struct PerformanceTrace {
    virtual ~PerformanceTrace() = default;
    virtual void SetAttribute(std::string_view name, std::string_view value) = 0;
    virtual void Stop() = 0;
};

// Times one request that waits for its answer. Going without either end counts as a cancellation.
class TrackedRequest {
public:
    [[nodiscard]] static std::unique_ptr<TrackedRequest> TrackRequest(std::string requestName);
    ~TrackedRequest();
    TrackedRequest(const TrackedRequest&) = delete;
    TrackedRequest& operator=(const TrackedRequest&) = delete;

    void Completed();
    void Cancel();  // counts for no statistics

    // Over the last 50 answers, in seconds; 0 when there is none.
    static float GetMaxResponseTime();
    static float GetAverageResponseTime();
    static void TrackDuration(float seconds);
    static void ResetStats();  // pending requests stay pending

    // The request that has waited longest: 0 and an empty name when none is pending.
    static float GetTrackedRequestDelay();
    static std::string GetLaggingRequestName();

    static double RealTime();  // seconds, of a clock that never jumps

    // Makes the trace of each request; null from it means that traces are switched off.
    static void SetTraces(std::function<std::unique_ptr<PerformanceTrace>(std::string_view name)> createTrace);

    static void Reset();  // for tests

private:
    explicit TrackedRequest(std::string name);
    void End();

    std::string name_;
    std::unique_ptr<PerformanceTrace> trace_;
    double requestTime_;
    bool completed_ = false;
};

}  // namespace Korrund
