/*
 * Offers Facebook as one of the social platforms by wrapping a SocialService, which it owns and
 * which holds the user and the token. The client itself remembers only whether a login is under
 * way.
 */
#pragma once

#include <memory>

#include "Tovrenn.Runtime/account/social/ISocialPlatform.h"
#include "Tovrenn.Runtime/account/social/SocialService.h"

namespace Korrund {

class FacebookClient : public ISocialPlatform {
public:
    explicit FacebookClient(std::unique_ptr<SocialService> service) : service_(std::move(service)) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;  // it always asks the player
    void Logout() override;
    void GetToken(TokenReceived onSuccess, Failed onError) override;
    // The service must have started before its user is asked for, hence the order of the two
    // checks.
    bool IsAuthenticated() const override { return service_->IsStarted() && !service_->User().empty(); }
    std::string GetUserId() const override { return service_->User(); }
    std::string GetPlatform() const override { return "facebook"; }

private:
    using Ended = std::function<void(const std::string& word)>;  // empty: he is signed in
    void Start(Ended ended, int triesLeft);
    void SignIn(Ended ended);
    void RefreshToken(TokenReceived onSuccess, Failed onError);

    const std::unique_ptr<SocialService> service_;
    // True from Login until it has succeeded or failed. Meanwhile a second Login gets an error.
    bool isLoggingIn_ = false;
};

}  // namespace Korrund
