#pragma once

#include <functional>
#include <string>

#include "base/Enum.h"

namespace Corvane {

ENUM(UMPFormStatus, UMPFormStatusUnknown, UMPFormStatusAvailable, UMPFormStatusUnavailable)

// What the consent platform of advertisers offers. It may call back on threads of its own; of two callbacks exactly one
// is called. This machine has no such platform.
struct ConsentPlatform {
    using Failure = std::function<void(const std::string& message)>;
    // Shows a loaded form; the message is empty when the player closed it without an error.
    using ShowForm = std::function<void(std::function<void(const std::string& message)> dismissed)>;

    std::function<bool()> isConsentFormAvailable;
    std::function<void(std::function<void()> success, Failure failure)> requestConsentInfoUpdate;
    std::function<void(std::function<void(ShowForm)> success, Failure failure)> loadConsentForm;
};

// The form in which advertisers ask for the player's consent. The game's own terms are another matter: the intro asks
// for those.
class ConsentManager {
public:
    static void SetPlatform(ConsentPlatform platform);

    static UMPFormStatus GetFormStatus();  // unknown without a platform

    // Both callbacks come on the main thread.
    static void RequestConsentInfoUpdate(std::function<void(UMPFormStatus)> success, ConsentPlatform::Failure failure);
    // The callback comes on the platform's thread, with the reason why there was no form, or when it was closed.
    static void ShowConsentForm(std::function<void(const std::string& message)> dismissed);
};

}  // namespace Corvane
