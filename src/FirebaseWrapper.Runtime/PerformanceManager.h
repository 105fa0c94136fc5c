#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "Tovrenn.Interop/TrackedRequest.h"

namespace Corvane {

class WebRequest;

using Trace = Korrund::PerformanceTrace;

// How long the parts of the game take, as entries in services.log. Does nothing until Init(), which waits for the
// player's agreement. For any thread.
class PerformanceManager {
public:
    static void Init();  // throws an Error before AppManager is ready
    static bool Enabled();

    // A started trace for who stops it himself; null while there are none. Going without Stop() it counts for nothing.
    static std::unique_ptr<Trace> CreateTrace(std::string_view name);

    // By name, so that one place can start what another one stops. What isn't running is passed over.
    static void StartTrace(std::string_view trace);
    static void StopTrace(std::string_view trace);
    static void IncrementMetric(std::string_view trace, std::string_view metric, std::int64_t increment);
    static void SetAttribute(std::string_view trace, std::string_view attribute, std::string_view value);

    // Requests to web servers, by a key of the caller's.
    static void StartHttpTrace(std::string_view key, std::string_view url, std::string_view httpMethod);
    static void StopHttpTrace(std::string_view key);
    static void SetHttpResponseCode(std::string_view key, int responseCode);
    static void SetHttpResponsePayloadSize(std::string_view key, std::int64_t bytes);
    static void SetHttpResponseContentType(std::string_view key, std::string_view contentType);
    // Around a request: before it is sent, and when it is done or given up.
    static void StartTrace(const WebRequest& request);
    static void StopTrace(const WebRequest& request);

    static void Reset();  // for tests
};

}  // namespace Corvane
