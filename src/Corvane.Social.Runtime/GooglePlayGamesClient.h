#pragma once

#include <memory>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Corvane {

// The player's identity for games on this phone, which is mostly available without a question.
class GooglePlayGamesClient : public ISocialPlatform {
public:
    explicit GooglePlayGamesClient(std::unique_ptr<SocialService> service) : service_(std::move(service)) {}

    void Login(Succeeded onSuccess, Failed onError, bool silent) override;
    void Logout() override {}  // does nothing: players sign out in the phone's settings
    void GetToken(TokenReceived onSuccess, Failed onError) override;
    bool IsAuthenticated() const override { return !service_->User().empty(); }
    std::string GetUserId() const override { return service_->User(); }
    std::string GetPlatform() const override { return "gpgs"; }

private:
    const std::unique_ptr<SocialService> service_;
};

}  // namespace Corvane
