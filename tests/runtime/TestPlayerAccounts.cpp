#include <gmock/gmock.h>
#include <httplib.h>
#include <sqlite3.h>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Canvas.h"
#include "Engine/Preferences.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Label.h"
#include "Engine/Text/Markup.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/AccountRequest.h"
#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using Corvane::AuthManager, Corvane::Engine, Corvane::Error, Corvane::Localisation;

class Accounts : public Journey {
protected:
    // What the one callback said that was called.
    std::string Told() {
        EXPECT_TRUE(FramesUntil([&] { return !told.empty(); }));
        return std::exchange(told, {});
    }
    std::string IdToken() {
        AuthManager::GetToken(
            answered, [this](const Error& error) { answered(error.what()); }, true);
        return Told();
    }
    [[nodiscard]] bool KnowsAccount() {
        return Reach("lobby") && FramesUntil([] { return AccountManager::CurrentPlayerProfil() != nullptr; });
    }

    std::string told;
    const AccountManager::Answered answered = [this](const std::string& text) { told += text.empty() ? "done" : text; };
    const AccountManager::ProfilReceived received = [this](const AccountManager::Profil& profil) {
        told += profil->id;
    };
};

TEST_F(Accounts, AreTiedToAnIdentityAndFoundByIt) {
    ASSERT_TRUE(KnowsAccount());
    const std::string mine = AuthManager::UserID();
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->id, mine);
    EXPECT_TRUE(AccountManager::IsAccountUnsecured());
    AccountManager::GetProfilByGPGSID("google-alder", received, answered);
    EXPECT_EQ(Told(), "ID_NOT_FOUND");
    Corvane::Subscription broken =
        AccountManager::OnProfilUpdated().Connect([] { throw Error("a screen's own trouble"); });
    AccountManager::LinkAccountWithGPGS(IdToken(), "token-google-alder", answered, answered);
    EXPECT_THAT(Told(), testing::StartsWith("{")) << "in spite of it";
    broken.End();
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsId, "google-alder");
    EXPECT_TRUE(AccountManager::IsCurrentProfilBound());
    AccountManager::GetProfilByGPGSV2ID("google-alder", received, answered);
    EXPECT_EQ(Told(), "ID_NOT_FOUND") << "another service's identity";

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
    DllUtil::ExecDevConsoleCmd("offline");
    AccountManager::RestoreFromGPGS("token-google-alder", answered, answered);
    EXPECT_EQ(Told(), "HTTP_REQUEST_FAILED");
}

TEST_F(Accounts, FollowThePlayGamesIdentityToAnotherDevice) {
    End();
    Corvane::Preferences::SetText("SOCIAL_USER_gpgs", "gpgs-alder");
    Start();
    ASSERT_TRUE(KnowsAccount());
    const std::string mine = AuthManager::UserID();
    EXPECT_TRUE(FramesUntil([] { return AccountManager::SocialIdentityProfil() != nullptr; })) << "tied by itself";
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsv2Id, "gpgs-alder");

    End();
    std::filesystem::remove("identity.json");
    Start();
    ASSERT_TRUE(KnowsAccount());
    EXPECT_EQ(AuthManager::UserID(), mine) << "no second account";

    // A refused token is replaced; the next attempt waits for that.
    AuthManager::SignOut();
    AccountManager::SetSocialLoginToken("refused");
    LoginManager::EnterLoginScreen();
    const auto message = [] { return Corvane::Scenes::FindComponent<PopupMessage>(); };
    const auto isToldSomething = [&] { return message() && message()->Interactable(); };
    ASSERT_TRUE(FramesUntil(isToldSomething));
    AccountManager::ForceSocialProfilRefresh();
    message()->Back();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(AuthManager::UserID(), mine);

    // The same when the servers could not be asked at first.
    End();
    std::filesystem::remove("identity.json");
    Start();
    ASSERT_TRUE(Reach("intro"));
    DllUtil::ExecDevConsoleCmd("offline");
    ASSERT_TRUE(FramesUntil(isToldSomething));
    DllUtil::ExecDevConsoleCmd("online");
    message()->Back();
    ASSERT_TRUE(KnowsAccount());
    EXPECT_EQ(AuthManager::UserID(), mine);

    // Who plays with another account here is told.
    const Corvane::Subscription mismatch = AccountManager::onAccountMismatch().Connect([this] { told = "mismatch"; });
    AuthManager::SignOut();
    AuthManager::SignInAnomymously([this] { told = "new"; }, [](const Error&) {});
    EXPECT_EQ(Told(), "new");
    LoginManager::EnterLoginScreen();
    EXPECT_EQ(Told(), "mismatch");
    EXPECT_TRUE(AccountManager::IsThereAccountToRestore());
}

