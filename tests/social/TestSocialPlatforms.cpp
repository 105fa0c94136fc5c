/*
 * Checks logins and token requests of the social platforms against a fake service that holds its
 * callbacks until a test replies. Requests go through SocialPlatformManager or straight to one
 * client, which passes them to the fake, and the outcomes come back as words collected in one
 * string. The fixture keeps a pointer to the newest fake so that a test can set its user, token
 * and start behaviour before it replies. Time passes only through Engine::Frame, so timeouts are
 * reached by running frames.
 */
#include <gtest/gtest.h>

#include "Corvane.Social.Runtime/GoogleClient.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Engine.h"
#include "base/Error.h"

namespace Corvane {
namespace {

using Answer = SocialService::Answer;

Answer Cancelled() {
    Answer answer;
    answer.isCancelled = true;
    return answer;
}
Answer Failure(const std::string& error) {
    Answer answer;
    answer.error = error;
    return answer;
}
// The server code differs from the token so that a test can see which of the two a client hands
// out. Negative seconds make a token that has already expired.
Answer With(const std::string& token, double secondsLeft = 3600) {
    Answer answer;
    answer.token = {token, Time::Now().AddSeconds(secondsLeft)};
    answer.serverCode = token + "-code";
    return answer;
}

// Responds when the test asks for it.
class FakeService : public SocialService {
public:
    // The callback is queued even when the start fails, and unless the fake is silent it is
    // answered before Start returns. Callers therefore have to look at IsStarted, as the empty
    // answer carries no error.
    void Start(Answered started, std::function<void(bool)>) override {
        starts++;
        isStarted = canStart;
        asked.push_back(std::move(started));
        if (!isSilent) Reply({});
    }
    bool IsStarted() const override { return isStarted; }
    void CountLaunch() override { launches++; }
    void Authenticate(const Request&, Answered answered) override { asked.push_back(std::move(answered)); }
    void SignOut() override { user.clear(); }
    std::string User() const override { return user; }
    std::optional<Token> CurrentToken() const override { return token; }
    void RefreshToken(Answered answered) override { asked.push_back(std::move(answered)); }

    void Reply(const Answer& answer) {
        // The list is emptied before the callbacks run. A callback may ask for something new, as
        // when a start leads on to Authenticate, and that request then waits for the next Reply
        // instead of changing the list during the loop.
        for (const Answered& answered : std::exchange(asked, {})) answered(answer);
    }

    int starts = 0, launches = 0;
    bool canStart = true, isStarted = false, isSilent = false;
    std::string user;
    std::optional<Token> token;
    std::vector<Answered> asked;
};

class SocialPlatforms : public testing::Test {
protected:
    SocialPlatforms() {
        SocialPlatformManager::Reset();
        // Each client made through the manager gets a fake of its own. The raw pointer is valid
        // only as long as the owner of that fake lives.
        SocialPlatformManager::Init({}, [this](const std::string&, const SocialService::WebClient&) {
            auto made = std::make_unique<FakeService>();
            service = made.get();
            return made;
        });
    }
    ~SocialPlatforms() override {
        Engine::Reset();
        SocialPlatformManager::Reset();
    }

    // Reading also clears, so each check sees just the words added since the one before.
    std::string Told() { return std::exchange(told, {}); }

