/*
 * Tests what analytics, performance traces and crash reports write to services.log. The same
 * actions run before and after the player's consent, so that the log shows both what is held back
 * and how each record looks.
 */
#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "ServicesTest.h"
#include "base/Error.h"

namespace Corvane {
namespace {

using testing::ContainsRegex;
using testing::HasSubstr;

class Records : public ServicesTest {
protected:
    static void DoThings() {
        AnalyticsManager::LogEvent("match", {{"count", 3}, {"won", true}, {"time", 1.5f}, {"name", "a \"b\""}});
        AnalyticsManager::SetUserProperty("level", "4");
        // Starting and stopping twice must still give a single trace, whose metric is the sum 1 +
        // 2 = 3.
        PerformanceManager::StartTrace("LOGIN");
        PerformanceManager::StartTrace("LOGIN");
        PerformanceManager::IncrementMetric("LOGIN", "try", 1);
        PerformanceManager::IncrementMetric("LOGIN", "try", 2);
        // No trace of this name was started, so the attribute leaves nothing in the log.
        PerformanceManager::SetAttribute("other", "error", "nobody measures it");
        PerformanceManager::StopTrace("LOGIN");
        PerformanceManager::StopTrace("LOGIN");
        DebugLogger::LogException(Error("first line\nsecond line"));
    }
};

TEST_F(Records, NothingIsKeptBeforeThePlayerAgrees) {
    CrashReporter::ListenToExceptions();
    EXPECT_FALSE(PerformanceManager::CreateTrace("request"));
    // Set before consent and not written then, but remembered: it appears in the log checked
    // below.
    CrashReporter::SetCustomKey("appInBackground", "False");
    DoThings();
    EXPECT_FALSE(std::filesystem::exists("services.log"));

    AnalyticsManager::SetAnalyticsCollectionEnabled(true);
    CrashReporter::SetCollectionEnabled(true);
    PerformanceManager::Init();
    DoThings();
    const std::string log = Log();
    // One line each for the event, the user property, the trace, the key and the exception. The
    // line break in the exception becomes a bar, or it would take two lines.
    EXPECT_EQ(std::ranges::count(log, '\n'), 5) << log;
    // The bool won isn't among the logged parameters.
    EXPECT_THAT(log, HasSubstr(R"( analytics match {"count": 3, "time": 1.5, "name": "a \"b\""})"));
    EXPECT_THAT(log, ContainsRegex(R"(trace LOGIN [0-9.]+ ms \{"try": 3\})"));
    EXPECT_THAT(log, HasSubstr("crash appInBackground = False"));
    EXPECT_THAT(log, HasSubstr("crash exception: first line | second line"));
}

TEST_F(Records, WhatFollowsAnAddressIsNotKept) {
    PerformanceManager::Init();
    WebRequest request("http://localhost:1/account?token=secret");
    PerformanceManager::StartTrace(request);
    PerformanceManager::StopTrace(request);
    // The request is never sent. The space after "account" proves that the address ends before the
    // question mark.
    EXPECT_THAT(Log(), HasSubstr("GET http://localhost:1/account "));
}

}  // namespace
}  // namespace Corvane
