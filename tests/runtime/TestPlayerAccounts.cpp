/*
 * Checks how accounts are created, tied to outside identities, restored and left, along with the
 * requests this takes. The fixture collects the answers of callbacks in one string; a test starts
 * a request, then runs frames until the string is filled and takes it out. Several tests end and
 * start the game again with changed files, as if on another device. Others put a recording server,
 * a silent server or a locked database in the place of the simulated services, to see formats,
 * time limits and late answers.
 */
#include <gmock/gmock.h>
#include <httplib.h>
#include <sqlite3.h>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Runtime/account/AccountRequest.h"
#include "Tovrenn.Runtime/account/social/LocalSocialService.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/Files.h"
#include "tests/StopServer.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

// A service that needs some time to restore the signed-in player.
class SlowService : public LocalSocialService {
public:
    using LocalSocialService::LocalSocialService;

protected:
    // The request and the callback are captured by value, because the references would be gone
    // when the coroutine goes on five seconds later.
    void Authenticate(const Request& request, Answered answered) override {
        CoroutineHolder::Yield(Seconds(5), [=, this] { LocalSocialService::Authenticate(request, answered); });
    }
};

class Accounts : public Journey {
protected:
    // Waits until one of the callbacks was called, and returns its result.
    std::string Told() {
        // Taking the text out leaves the string empty, so the next call waits for a new answer. If
        // none comes, the check fails and the result is empty.
        EXPECT_TRUE(FramesUntil([&] { return !told.empty(); }));
        return std::exchange(told, {});
    }
    // Returns the error's text in place of a token if the request fails, so a failure shows up in
    // the comparison that follows.
    std::string IdToken() {
        AuthManager::GetToken(
            answered, [this](const Error& error) { answered(error.what()); }, true);
        return Told();
    }
    // The profile may arrive after the lobby has opened, so both are awaited in this order.
    [[nodiscard]] bool KnowsAccount() {
        return Reach("lobby") && FramesUntil([] { return AccountManager::CurrentPlayerProfil() != nullptr; });
    }

    std::string told;
    // An empty answer becomes "done", or it would look like no answer at all. Texts are appended,
    // so a callback that is called twice gives "donedone" and fails the comparison.
    const AccountManager::Answered answered = [this](const std::string& text) { told += text.empty() ? "done" : text; };
    const AccountManager::ProfilReceived received = [this](const AccountManager::Profil& profil) {
        told += profil->id;
    };
};

TEST_F(Accounts, AreLinkedToAnIdentityAndRestoredWithIt) {
    ASSERT_TRUE(KnowsAccount());
    const std::string mine = AuthManager::UserID();
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->id, mine);
    EXPECT_TRUE(AccountManager::IsAccountUnsecured());
    // Nobody is linked to this identity yet, so the search must fail before the link and not
    // merely return another player.
    AccountManager::GetProfilByGPGSID("google-alder", received, answered);
    EXPECT_EQ(Told(), "ID_NOT_FOUND");
    // A listener that throws must not keep the answer from the caller who asked for the link. It
    // is ended afterwards, since later updates would call it too.
    Subscription broken = AccountManager::OnProfilUpdated().Connect([] { throw Error("a screen's own trouble"); });
    AccountManager::LinkAccountWithGPGS(IdToken(), "token-google-alder", answered, answered);
    EXPECT_THAT(Told(), testing::StartsWith("{")) << "in spite of it";
    broken.End();
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsId, "google-alder");
    EXPECT_TRUE(AccountManager::IsCurrentProfilBound());
    AccountManager::GetProfilByGPGSV2ID("google-alder", received, answered);
    EXPECT_EQ(Told(), "ID_NOT_FOUND") << "another service's identity";

    // A second, empty account now tries to take the identity of the first. The link is refused,
    // and restoring with the same token leads back to the first account.
    AuthManager::SignOut();
    AuthManager::SignInAnomymously([this] { told = "new"; }, [](const Error&) {});
    EXPECT_EQ(Told(), "new");
    AccountManager::LinkAccountWithGPGS(IdToken(), "token-google-alder", answered, answered);
    EXPECT_EQ(Told(), "LINK_IDENTITY_ALREADY_BOUND");
    AccountManager::RestoreFromGPGS("alder", answered, answered);
    EXPECT_EQ(Told(), "UNKNOWN_TOKEN");
    AccountManager::RestoreFromGPGS("token-google-alder", answered, answered);
    EXPECT_EQ(Told(), "done");
    EXPECT_EQ(AuthManager::UserID(), mine);

    AccountManager::UnlinkAccountFromGPGS(IdToken(), answered, answered);
    EXPECT_THAT(Told(), testing::StartsWith("{"));
    EXPECT_TRUE(AccountManager::IsAccountUnsecured());
    // A token that worked a moment ago now gives the word for a failed connection, so the player
    // isn't told that it is unknown.
    DllUtil::ExecDevConsoleCmd("offline");
    AccountManager::RestoreFromGPGS("token-google-alder", answered, answered);
    EXPECT_EQ(Told(), "HTTP_REQUEST_FAILED");
}

