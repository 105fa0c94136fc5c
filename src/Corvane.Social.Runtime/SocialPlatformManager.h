#pragma once

#include <functional>
#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"
#include "base/Signal.h"

namespace Corvane {

// The services that a player's account can be tied to: "gpgs", "google", "facebook", and "dummy", which refuses all.
// What isn't asked for a certain one goes to the first, the identity that most phones have anyway.
class SocialPlatformManager {
public:
    using ISocialPlatform = Corvane::ISocialPlatform;
    using WebClient = SocialService::WebClient;
    using MakeService = std::function<std::unique_ptr<SocialService>(const std::string& service, const WebClient&)>;

    // Signs in to the first service, if that needs no question. Only the first call does; `webClient` counts for the
    // services that are asked for later.
    static void Init(WebClient webClient, MakeService makeService);
    static ISocialPlatform* GetClient(const std::string& service);  // null: there is no such service, or not yet
    static std::string DefaultService();

    // While one of these is under way, others wait for the same answer.
    static void Login(ISocialPlatform::Succeeded onSuccess, ISocialPlatform::Failed onError, bool silent);
    static void GetToken(ISocialPlatform::TokenReceived onSuccess, ISocialPlatform::Failed onError);
    static void Logout();
    static std::string GetUserId();
    static bool IsAuthenticated();
    static bool IsLoggingIn();

    static Signal<>& OnAuthenticationChanged();  // of the first service

    static void Reset();  // when the program ends
};

}  // namespace Corvane
