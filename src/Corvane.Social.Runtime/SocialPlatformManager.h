#pragma once

#include <functional>
#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"
#include "base/Signal.h"

namespace Corvane {

// The services that an account can be linked to: "gpgs", "google", "facebook", and "dummy", which refuses everything.
// Functions without a service name use the first, which most phones have.
class SocialPlatformManager {
public:
    using ISocialPlatform = Corvane::ISocialPlatform;
    using WebClient = SocialService::WebClient;
    using MakeService = std::function<std::unique_ptr<SocialService>(const std::string& service, const WebClient&)>;

    // Signs in to the first service if that needs no question. Only the first call has an effect; `webClient` is for
    // services that are used later.
    static void Init(WebClient webClient, MakeService makeService);
    // null: the service doesn't exist, or Init wasn't called yet
    static ISocialPlatform* GetClient(const std::string& service);
    static std::string DefaultService();

    // While a request is under way, further callers wait for the same answer.
    static void Login(ISocialPlatform::Succeeded onSuccess, ISocialPlatform::Failed onError, bool silent);
    static void GetToken(ISocialPlatform::TokenReceived onSuccess, ISocialPlatform::Failed onError);
    static void Logout();
    static std::string GetUserId();
    static bool IsAuthenticated();
    static bool IsLoggingIn();

    static Signal<>& OnAuthenticationChanged();  // sent when the first service signs in or out

    static void Reset();  // at the end of the program
};

}  // namespace Corvane
