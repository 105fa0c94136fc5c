#pragma once

#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Corvane {

// The player's identity for games on his phone: mostly it can be had without asking.
class GooglePlayGamesClient : public ISocialPlatform {
public:
    explicit GooglePlayGamesClient(std::unique_ptr<SocialService> service) : service_(std::move(service)) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;
    void Logout() override {}  // only the phone's owner can, in the phone's settings
    void GetToken(TokenReceived onSuccess, Failed onError) override;
    bool IsAuthenticated() const override { return !service_->User().empty(); }
    std::string GetUserId() const override { return service_->User(); }
    std::string GetPlatform() const override { return "gpgs"; }

private:
    const std::unique_ptr<SocialService> service_;
};

}  // namespace Corvane