TEST_F(Accounts, FollowThePlayGamesIdentityToAnotherDevice) {
    End();
    // Stored between End and Start, so that the game finds the identity on the device while it
    // starts.
    Preferences::SetText("SOCIAL_USER_gpgs", "gpgs-alder");
    Start();
    ASSERT_TRUE(KnowsAccount());
    const std::string mine = AuthManager::UserID();
    EXPECT_TRUE(FramesUntil([] { return AccountManager::SocialIdentityProfil() != nullptr; })) << "tied by itself";
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsv2Id, "gpgs-alder");

    End();
    // Without this file the device no longer knows its player, and the outside identity is the one
    // way back to the account.
    std::filesystem::remove("identity.json");
    Start();
    // The identity now takes five seconds to arrive. The login has to wait for it; going on
    // without it would create a second account.
    SocialPlatformManager::Init(
        {}, [](const std::string& service, const auto&) { return std::make_unique<SlowService>(service); });
    ASSERT_TRUE(KnowsAccount());
    EXPECT_EQ(AuthManager::UserID(), mine) << "no second account";

    // A refused token is replaced before the next attempt.
    AuthManager::SignOut();
    // Puts a token in place that the server doesn't accept. The login ends in a message, and by
    // then the token must have been exchanged, so that closing the message can lead to the lobby.
    AccountManager::SetSocialLoginToken("refused");
    LoginManager::EnterLoginScreen();
    ASSERT_TRUE(Opens<PopupMessage>());
    EXPECT_NE(AccountManager::SocialLoginToken(), "refused");
    AccountManager::ForceSocialProfilRefresh();
    Message();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(AuthManager::UserID(), mine);

    // The same when the servers were unreachable at first.
    End();
    std::filesystem::remove("identity.json");
    Start();
    ASSERT_TRUE(Reach("intro"));
    DllUtil::ExecDevConsoleCmd("offline");
    ASSERT_TRUE(Opens<PopupMessage>());
    // The connection returns before the message is closed, because closing it starts the next
    // attempt.
    DllUtil::ExecDevConsoleCmd("online");
    Message();
    ASSERT_TRUE(KnowsAccount());
    EXPECT_EQ(AuthManager::UserID(), mine);

    // The same when only the account server is unreachable, so that creating a new player would be possible.
    End();
    std::filesystem::remove("identity.json");
    // Nothing answers at port 1, so just the account requests fail. The file is written before the
    // start, which reads it.
    WriteFile("Data/device-settings.txt", "loginurl=http://127.0.0.1:1");
    Start();
    ASSERT_TRUE(Opens<PopupMessage>());
    EXPECT_FALSE(AccountManager::SocialIdentityProfil()) << "another server was asked";
    std::filesystem::remove("Data/device-settings.txt");
    // Removing the file isn't enough: the address has already been loaded and would be used for
    // the next attempt too.
    SettingsManager::SetValue("gameclient", "loginurl", "");
    EXPECT_EQ(Message(), Text("HTTP_REQUEST_FAILED"));
    ASSERT_TRUE(KnowsAccount());
    EXPECT_EQ(AuthManager::UserID(), mine);

    // A notice is sent when the player uses another account than the one of his identity.
    const Subscription mismatch = AccountManager::onAccountMismatch().Connect([this] { told = "mismatch"; });
    AuthManager::SignOut();
    // The new account is signed in, but the identity on the device still belongs to the first one,
    // which can therefore be restored.
    AuthManager::SignInAnomymously([this] { told = "new"; }, [](const Error&) {});
    EXPECT_EQ(Told(), "new");
    LoginManager::EnterLoginScreen();
    EXPECT_EQ(Told(), "mismatch");
    EXPECT_TRUE(AccountManager::IsThereAccountToRestore());
}

