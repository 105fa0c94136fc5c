/*
 * Declares a sign-in client that owns its service and derives its login state from the stored user
 * id.
 */
#pragma once

#include <memory>

#include "Tovrenn.Runtime/account/social/ISocialPlatform.h"
#include "Tovrenn.Runtime/account/social/SocialService.h"

namespace Korrund {

class GoogleClient : public ISocialPlatform {
public:
    explicit GoogleClient(std::unique_ptr<SocialService> service) : service_(std::move(service)) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;
    void Logout() override;
    void GetToken(TokenReceived onSuccess, Failed onError) override;
    bool IsAuthenticated() const override { return !user_.empty(); }
    std::string GetUserId() const override { return user_; }
    std::string GetPlatform() const override { return "google"; }

private:
    const std::unique_ptr<SocialService> service_;
    // Empty means signed out. It is a copy taken at sign-in, not a live question to the service.
    std::string user_;
    // True from Login until the service answers.
    bool isLoggingIn_ = false;
};

}  // namespace Korrund
