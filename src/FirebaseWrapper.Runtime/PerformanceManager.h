#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "Tovrenn.Interop/TrackedRequest.h"
#include "base/Namespaces.h"

namespace Corvane {

class WebRequest;

using Trace = Korrund::PerformanceTrace;

// Measures durations and writes them to services.log. Does nothing until Init(), which waits for the player's
// agreement. Callable from any thread.
class PerformanceManager {
public:
    static void Init();  // throws an Error before AppManager is ready
    static bool Enabled();

    // A started trace that the caller stops; null before Init(). Destroying it without Stop() discards it.
    static std::unique_ptr<Trace> CreateTrace(std::string_view name);

    // Traces by name, which may be started and stopped in different places. Unknown names are ignored.
    static void StartTrace(std::string_view trace);
    static void StopTrace(std::string_view trace);
    static void IncrementMetric(std::string_view trace, std::string_view metric, std::int64_t increment);
    static void SetAttribute(std::string_view trace, std::string_view attribute, std::string_view value);

    // Requests to web servers, by a key that the caller chooses.
    static void StartHttpTrace(std::string_view key, std::string_view url, std::string_view httpMethod);
    static void StopHttpTrace(std::string_view key);
    static void SetHttpResponseCode(std::string_view key, int responseCode);
    static void SetHttpResponsePayloadSize(std::string_view key, std::int64_t bytes);
    static void SetHttpResponseContentType(std::string_view key, std::string_view contentType);
    // Call them before a request is sent, and when it is done or cancelled.
    static void StartTrace(const WebRequest& request);
    static void StopTrace(const WebRequest& request);

    static void Reset();  // for tests
};

}  // namespace Corvane
