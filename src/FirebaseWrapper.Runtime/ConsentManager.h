#pragma once

#include <functional>
#include <string>

#include "base/Enum.h"

namespace Corvane {

ENUM(UMPFormStatus, UMPFormStatusUnknown, UMPFormStatusAvailable, UMPFormStatusUnavailable)

// The consent platform of advertisers. It may call back on threads of its own; exactly one of two callbacks is called.
// This machine has no such platform.
struct ConsentPlatform {
    using Failure = std::function<void(const std::string& message)>;
    // Shows a loaded form; `message` is empty when the player closed it without an error.
    using ShowForm = std::function<void(std::function<void(const std::string& message)> dismissed)>;

    std::function<bool()> isConsentFormAvailable;
    std::function<void(std::function<void()> success, Failure failure)> requestConsentInfoUpdate;
    std::function<void(std::function<void(ShowForm)> success, Failure failure)> loadConsentForm;
};

// The advertisers' consent form. The intro asks for consent to the game's own terms.
class ConsentManager {
public:
    static void SetPlatform(ConsentPlatform platform);

    static UMPFormStatus GetFormStatus();  // unknown without a platform

    // Both callbacks are called on the main thread.
    static void RequestConsentInfoUpdate(std::function<void(UMPFormStatus)> success, ConsentPlatform::Failure failure);
    // The callback is called on the platform's thread when the form was closed, or with the reason why there was none.
    static void ShowConsentForm(std::function<void(const std::string& message)> dismissed);
};

}  // namespace Corvane
