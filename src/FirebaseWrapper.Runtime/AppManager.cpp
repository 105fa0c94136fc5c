/*
 * Decides once, from the platform's facts, whether the mobile services can be used, and remembers
 * the answer for Initialized(). It also resets the managers of this folder together.
 */
#include "FirebaseWrapper.Runtime/AppManager.h"

#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/AppsFlyersManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"
#include "FirebaseWrapper.Runtime/MessagingManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

bool servicesAreReady = false;

}  // namespace

void AppManager::Init(const std::function<void(bool succeeded)>& result) {
    servicesAreReady = Platform::Facts().hasServices;
    if (!servicesAreReady) LOG_ERROR("Failed to Initialized Firebase");
    // Called before Init() returns, on success and on failure, so `result` must not be empty. The
    // flag is already set, so the callback can ask Initialized().
    result(servicesAreReady);
}

bool AppManager::Initialized() {
    return servicesAreReady;
}

void AppManager::Reset() {
    servicesAreReady = false;
    AdsManager::Reset();
    AnalyticsManager::Reset();
    AppsFlyersManager::Reset();
    AuthManager::Reset();
    CrashReporter::Reset();
    MessagingManager::Reset();
    PerformanceManager::Reset();
    RemoteConfigManager::Reset();
    ServiceLog::Reset();
}

}  // namespace Corvane
