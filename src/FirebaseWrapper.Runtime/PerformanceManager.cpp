/*
 * Measures how long named work and web requests take and writes a "trace" line for each when it is
 * stopped. Named traces and web requests are held in two Measurements maps, each under its own
 * mutex, until a stop sends and removes them; a trace from CreateTrace belongs to its caller
 * instead. New measurements start only while `measures` is set, which Init does. The overloads for
 * WebRequest derive a key from the object and use the methods for web requests.
 */
#include "FirebaseWrapper.Runtime/PerformanceManager.h"

#include <atomic>
#include <chrono>
#include <map>
#include <mutex>

#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "base/Error.h"
#include "base/Format.h"
#include "base/Value.h"

namespace Corvane {
namespace {

using PerformanceClock = std::chrono::steady_clock;

struct Measurement {
    std::string name;
    Params values;
    // Time runs from construction, so creating a Measurement is what starts it.
    PerformanceClock::time_point start = PerformanceClock::now();

    void Send() const {
        const std::chrono::duration<double, std::milli> taken = PerformanceClock::now() - start;
        // A trace "load" that took 12.5 ms gives "load 12.5 ms", followed by its values as JSON if
        // it has some.
        ServiceLog::Write("trace",
                          name + Format(" {0:0.0} ms", taken.count()) + (values.Empty() ? "" : " " + ToJson(values)));
    }
};

// The running measurements, by name.
class Measurements {
public:
    void Start(std::string_view key, std::string name) {
        const std::lock_guard lock(mutex_);
        // Starting a key that is already running changes nothing: its first start time and its
        // values stay.
        if (!running_.contains(key)) running_.emplace(key, Measurement{.name = std::move(name), .values = {}});
    }
    void Stop(std::string_view key) {
        // Finding, sending and erasing share one lock, so two threads that stop the same key write
        // a single line.
        const std::lock_guard lock(mutex_);
        const auto found = running_.find(key);
        if (found == running_.end()) return;
        found->second.Send();
        running_.erase(found);
    }
    template <class Change>
    void With(std::string_view key, const Change& change) {
        // `change` runs under the lock and must not call this object again, since the mutex isn't
        // recursive.
        const std::lock_guard lock(mutex_);
        if (const auto found = running_.find(key); found != running_.end()) change(found->second.values);
    }
    void Clear() {
        const std::lock_guard lock(mutex_);
        running_.clear();
    }

private:
    std::mutex mutex_;
    // std::less<> allows lookups by string_view without building a string.
    std::map<std::string, Measurement, std::less<>> running_;
};

std::atomic<bool> measures = false;
Measurements traces, httpTraces;

class OwnTrace : public Trace {
public:
    explicit OwnTrace(std::string_view name) : measurement_{.name = std::string(name), .values = {}} {}
    void SetAttribute(std::string_view name, std::string_view value) override { measurement_.values.Set(name, value); }
    void Stop() override {
        // Asked again here, because Reset may have ended measuring since CreateTrace.
        if (measures) measurement_.Send();
    }

private:
    Measurement measurement_;
};

std::string KeyOf(const WebRequest& request) {
    // The address serves as the key, so a request must stay in place from StartTrace to StopTrace.
    // It has to be stopped before it is destroyed: a later request at the same address would find
    // the old entry still running.
    return std::to_string(reinterpret_cast<std::uintptr_t>(&request));
}

}  // namespace

void PerformanceManager::Init() {
    if (!AppManager::Initialized()) throw Error("FirebaseManager should be initialized before any firebase service");
    measures = true;
}

bool PerformanceManager::Enabled() {
    return measures;
}

std::unique_ptr<Trace> PerformanceManager::CreateTrace(std::string_view name) {
    return measures ? std::make_unique<OwnTrace>(name) : nullptr;
}

void PerformanceManager::StartTrace(std::string_view trace) {
    if (measures) traces.Start(trace, std::string(trace));
}

void PerformanceManager::StopTrace(std::string_view trace) {
    traces.Stop(trace);
}

void PerformanceManager::IncrementMetric(std::string_view trace, std::string_view metric, std::int64_t increment) {
    traces.With(trace, [&](Params& values) {
        const Value* held = values.Find(metric);
        // A metric that is missing or isn't an integer counts as 0. Adding 2 to a held 3 gives 5;
        // adding 2 to a text replaces it with 2.
        const std::int64_t* number = held ? std::get_if<std::int64_t>(held) : nullptr;
        values.Set(metric, (number ? *number : 0) + increment);
    });
}

void PerformanceManager::SetAttribute(std::string_view trace, std::string_view attribute, std::string_view value) {
    traces.With(trace, [&](Params& values) { values.Set(attribute, value); });
}

// Only the address up to its path is recorded: queries may contain secrets.
void PerformanceManager::StartHttpTrace(std::string_view key, std::string_view url, std::string_view httpMethod) {
    // "GET" with "/a?b=1" is recorded as "GET /a". Without a question mark, find returns npos and
    // substr keeps the whole address.
    if (measures) httpTraces.Start(key, std::string(httpMethod) + " " + std::string(url.substr(0, url.find('?'))));
}

void PerformanceManager::StopHttpTrace(std::string_view key) {
    httpTraces.Stop(key);
}

void PerformanceManager::SetHttpResponseCode(std::string_view key, int responseCode) {
    httpTraces.With(key, [&](Params& values) { values.Set("status", responseCode); });
}

void PerformanceManager::SetHttpResponsePayloadSize(std::string_view key, std::int64_t bytes) {
    httpTraces.With(key, [&](Params& values) { values.Set("bytes", bytes); });
}

void PerformanceManager::SetHttpResponseContentType(std::string_view key, std::string_view contentType) {
    httpTraces.With(key, [&](Params& values) { values.Set("type", contentType); });
}

void PerformanceManager::StartTrace(const WebRequest& request) {
    StartHttpTrace(KeyOf(request), request.url, request.method);
}

void PerformanceManager::StopTrace(const WebRequest& request) {
    const std::string key = KeyOf(request);
    // With a response code of 0, just the duration is written. The values must be set before
    // StopHttpTrace, which removes the entry.
    if (request.ResponseCode() != 0) {
        if (const std::string type = request.ResponseHeader("Content-Type"); !type.empty())
            SetHttpResponseContentType(key, type);
        SetHttpResponsePayloadSize(key, static_cast<std::int64_t>(request.DownloadedBytes()));
        SetHttpResponseCode(key, request.ResponseCode());
    }
    StopHttpTrace(key);
}

void PerformanceManager::Reset() {
    // What is still running is dropped without being written.
    measures = false;
    traces.Clear();
    httpTraces.Clear();
}

}  // namespace Corvane
