#include <gtest/gtest.h>

#include "Tovrenn.Runtime/account/social/SocialPlatformManager.h"

namespace Korrund {
namespace {

using Outcome = SocialService::Outcome;

// Answers when the test wants it to.
class FakeService : public SocialService {
public:
    void Start(std::function<void()> done) override {
        starts++;
        isStarted = canStart;
        done();
    }
    bool IsStarted() const override { return isStarted; }
    void SignIn(bool, Answer answer) override { asked.push_back(std::move(answer)); }
    void SignOut() override { user.clear(); }
    std::string User() const override { return user; }
    std::optional<Token> CurrentToken() const override { return token; }
    void RefreshToken(Answer answer) override { asked.push_back(std::move(answer)); }

    void Reply(Outcome outcome) {
        for (const Answer& answer : std::exchange(asked, {})) answer(outcome);
    }

    int starts = 0;
    bool canStart = true, isStarted = false;
    std::string user;
    std::optional<Token> token;
    std::vector<Answer> asked;
};

class SocialPlatforms : public testing::Test {
protected:
    SocialPlatforms() {
        SocialPlatformManager::Reset();
        SocialPlatformManager::Init([this](const std::string&) {
            auto made = std::make_unique<FakeService>();
            service = made.get();
            return made;
        });
    }
    ~SocialPlatforms() override { SocialPlatformManager::Reset(); }

    std::string Told() { return std::exchange(told, {}); }

    FakeService* service = nullptr;  // the last one that was made
    std::string told;
    const ISocialPlatform::Succeeded succeeded = [this] { told += "ok "; };
    const ISocialPlatform::TokenReceived received = [this](const std::string& token) { told += token + " "; };
    const ISocialPlatform::Failed failed = [this](const std::string& word) { told += word + " "; };
};

TEST_F(SocialPlatforms, WhoeverAsksMeanwhileGetsTheSameAnswerOnce) {
    const Corvane::Subscription changes =
        SocialPlatformManager::OnAuthenticationChanged().Connect([this] { told += "changed "; });
    SocialPlatformManager::Login(succeeded, failed, false);  // joins the silent one of the start
    EXPECT_EQ(service->asked.size(), 1u);
    service->Reply(Outcome::Failed);
    EXPECT_EQ(Told(), "ERROR ");

    SocialPlatformManager::GetToken(received, failed);
    EXPECT_EQ(Told(), "NOT_LOGGED_IN ");
    SocialPlatformManager::Login(succeeded, failed, false);
    SocialPlatformManager::Login(succeeded, nullptr, false);
    EXPECT_EQ(service->asked.size(), 1u);
    service->user = "mira";
    service->Reply(Outcome::Success);
    EXPECT_EQ(Told(), "ok ok changed ");

    service->token = {"t", Corvane::Time::Now()};
    SocialPlatformManager::GetToken(received, failed);
    SocialPlatformManager::GetToken(received, failed);
    EXPECT_EQ(service->asked.size(), 1u);
    service->Reply(Outcome::Success);
    EXPECT_EQ(Told(), "t t ");
}

TEST_F(SocialPlatforms, AClientIsMadeOnceAndOnlyForAKnownService) {
    for (const char* name : {"dummy", "facebook", "google", "gpgs"}) {
        ISocialPlatform* client = SocialPlatformManager::GetClient(name);
        ASSERT_TRUE(client) << name;
        EXPECT_EQ(client->GetPlatform(), name);
        EXPECT_EQ(SocialPlatformManager::GetClient(name), client);
    }
    EXPECT_FALSE(SocialPlatformManager::GetClient("letterbox"));
}

TEST_F(SocialPlatforms, ASecondSignInIsRefusedAndTheFirstGoesOn) {
    for (const auto& [name, word] :
         {std::pair("google", "Already login in "), {"facebook", "Already logging in Facebook "}}) {
        ISocialPlatform& client = *SocialPlatformManager::GetClient(name);
        client.Login(succeeded, failed, false);
        client.Login(succeeded, failed, false);
        EXPECT_EQ(Told(), word);
        service->user = "mira";
        service->Reply(Outcome::Success);
        EXPECT_EQ(Told(), "ok ");
        EXPECT_EQ(client.GetUserId(), "mira");
    }
}

TEST_F(SocialPlatforms, AServiceThatDoesNotStartIsGivenUp) {
    ISocialPlatform& client = *SocialPlatformManager::GetClient("facebook");
    service->canStart = false;
    client.Login(succeeded, failed, false);
    EXPECT_EQ(Told(), "FAILURE ");
    EXPECT_EQ(service->starts, 3);
    service->canStart = true;
    client.Login(succeeded, failed, false);
    service->Reply(Outcome::Cancelled);
    EXPECT_EQ(Told(), "CANCELLED ");
}

TEST_F(SocialPlatforms, ATokenThatIsAboutToExpireIsRenewedFirst) {
    ISocialPlatform& client = *SocialPlatformManager::GetClient("facebook");
    service->isStarted = true;
    service->user = "mira";
    service->token = {"fresh", Corvane::Time::Now().AddSeconds(3600)};
    client.GetToken(received, failed);
    EXPECT_EQ(Told(), "fresh ");

    service->token = {"old", Corvane::Time::Now().AddSeconds(5)};
    client.GetToken(received, failed);
    EXPECT_EQ(Told(), "");
    service->token = {"new", Corvane::Time::Now().AddSeconds(3600)};
    service->Reply(Outcome::Success);
    EXPECT_EQ(Told(), "new ");

    service->token = {"old", Corvane::Time::Now().AddSeconds(-5)};
    client.GetToken(received, failed);
    service->Reply(Outcome::Cancelled);
    EXPECT_EQ(Told(), "CANCELLED ");
}

}  // namespace
}  // namespace Korrund