    FakeService* service = nullptr;  // the service that was created last
    std::string told;
    const ISocialPlatform::Succeeded succeeded = [this] { told += "ok "; };
    const ISocialPlatform::TokenReceived received = [this](const std::string& token) { told += token + " "; };
    const ISocialPlatform::Failed failed = [this](const std::string& word) { told += word + " "; };
};

TEST_F(SocialPlatforms, ConcurrentLoginsShareOneResponse) {
    const Subscription changes =
        SocialPlatformManager::OnAuthenticationChanged().Connect([this] { told += "changed "; });
    SocialPlatformManager::Login(succeeded, failed, false);  // joins the silent login that started with the game
    EXPECT_EQ(service->asked.size(), 1u);
    service->Reply(Failure("no network"));
    // This login reports the plain word ERROR and not the service's text. The Facebook client,
    // tested further down, passes the text on.
    EXPECT_EQ(Told(), "ERROR ");

    // Without a login the failure comes at once, with no reply from the service needed.
    SocialPlatformManager::GetToken(received, failed);
    EXPECT_EQ(Told(), "NOT_LOGGED_IN ");
    // A callback that throws must not keep the later ones from running, and a missing failure
    // callback is accepted. Three logins make one request, and the two counting callbacks give "ok
    // ok". The listeners of the change come after them.
    SocialPlatformManager::Login([] { throw Error("a screen's own trouble"); }, failed, false);
    SocialPlatformManager::Login(succeeded, failed, false);
    SocialPlatformManager::Login(succeeded, nullptr, false);
    EXPECT_EQ(service->asked.size(), 1u);
    // The fake doesn't set a user by itself, so the test signs one in before it replies.
    service->user = "mira";
    service->Reply({});
    EXPECT_EQ(Told(), "ok ok changed ");

    SocialPlatformManager::GetToken(received, failed);
    SocialPlatformManager::GetToken(received, failed);
    EXPECT_EQ(service->asked.size(), 1u);
    service->Reply(With("t"));
    // One answer serves both callers, and what they receive is the server code, not the token "t".
    EXPECT_EQ(Told(), "t-code t-code ");
}

TEST_F(SocialPlatforms, OnlyThePlayerMayTakeHisTime) {
    SocialPlatformManager::Login(succeeded, failed, false);  // joins the silent login that started with the game
    // 200 frames of 0.1 s are 20 s. The silent login has given up by then, while the next one,
    // asked for after the game's own attempt is over, is still waiting after as long a time.
    for (int frame = 0; frame < 200; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(Told(), "ERROR ");
    SocialPlatformManager::Login(succeeded, failed, false);
    for (int frame = 0; frame < 200; frame++) Engine::Frame(0.1f);
    EXPECT_TRUE(SocialPlatformManager::IsLoggingIn());
    service->Reply(Cancelled());
    EXPECT_EQ(Told(), "CANCELLED ");
}

TEST_F(SocialPlatforms, AClientIsMadeOnceAndOnlyForAKnownService) {
    for (const char* name : {"dummy", "facebook", "google", "gpgs"}) {
        ISocialPlatform* client = SocialPlatformManager::GetClient(name);
        ASSERT_TRUE(client) << name;
        EXPECT_EQ(client->GetPlatform(), name);
        EXPECT_EQ(SocialPlatformManager::GetClient(name), client);
    }
    // An unknown name gives a null pointer, not an error.
    EXPECT_FALSE(SocialPlatformManager::GetClient("letterbox"));
}

TEST_F(SocialPlatforms, ASecondSignInIsRefusedAndTheFirstGoesOn) {
    // The first element spells out std::pair so that the type of the list can be deduced from it.
    // The second can then be plain braces.
    for (const auto& [name, word] :
         {std::pair("google", "Already login in "), {"facebook", "Already logging in Facebook "}}) {
        // Getting the client comes first because making it points "service" at the fake that this
        // client uses.
        ISocialPlatform& client = *SocialPlatformManager::GetClient(name);
        client.Login(succeeded, failed, false);
        // The refusal is immediate and goes only to the second caller. The first request stays
        // queued and is answered by the Reply below.
        client.Login(succeeded, failed, false);
        EXPECT_EQ(Told(), word);
        service->user = "mira";
        service->Reply({});
        EXPECT_EQ(Told(), "ok ");
        EXPECT_EQ(client.GetUserId(), "mira");
    }
}

TEST_F(SocialPlatforms, AServiceThatDoesNotStartIsGivenUp) {
    ISocialPlatform& client = *SocialPlatformManager::GetClient("facebook");
    // Start answers at once, but IsStarted stays false. All three attempts happen inside the one
    // Login call, since no frame runs before the check.
    service->canStart = false;
    client.Login(succeeded, failed, false);
    EXPECT_EQ(Told(), "FAILURE ");
    EXPECT_EQ(service->starts, 3);

    // Now Start keeps its callback, so the login can end only by running out of time, which it
    // does within 20 s.
    service->isSilent = true;
    client.Login(succeeded, failed, false);
    EXPECT_EQ(Told(), "");
    for (int frame = 0; frame < 200; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(Told(), "TIMEOUT ");
    // The late answer reports a successful start. It must not lead to Authenticate, because the
    // login it belonged to has already been reported as failed.
    service->isStarted = true;
    service->Reply({});
    EXPECT_TRUE(service->asked.empty()) << "it comes too late to ask the player";

    service->isStarted = service->isSilent = false;
    service->canStart = true;
    client.Login(succeeded, failed, false);
    // One launch is expected for the whole test, although Start was called several times.
    EXPECT_EQ(service->launches, 1);
    service->Reply(Cancelled());
    EXPECT_EQ(Told(), "CANCELLED ");
}

TEST_F(SocialPlatforms, FacebookSaysItselfWhatWentWrong) {
    Answer stillSignedIn = With("t");
    // A valid token outweighs the cancel flag, so this case counts as a success.
    stillSignedIn.isCancelled = true;
    const std::pair<Answer, std::string> cases[] = {{Failure("The app is not known"), "The app is not known "},
                                                    {Cancelled(), "CANCELLED "},
                                                    {stillSignedIn, "ok "},
                                                    {With("t"), "ok "}};
    ISocialPlatform& client = *SocialPlatformManager::GetClient("facebook");
    for (const auto& [answer, word] : cases) {
        client.Login(succeeded, failed, false);
        service->Reply(answer);
        EXPECT_EQ(Told(), word);
    }
}

TEST_F(SocialPlatforms, ATokenThatIsAboutToExpireIsRenewedFirst) {
    ISocialPlatform& client = *SocialPlatformManager::GetClient("facebook");
    // Setting the state of the fake directly stands in for a login. The token has an hour left, so
    // it is handed out without a reply.
    service->isStarted = true;
    service->user = "mira";
    service->token = With("fresh").token;
    client.GetToken(received, failed);
    EXPECT_EQ(Told(), "fresh ");

    Answer expired = With("old", -5);
    // The same mix of token and cancel flag as in the test before, but this token ran out 5 s ago,
    // so the flag decides.
    expired.isCancelled = true;
    const std::pair<Answer, std::string> cases[] = {
        {With("new"), "new "}, {expired, "CANCELLED "}, {Failure("no network"), "no network "}};
    // Five seconds left is still valid but too short to hand out. Reply doesn't store the new
    // token in the fake, so each of the three passes starts from this old one.
    service->token = With("old", 5).token;
    for (const auto& [answer, word] : cases) {
        client.GetToken(received, failed);
        EXPECT_EQ(Told(), "");
        service->Reply(answer);
        EXPECT_EQ(Told(), word);
    }
}

TEST_F(SocialPlatforms, AServerCodeServesOnce) {
    auto made = std::make_unique<FakeService>();
    // The pointer is taken before the move, which leaves "made" empty.
    service = made.get();
    GoogleClient client(std::move(made), true);
    client.Login(succeeded, failed, false);
    service->user = "mira";
    service->Reply(With("first"));
    // The code that came with the login is used up here without a new request. Each later call has
    // to wait for a fresh answer.
    client.GetToken(received, failed);
    EXPECT_EQ(Told(), "ok first-code ");
    for (const auto& [answer, word] : {std::pair(With("second"), "second-code "), {Cancelled(), "CANCELLED "}}) {
        client.GetToken(received, failed);
        EXPECT_EQ(Told(), "");
        service->user = "mira";
        service->Reply(answer);
        EXPECT_EQ(Told(), word);
    }
    // The cancelled renewal ends the login, even though a user was set just before that reply.
    EXPECT_FALSE(client.IsAuthenticated());
}

}  // namespace
}  // namespace Corvane
