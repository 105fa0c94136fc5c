#pragma once

#include <memory>
#include <vector>

#include "Corvane.Social.Runtime/ISocialPlatform.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Corvane {

class FacebookClient : public ISocialPlatform {
public:
    struct FBFriend {};  // empty: the game reads nothing about friends

    explicit FacebookClient(std::unique_ptr<SocialService> service) : service_(std::move(service)) {}

    void Login(Succeeded onSuccess, Failed onError,
               bool silent) override;  // always asks the player, also with `silent`
    void Logout() override;
    void GetToken(TokenReceived onSuccess, Failed onError) override;
    bool IsAuthenticated() const override { return service_->IsStarted() && !service_->User().empty(); }
    std::string GetUserId() const override { return service_->User(); }
    std::string GetPlatform() const override { return "facebook"; }

    std::vector<std::string> Permissions;  // permissions that a sign-in asks for
    std::vector<FBFriend> Friends;         // friends of the signed-in player

private:
    using Ended = std::function<void(const std::string& word)>;  // called with an error word; empty after success
    void Start(Ended ended, int triesLeft);
    void SignIn(Ended ended);
    void RefreshToken(TokenReceived onSuccess, Failed onError);

    const std::unique_ptr<SocialService> service_;
    bool isLoggingIn_ = false;
};

}  // namespace Corvane
