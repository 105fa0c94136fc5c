/*
 * Times requests on a monotonic clock and keeps process-wide statistics of the last 50 answers.
 * Creating a request notes its start and adds a raw pointer to a shared list. Completed or Cancel
 * ends it once, and of these two just Completed records a duration. The destructor cancels a
 * request that is still pending, which also removes its pointer.
 */
#include "Tovrenn.Interop/TrackedRequest.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <numeric>
#include <vector>

namespace Korrund {
namespace {

struct TrackingState {
    std::array<float, 50> responseTime{};  // ring buffer, in seconds
    std::size_t entryCount = 0;            // answers since the last reset, also beyond the buffer's length
    std::vector<const TrackedRequest*> activeRequests;
    std::function<std::unique_ptr<PerformanceTrace>(std::string_view)> createTrace;
};

TrackingState& Tracking() {
    static TrackingState state;
    return state;
}

}  // namespace

std::unique_ptr<TrackedRequest> TrackedRequest::TrackRequest(std::string requestName) {
    return std::unique_ptr<TrackedRequest>(new TrackedRequest(std::move(requestName)));
}

TrackedRequest::TrackedRequest(std::string name) : name_(std::move(name)) {
    if (Tracking().createTrace) trace_ = Tracking().createTrace(name_);
    requestTime_ = RealTime();
    Tracking().activeRequests.push_back(this);
}

TrackedRequest::~TrackedRequest() {
    Cancel();
}

void TrackedRequest::Completed() {
    if (completed_) return;
    TrackDuration(static_cast<float>(RealTime() - requestTime_));
    End();
}

void TrackedRequest::Cancel() {
    if (completed_) return;
    // The attribute must be set before End, which stops the trace.
    if (trace_) trace_->SetAttribute("cancel", "true");
    End();
}

void TrackedRequest::End() {
    completed_ = true;
    // The pointer has to go before the object dies, because the delay and name queries dereference
    // the front of the list. Erasing keeps the others in starting order.
    std::erase(Tracking().activeRequests, this);
    if (trace_) trace_->Stop();
}

void TrackedRequest::TrackDuration(float seconds) {
    TrackingState& state = Tracking();
    // Once the buffer is full, the oldest answer is overwritten: the 51st arrives with entryCount
    // 50 and goes to slot 0.
    state.responseTime[state.entryCount % state.responseTime.size()] = seconds;
    state.entryCount++;
}

float TrackedRequest::GetMaxResponseTime() {
    return std::ranges::max(Tracking().responseTime);
}

float TrackedRequest::GetAverageResponseTime() {
    const TrackingState& state = Tracking();
    if (state.entryCount == 0) return 0;
    const float sum = std::accumulate(state.responseTime.begin(), state.responseTime.end(), 0.0f);
    // Unfilled slots add 0 to the sum, so the divisor counts filled ones: answers of 1, 2 and 3
    // seconds give 6 / 3 = 2. After 70 answers it is 50.
    return sum / static_cast<float>(std::min(state.entryCount, state.responseTime.size()));
}

void TrackedRequest::ResetStats() {
    // Clearing the slots matters as well as the count, since the maximum is taken over the whole
    // array.
    Tracking().responseTime = {};
    Tracking().entryCount = 0;
}

// Requests are sorted by their start, so the first has waited longest.
float TrackedRequest::GetTrackedRequestDelay() {
    const auto& active = Tracking().activeRequests;
    return active.empty() ? 0 : static_cast<float>(RealTime() - active.front()->requestTime_);
}

std::string TrackedRequest::GetLaggingRequestName() {
    const auto& active = Tracking().activeRequests;
    return active.empty() ? "" : active.front()->name_;
}

double TrackedRequest::RealTime() {
    using Clock = std::chrono::steady_clock;
    static const Clock::time_point start = Clock::now();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

void TrackedRequest::SetTraces(std::function<std::unique_ptr<PerformanceTrace>(std::string_view name)> createTrace) {
    Tracking().createTrace = std::move(createTrace);
}

void TrackedRequest::Reset() {
    Tracking() = {};
}

}  // namespace Korrund
