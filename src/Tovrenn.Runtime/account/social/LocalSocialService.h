#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Social.Runtime/SocialService.h"

namespace Korrund {

// Simulates a sign-in service on this machine. The player chooses one of a few test identities, or makes the sign-in be
// cancelled or fail. The device remembers the last choice.
//
// Users are named after service and identity, "google-alder"; their tokens are "token-google-alder".
class LocalSocialService : public SocialService {
public:
    explicit LocalSocialService(std::string service) : service_(std::move(service)) {}
    static std::unique_ptr<SocialService> Make(const std::string& service, const WebClient&) {
        return std::make_unique<LocalSocialService>(service);
    }

    void Start(Answered started, std::function<void(bool isCovered)> onCovered) override;
    bool IsStarted() const override { return isStarted_; }
    void CountLaunch() override;
    void SignOut() override;
    std::string User() const override { return user_; }
    std::optional<Token> CurrentToken() const override;
    void RefreshToken(Answered answered) override;

protected:
    void Authenticate(const Request& request, Answered answered) override;

private:
    std::string RememberedUser() const { return "SOCIAL_USER_" + service_; }  // the name of a preference
    void SetUser(const std::string& user);
    Answer SignedIn(bool withServerCode) const;

    const std::string service_;
    bool isStarted_ = false, isAsking_ = false;
    std::string user_;
    Time tokenExpires_;
    PopupSlot chooser_;
};

}  // namespace Korrund