TEST_F(Accounts, AreForgottenWhenTheyAreUnlinkedOrLoggedOut) {
    End();
    Preferences::SetText("SOCIAL_USER_gpgs", "gpgs-alder");
    Start();
    ASSERT_TRUE(KnowsAccount() && FramesUntil(AccountManager::IsCurrentProfilBound));
    EXPECT_EQ(AccountManager::SocialService(), "gpgs");
    // A refused request must leave the known identity as it is; the profile is cleared after the
    // accepted one below.
    AccountManager::UnlinkAccountFromGPGSV2("nobody's", answered, answered);
    EXPECT_EQ(Told(), "UNKNOWN_TOKEN");
    EXPECT_TRUE(AccountManager::SocialIdentityProfil());
    AccountManager::UnlinkAccountFromGPGSV2(IdToken(), answered, answered);
    EXPECT_THAT(Told(), testing::StartsWith("{"));
    EXPECT_FALSE(AccountManager::SocialIdentityProfil());
    End();
    Start();
    ASSERT_TRUE(KnowsAccount());
    // The identity is still stored on the device, but a restart must not undo the player's
    // decision. The wait has to run out here.
    EXPECT_FALSE(FramesUntil(AccountManager::IsCurrentProfilBound)) << "by itself";

    // A Microsoft identity alone is enough to make the account no longer unsecured, but it doesn't
    // make it bound to the service in use on this device.
    AccountManager::UpdateProfil(R"({"msId": "m"})");
    EXPECT_FALSE(AccountManager::IsCurrentProfilBound() || AccountManager::IsAccountUnsecured());
    DllUtil::ExecDevConsoleCmd("error KICKED");
    ASSERT_TRUE(Reach("Error"));
    // An update that arrives after the player was thrown out must not bring the profile back.
    AccountManager::UpdateProfil("{}");
    EXPECT_FALSE(AccountManager::CurrentPlayerProfil());
}

