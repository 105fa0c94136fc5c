#pragma once

#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Corvane {

class GoogleClient : public ISocialPlatform {
public:
    // With `givesServerCodes` its tokens are codes that a server can use once, instead of the player's identity.
    GoogleClient(std::unique_ptr<SocialService> service, bool givesServerCodes)
        : service_(std::move(service)), givesServerCodes_(givesServerCodes) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;
    void Logout() override;
    void GetToken(TokenReceived onSuccess, Failed onError) override;  // may ask the player if it gives server codes
    bool IsAuthenticated() const override { return !user_.empty(); }
    std::string GetUserId() const override { return user_; }
    std::string GetPlatform() const override { return "google"; }

private:
    const std::unique_ptr<SocialService> service_;
    const bool givesServerCodes_;
    std::string user_, identityToken_;
    std::string serverCode_;  // empty: used already
    bool isLoggingIn_ = false;
};

}  // namespace Corvane
