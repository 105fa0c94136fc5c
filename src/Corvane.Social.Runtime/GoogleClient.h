#pragma once

#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Corvane {

class GoogleClient : public ISocialPlatform {
public:
    // With `givesServerCodes` its tokens are codes, each of which a server can use once, and not the player's identity.
    GoogleClient(std::unique_ptr<SocialService> service, bool givesServerCodes)
        : service_(std::move(service)), givesServerCodes_(givesServerCodes) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;
    void Logout() override;
    void GetToken(TokenReceived onSuccess, Failed onError) override;  // may ask the player when it gives codes
    bool IsAuthenticated() const override { return !user_.empty(); }
    std::string GetUserId() const override { return user_; }
    std::string GetPlatform() const override { return "google"; }

private:
    const std::unique_ptr<SocialService> service_;
    const bool givesServerCodes_;
    std::string user_, identityToken_;
    std::string serverCode_;  // empty: it has been given away
    bool isLoggingIn_ = false;
};

}  // namespace Corvane