// The simulated account server would accept our own mistakes. This server only records the requests, which are compared
// with the real format.
TEST_F(Accounts, RequestsHaveTheFormatOfTheAccountServer) {
    // The game signs in with the simulated server first; the address is changed afterwards, so the
    // recorded requests are those made below.
    ASSERT_TRUE(KnowsAccount());
    httplib::Server server;
    server.set_keep_alive_max_count(1);  // lets the server stop at once
    // Answers with the request's own path and query. The status 404 sends this text to the error
    // callback, where Told picks it up; a query ending in "=plain" gets 200, so that its text is
    // read as a profile.
    server.Get(".*", [](const httplib::Request& request, httplib::Response& answer) {
        answer.status = request.target.ends_with("=plain") ? 200 : 404;
        answer.set_content(request.target, "text/plain");
    });
    const std::string port = std::to_string(server.bind_to_any_port("127.0.0.1"));
    // Declared after the server, so it is destroyed first: its destructor requests the stop, which
    // runs the callback, and then joins the thread. This also holds when a check ends the test
    // early. The port is bound before the thread starts, so early requests find an open port.
    const std::jthread serving([&](std::stop_token ended) {
        const std::stop_callback stop(ended, [&] { StopServer(server); });
        server.listen_after_bind();
    });
    SettingsManager::SetValue("gameclient", "loginurl", "http://127.0.0.1:" + port + "/a");

    using A = AccountManager;
    // Restoring and unlinking have the same type, so the compiler wouldn't notice if the two were
    // swapped in a row; the paths compared below would.
    const struct {
        std::string idKey, tokenKey;
        decltype(&A::GetProfilByAppleID) find;
        decltype(&A::RestoreFromApple) restore, unlink;
        decltype(&A::LinkAccountWithApple) link;
    } services[] = {{"facebookid", "facebooktoken", A::GetProfilFacebookID, A::RestoreFromFacebook,
                     A::UnlinkAccountFromFacebook, A::LinkAccountWithFacebook},
                    {"gpgsid", "gpgstoken", A::GetProfilByGPGSID, A::RestoreFromGPGS, A::UnlinkAccountFromGPGS,
                     A::LinkAccountWithGPGS},
                    {"gpgsv2id", "gpgsv2token", A::GetProfilByGPGSV2ID, A::RestoreFromGPGSV2,
                     A::UnlinkAccountFromGPGSV2, A::LinkAccountWithGPGSV2},
                    {"gamecenterid", "gamecentertoken", A::GetProfilByGameCenterID, A::RestoreFromGameCenter,
                     A::UnlinkAccountFromGameCenter, A::LinkAccountWithGameCenter},
                    {"appleid", "appletoken", A::GetProfilByAppleID, A::RestoreFromApple, A::UnlinkAccountFromApple,
                     A::LinkAccountWithApple},
                    {"msid", "mstoken", A::GetProfilByMicrosoftID, A::RestoreFromMicrosoft,
                     A::UnlinkAccountFromMicrosoft, A::LinkAccountWithMicrosoft}};
    for (const auto& service : services) {
        // The identity contains "&", which has to arrive as %26 or it would begin another
        // parameter.
        service.find("a&b", received, answered);
        EXPECT_EQ(Told(), "/a/getplayerprofile?" + service.idKey + "=a%26b");
        service.restore("secret", answered, answered);
        EXPECT_EQ(Told(), "/a/getlogintoken?" + service.tokenKey + "=secret");
        service.link("me", "secret", answered, answered);
        EXPECT_EQ(Told(), "/a/extlink?token=me&" + service.tokenKey + "=secret");
        // Unlinking sends 0 in place of the service's token.
        service.unlink("me", answered, answered);
        EXPECT_EQ(Told(), "/a/extunlink?token=me&" + service.tokenKey + "=0");
    }
    A::GetProfilByFirebaseToken("plain", received, answered);
    EXPECT_EQ(Told(), "Failed to read json");
    // The log keeps the path of a request but not the token that was part of it.
    EXPECT_THAT(ReadFile("services.log").value_or(""),
                testing::AllOf(testing::HasSubstr("/a/extlink"), testing::Not(testing::HasSubstr("secret"))));
}

TEST_F(Accounts, AreNotEnteredAgainByARefreshThatWasStillRunning) {
    ASSERT_TRUE(KnowsAccount());
    AuthManager::GetToken(
        answered, [this](const Error&) { told = "failed"; }, true);
    // No frame passes after the request, so the refresh is still under way when the player signs
    // out. It must report a failure and leave nobody signed in.
    AuthManager::SignOut();
    EXPECT_EQ(Told(), "failed");
    EXPECT_EQ(AuthManager::UserID(), "");
}