TEST_F(Accounts, AreNotEnteredBySignInsThatTookTooLong) {
    ASSERT_TRUE(KnowsAccount());
    const std::string mine = AuthManager::UserID(), token = IdToken();
    AuthManager::SignOut();
    const auto signIn = [&] {
        AuthManager::SignInWithCustomToken(
            token, [this] { answered(""); }, [this](const Error& error) { answered(error.what()); });
    };
    sqlite3* world = nullptr;  // another phone changes it and comes to no end
    sqlite3_open("Data/world/world.db", &world);
    ASSERT_EQ(sqlite3_exec(world, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr), SQLITE_OK);
    signIn();
    for (int frame = 0; frame < 200; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(std::exchange(told, {}), "TIMEOUT") << "once";
    sqlite3_close(world);
    for (int frame = 0; frame < 20; frame++) Engine::Frame(0.1f);
    EXPECT_EQ(told + AuthManager::UserID(), "");

    signIn();
    EXPECT_EQ(Told(), "done");
    EXPECT_EQ(AuthManager::UserID(), mine);
}

TEST_F(Accounts, TellThePlayerWhatWentWrong) {
    ASSERT_TRUE(Reach("login"));
    for (const char* word : {"HTTP_REQUEST_EXCEPTION", "HTTP_REQUEST_FAILED", "TIMEOUT", "Failed to read json",
                             "ID_NOT_FOUND", "LINK_IDENTITY_ALREADY_BOUND", "UNKNOWN_TOKEN", "Cancelled",
                             "NOT_LOGGED_IN", "NOT_SUPPORTED", "NOT_AUTHENTICATED", "CANCELLED", "FAILURE", "ERROR",
                             "Already logging in Facebook", "Already login in", "The sign-in service can't be reached"})
        EXPECT_NE(Localisation::GetLocaleText("gui", word), word);
}

TEST(AccountRequests, EndWithOneWord) {
    httplib::Server silent;  // takes calls and says nothing
    const std::string port = std::to_string(silent.bind_to_any_port("127.0.0.1"));
    setenv("http_proxy", "http://127.0.0.1:1", 1);  // not for what stays on this machine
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
        for (int frame = 0; frame < 200; frame++) {
            Engine::Frame(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(told, word) << url;
    }
    unsetenv("http_proxy");
    Engine::Reset();
    EXPECT_EQ(EscapeQueryValue("a/b~c&d=e+f #\xc3\xa9"), "a/b~c%26d%3De%2Bf%20%23%C3%A9");
}

TEST(PlayerProfil, IsReadFromAnyObject) {
    ASSERT_TRUE(PlayerProfil::Read("{}"));
    EXPECT_EQ(PlayerProfil::Read(R"({"id": "a", "medals": 7, "clan": 1})")->medals, 7);
    for (const char* text : {"", "null", "maintenance", "[]"}) EXPECT_FALSE(PlayerProfil::Read(text)) << text;
}

using Corvane::SceneObject;

class AccountRestore : public Journey {
protected:
    static Corvane::IViewManager& Views() { return *PluginManager::Instance()->gameInitialization->viewManager; }

    static const SceneObject* OpenView(const std::string& name) {
        for (const auto& scene : Corvane::Scenes::Open())
            for (const auto& root : scene->Roots()) {
                const SceneObject* view = root->Name() == name ? root.get() : root->FindBelow(name);
                if (view && view->IsActive() && Corvane::CanvasGroup::Of(*view).interactable) return view;
            }
        return nullptr;
    }
    // Answers what the view's text was.
    std::string Press(const std::string& view, const std::string& button) {
        EXPECT_TRUE(FramesUntil([&] { return OpenView(view) != nullptr; })) << view;
        const SceneObject* shown = OpenView(view);
        if (!shown) return "";
        const SceneObject* text = shown->FindBelow("text");
        const std::string read = text ? text->GetInChildren<Corvane::Label>()->Text() : "";
        shown->FindBelow(button)->GetInChildren<Corvane::Button>()->onClick();
        return read;
    }
    // Ties the player's account to the test identity Alder and answers its id.
    std::string TieToAlder() {
        EXPECT_TRUE(Reach("lobby"));
        bool done = false;
        const auto failed = [](const std::string& word) { ADD_FAILURE() << word; };
        const auto tie = [&](const std::string& token) {
            AccountManager::LinkAccountWithGPGS(
                token, "token-google-alder", [&](const std::string&) { done = true; }, failed);
        };
        AuthManager::GetToken(
            tie, [&](const Corvane::Error& error) { failed(error.what()); }, true);
        EXPECT_TRUE(FramesUntil([&] { return done; }));
        return AuthManager::UserID();
    }
};

TEST_F(AccountRestore, BringsThePlayerToAnotherDevice) {
    const std::string mine = TieToAlder();
    bool isNamed = false;
    RPCManager::SendRPC("SetPlayerName", Corvane::Params{{"name", "<b>Ann"}},
                        [&](const std::string&) { isNamed = true; });
    ASSERT_TRUE(FramesUntil([&] { return isNamed; }));
    End();
    for (const char* file : {"identity.json", "preferences.json"}) std::filesystem::remove(file);
    RememberPlayer();
    Start();
    ASSERT_TRUE(Reach("lobby"));
    ASSERT_NE(AuthManager::UserID(), mine);

    Corvane::Owned popup = std::make_shared<RestoreAccountPresenter>(Views());
    popup->Present();
    Press("PopupRestoreAccount", "googleButton");
    Press("PopupIdentities", "bryony");
    EXPECT_EQ(Press("PopupMessage", "okBtn"), Localisation::GetLocaleText("gui", "ID_NOT_FOUND"));
    ASSERT_TRUE(FramesUntil([] { return !OpenView("PopupMessage"); }));
    Press("PopupRestoreAccount", "googleButton");
    Press("PopupIdentities", "alder");
    EXPECT_THAT(Press("PopupQueryMessage", "yesButton"),
                testing::StartsWith(Corvane::EscapeMarkup("<b>Ann") + ", level 1, "));
    EXPECT_EQ(Press("PopupQueryMessage", "yesButton"), Localisation::GetLocaleText("gui", "restore_warninglose"));
    states.clear();
    ASSERT_TRUE(FramesUntil([&] { return states == "login lobby "; })) << states;
    EXPECT_EQ(AuthManager::UserID(), mine);
    popup = nullptr;
}

TEST_F(AccountRestore, DoesNotWaitForASilentServer) {
    TieToAlder();
    httplib::Server silent;  // takes calls and says nothing
    const int port = silent.bind_to_any_port("127.0.0.1");
    std::string told;
    const Corvane::Owned flow = std::make_shared<RestoreFlow>(Views(), false);
    const auto run = [&](const std::string& service) {
        flow->Service = service;
        flow->Execute([&] { told += "done "; }, [&](const std::string& error) { told += error; });
    };
    run("heron post");
    EXPECT_EQ(std::exchange(told, {}), Localisation::GetLocaleText("gui", "UNSUPPORTED"));

    SettingsManager::SetValue("gameclient", "loginurl", "http://127.0.0.1:" + std::to_string(port));
    run("google");
    Press("PopupIdentities", "alder");
    bool hasWaited = false;
    for (int frame = 0; frame < 300; frame++) {
        Engine::Frame(0.1f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        hasWaited |= OpenView("PopupLoading") != nullptr;
    }
    SettingsManager::SetValue("gameclient", "loginurl", "");  // it outlives the application
    EXPECT_TRUE(hasWaited);
    EXPECT_EQ(told, Localisation::GetLocaleText("gui", "TIMEOUT")) << "once";
    EXPECT_FALSE(OpenView("PopupLoading"));
}

}  // namespace
}  // namespace Korrund
