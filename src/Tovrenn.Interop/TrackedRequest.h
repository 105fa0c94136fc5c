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

// Measures the time of one request. Destroying it without either end counts as a cancellation.
class TrackedRequest {
public:
    [[nodiscard]] static std::unique_ptr<TrackedRequest> TrackRequest(std::string requestName);
    ~TrackedRequest();
    TrackedRequest(const TrackedRequest&) = delete;
    TrackedRequest& operator=(const TrackedRequest&) = delete;

    void Completed();
    void Cancel();  // leaves it out of the statistics

    // Over the last 50 answers, in seconds; 0 when there is none.
    static float GetMaxResponseTime();
    static float GetAverageResponseTime();
    static void TrackDuration(float seconds);
    static void ResetStats();  // pending requests stay pending

    // Name and age of the request that has waited longest; an empty name and 0 when none is pending.
    static float GetTrackedRequestDelay();
    static std::string GetLaggingRequestName();

    static double RealTime();  // seconds of a monotonic clock

    // The function makes the trace of each request; it returns null when traces are switched off.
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