TEST_F(Accounts, AreNotEnteredBySignInsThatTookTooLong) {
    ASSERT_TRUE(KnowsAccount());
    // The token is fetched before signing out, while there is still a player to ask for.
    const std::string mine = AuthManager::UserID(), token = IdToken();
    AuthManager::SignOut();
    const auto signIn = [&] {
        AuthManager::SignInWithCustomToken(
            token, [this] { answered(""); }, [this](const Error& error) { answered(error.what()); });
    };
    sqlite3* world = nullptr;  // another phone holds a transaction open
    sqlite3_open("Data/world/world.db", &world);
    // Takes the database's write lock at once, so the sign-in can't finish until the connection is
    // closed.
    ASSERT_EQ(sqlite3_exec(world, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr), SQLITE_OK);
    signIn();
    // 200 frames of 0.1 make 20 simulated seconds, enough for the time limit. The text is
    // appended, so a second answer would show.
    for (int frame = 0; frame < 200; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(std::exchange(told, {}), "TIMEOUT") << "once";
    // Closing the connection rolls its transaction back and frees the lock. The late sign-in may
    // now succeed in the database, but it must neither answer again nor enter the account.
    sqlite3_close(world);
    for (int frame = 0; frame < 20; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(told + AuthManager::UserID(), "");

    signIn();
    EXPECT_EQ(Told(), "done");
    EXPECT_EQ(AuthManager::UserID(), mine);
}

TEST_F(Accounts, TellThePlayerWhatWentWrong) {
    ASSERT_TRUE(Reach("login"));
    // These words reach the player through messages; a text equal to its word would mean that
    // there is no wording for it.
    for (const char* word : {"HTTP_REQUEST_EXCEPTION", "HTTP_REQUEST_FAILED", "TIMEOUT", "Failed to read json",
                             "ID_NOT_FOUND", "LINK_IDENTITY_ALREADY_BOUND", "UNKNOWN_TOKEN", "BAD_REQUEST", "Cancelled",
                             "NOT_LOGGED_IN", "NOT_SUPPORTED", "NOT_AUTHENTICATED", "CANCELLED", "FAILURE", "ERROR",
                             "Already logging in Facebook", "Already login in", "The sign-in service can't be reached"})
        EXPECT_NE(Text(word), word);
}

TEST(AccountRequests, EndWithOneWord) {
    httplib::Server silent;  // accepts connections but doesn't respond
    const std::string port = std::to_string(silent.bind_to_any_port("127.0.0.1"));
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // the proxy must not be used for addresses on this machine
    // The host itself must be this machine for plain http. In the fourth address the part before
    // "@" is user information and the host comes after it; the fifth is a name that just begins
    // like a local address.
    const std::pair<std::string, std::string> cases[] = {
        {"http://127.0.0.1:" + port + "/", "TIMEOUT"},
        {"http://127.0.0.1:1/", "HTTP_REQUEST_FAILED"},
        {"http://login.mirevale.example/", "HTTP_REQUEST_EXCEPTION"},
        {"http://127.0.0.1:" + port + "@login.mirevale.example/", "HTTP_REQUEST_EXCEPTION"},
        {"http://127.0.0.1.mirevale.example/", "HTTP_REQUEST_EXCEPTION"},
        {"https://", "HTTP_REQUEST_EXCEPTION"},
        {"", "HTTP_REQUEST_EXCEPTION"}};
    for (const auto& [url, word] : cases) {
        std::string told;
        const auto tell = [&told](const std::string& text) { told += text; };
        SendAccountRequest(url, tell, tell);
        EXPECT_EQ(told, "") << "not before the next frame";
        // Gives the network up to 5000 real milliseconds while the simulated clock stands still,
        // so the time limit can't strike first. The silent server is left out, as it needs the
        // clock.
        for (int frame = 0; frame < 5000 && told.empty() && word != "TIMEOUT"; frame++) {
            Engine::Frame(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Twenty simulated seconds bring the timeout for the silent server. For the other
        // addresses they show that no second word follows the first.
        for (int second = 0; second < 20; second++) Engine::Frame(1);
        EXPECT_EQ(told, word) << url;
    }
    unsetenv("http_proxy");
    Engine::Reset();
    // The slash and the tilde stay as they are, a space becomes %20 and not "+", and the accented
    // letter is written as its two UTF-8 bytes.
    EXPECT_EQ(EscapeQueryValue("a/b~c&d=e+f #\xc3\xa9"), "a/b~c%26d%3De%2Bf%20%23%C3%A9");
}

TEST(PlayerProfil, IsReadFromAnyObject) {
    ASSERT_TRUE(PlayerProfil::Read("{}"));
    // A member that the profile doesn't need, or of an unexpected type, must not spoil the rest.
    EXPECT_EQ(PlayerProfil::Read(R"({"id": "a", "medals": 7, "clan": 1})")->medals, 7);
    for (const char* text : {"", "null", "maintenance", "[]"}) EXPECT_FALSE(PlayerProfil::Read(text)) << text;
}

}  // namespace
}  // namespace Korrund
