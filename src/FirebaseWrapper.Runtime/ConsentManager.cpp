/*
 * Passes requests for the advertisers' consent form on to a replaceable set of functions, the
 * platform. A function that isn't set is answered at once, with an unknown status or the text of
 * noPlatform. The answers to RequestConsentInfoUpdate go through the Loom queue, while those to
 * ShowConsentForm are passed on directly.
 */
#include "FirebaseWrapper.Runtime/ConsentManager.h"

#include "Engine/Loom.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

ConsentPlatform& ThePlatform() {
    static ConsentPlatform platform;
    return platform;
}

constexpr const char* noPlatform = "There is no consent platform";

}  // namespace

void ConsentManager::SetPlatform(ConsentPlatform platform) {
    ThePlatform() = std::move(platform);
}

UMPFormStatus ConsentManager::GetFormStatus() {
    LOG("GetFormStatus");
    if (!ThePlatform().isConsentFormAvailable) return UMPFormStatus::UMPFormStatusUnknown;
    return ThePlatform().isConsentFormAvailable() ? UMPFormStatus::UMPFormStatusAvailable
                                                  : UMPFormStatus::UMPFormStatusUnavailable;
}

void ConsentManager::RequestConsentInfoUpdate(std::function<void(UMPFormStatus)> success,
                                              ConsentPlatform::Failure failure) {
    // Without a platform, the failure is called directly in the caller's thread, before this
    // method returns.
    if (!ThePlatform().requestConsentInfoUpdate) return failure(noPlatform);
    ThePlatform().requestConsentInfoUpdate(
        [success = std::move(success)] {
            LOG("onConsentInfoUpdateSuccess");
            // The status is read inside the queued function, so it is the one at the time when
            // `success` runs.
            Loom::QueueOnMainThread([success] { success(GetFormStatus()); });
        },
        [failure = std::move(failure)](const std::string& message) {
            LOG("onConsentInfoUpdateFailure");
            Loom::QueueOnMainThread([failure, message] { failure(message); });
        });
}

void ConsentManager::ShowConsentForm(std::function<void(const std::string& message)> dismissed) {
    if (!ThePlatform().loadConsentForm) return dismissed(noPlatform);
    ThePlatform().loadConsentForm(
        [dismissed](const ConsentPlatform::ShowForm& show) {
            LOG("onConsentFormLoadSuccess");
            // Loading and showing are two steps: the form is shown as soon as it is loaded, and
            // `dismissed` waits until it closes.
            show([dismissed](const std::string& message) {
                LOG("onConsentFormDismissed");
                dismissed(message);
            });
        },
        [dismissed](const std::string& message) {
            LOG("onConsentFormLoadFailure");
            dismissed(message);
        });
}

}  // namespace Corvane
