/*
 * Plays the linking of an account to an identity, and its restoration on another phone, through
 * the real popups and the local account service. The fixture opens a presenter, picks a service
 * and then an identity, and waits for questions, messages or the popup's end. Most restoring tests
 * begin with SecureAndChangePhones, which leaves a linked old account and a new player in the
 * lobby. A restore asks twice, first about the account found and then about the loss of the
 * current one. Timeouts, cancelling and the mandatory wallet are covered as well.
 */
#include <gmock/gmock.h>
#include <httplib.h>
#include <sqlite3.h>

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Platform.h"
#include "Engine/Text/Markup.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"
#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Files.h"
#include "base/Text.h"
#include "tests/runtime/FakeWallet.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using Settings = SecureAccountPresenter::Settings;
using Service = ServicesView::MaybeButton ServicesView::*;

class AccountPopups : public Journey {
protected:
    void SetUp() override { EnterLobby(); }
    // Drops the presenter while the views and the wallet that it was given still exist.
    void TearDown() override { popup = nullptr; }

    // Waits for the profile too, because tests read its fields through the pointer.
    void EnterLobby() {
        ASSERT_TRUE(Reach("lobby"));
        ASSERT_TRUE(FramesUntil([] { return AccountManager::CurrentPlayerProfil() != nullptr; }));
    }
    void OpenSecuring(Settings settings) {
        popup = std::make_shared<SecureAccountPresenter>(Views(), &wallet, settings);
        popup->Present();
    }
    [[nodiscard]] bool Closes() {
        return FramesUntil([this] { return !popup->IsPresenting(); });
    }
    // Two popups take part: the service is tapped in the first, which opens the choice of
    // identities for the second tap.
    void SecureAs(Ref<Button> PopupIdentities::*identity, Service service = &ServicesView::googleButton) {
        Tap<PopupSecureAccount, ServicesView::MaybeButton>(service);
        Tap(identity);
    }
    void OpenRestoring() {
        popup = std::make_shared<RestoreAccountPresenter>(Views());
        popup->Present();
    }
    void RestoreAs(Ref<Button> PopupIdentities::*identity, Service service = &ServicesView::googleButton) {
        Tap<PopupRestoreAccount, ServicesView::MaybeButton>(service);
        Tap(identity);
    }
    // Links the account to Alder's identity, then starts as a new player on another phone. Returns the id of the old
    // player.
    std::string SecureAndChangePhones(Service service = &ServicesView::googleButton) {
        OpenSecuring(Settings::Closable);
        SecureAs(&PopupIdentities::alder, service);
        EXPECT_TRUE(Closes());
        // The presenter holds the views of the application that is about to end, so it has to go
        // first.
        popup = nullptr;
        const std::string mine = AuthManager::UserID();
        End();
        // Removes what the phone remembers of its player. The rest of the folder stays, including
        // the world's database, so the old account can still be found.
        for (const char* file : {"identity.json", "preferences.json"}) std::filesystem::remove(file);
        Preferences::Reset();
        RememberPlayer();
        Start();
        EnterLobby();
        EXPECT_NE(AuthManager::UserID(), mine);
        return mine;
    }
    // Both questions of a restore use the same view class, so the beginning of the text tells
    // which one is open.
    [[nodiscard]] bool Asks(const std::string& start) {
        return FramesUntil(
            [&] { return Shown<PopupQueryMessage>() && Shown<PopupQueryMessage>()->text->Text().starts_with(start); });
    }
    // After this call, the account server accepts connections but doesn't respond.
    void SilenceServer() {
        // The server is bound but its loop is never started: the system completes connections to
        // the port, and no code reads the requests.
        const std::string port = std::to_string(silent.bind_to_any_port("127.0.0.1"));
        SettingsManager::SetValue("gameclient", "loginurl", "http://127.0.0.1:" + port);
    }
    // All messages that are shown within a minute.
    static std::string MessagesOfAMinute() {
        std::string told;
        for (int frame = 0; frame < 600; frame++) {
            Engine::Frame(0.1f);
            const auto message = Shown<PopupMessage>();
            if (!message) continue;
            told += message->text->Text();
            message->Close();
        }
        EXPECT_FALSE(Shown<PopupLoading>());
        return told;
    }

    httplib::Server silent;
    FakeWallet wallet;
    // Declared after the wallet, so it is destroyed before the wallet that the presenter points
    // to.
    Owned<PresenterBase> popup;
};

TEST_F(AccountPopups, AnIdentityOfAnotherAccountCanNotBeLinked) {
    OpenSecuring(Settings::Closable);
    SecureAs(&PopupIdentities::failButton);
    EXPECT_EQ(Message(), Text("FAILURE"));
    // The popup is still open after the failure, so a second attempt needs no new presenter.
    SecureAs(&PopupIdentities::alder);
    EXPECT_TRUE(Closes());
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsId, "google-alder");

    const std::string first = AuthManager::UserID();
    AuthManager::SignOut();
    AuthManager::SignInAnomymously([] {}, [](const Error&) {});
    // The id can be empty between signing out and in, so a mere difference from the first one
    // would not be enough.
    ASSERT_TRUE(FramesUntil([&] { return !AuthManager::UserID().empty() && AuthManager::UserID() != first; }));
    // This profile still belongs to the first player and carries the linked identity, so it must
    // not be used for the new one.
    AccountManager::SetCurrentPlayerProfil(nullptr);
    popup->Present();
    SecureAs(&PopupIdentities::alder);
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    EXPECT_THAT(Shown<PopupQueryMessage>()->text->Text(), testing::HasSubstr("belongs to"));
}

TEST_F(AccountPopups, BringThePlayerToAnotherDevice) {
    bool isNamed = false;
    // The name contains markup, to show that the question below displays it escaped.
    RPCManager::SendRPC("SetPlayerName", Params{{"name", "<b>Ann"}}, [&](const std::string&) { isNamed = true; });
    ASSERT_TRUE(FramesUntil([&] { return isNamed; }));
    const std::string mine = SecureAndChangePhones();

    OpenRestoring();
    // Nobody has linked this identity, so no account is found and the popup stays open for the
    // next choice.
    RestoreAs(&PopupIdentities::bryony);
    EXPECT_EQ(Message(), Text("ID_NOT_FOUND"));
    RestoreAs(&PopupIdentities::alder);
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    EXPECT_THAT(Shown<PopupQueryMessage>()->text->Text(), testing::StartsWith(EscapeMarkup("<b>Ann") + ", level 1, "));
    Tap(&PopupQueryMessage::yesButton);
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    EXPECT_EQ(Shown<PopupQueryMessage>()->text->Text(), Text("restore_warninglose"));
    Tap(&PopupQueryMessage::yesButton);
    // From here on, the states must be exactly login and then lobby: the game enters again with
    // the restored account.
    states.clear();
    ASSERT_TRUE(FramesUntil([&] { return states == "login lobby "; })) << states;
    EXPECT_EQ(AuthManager::UserID(), mine);
}

TEST_F(AccountPopups, KeepTheServicesApart) {
    // Each case names the button, the profile's field that has to receive the identity, and the
    // identity's value. Alder has a different one with each service.
    const std::tuple<Service, std::string PlayerProfil::*, std::string> cases[] = {
        {&ServicesView::facebookButton, &PlayerProfil::facebookId, "facebook-alder"},
        {&ServicesView::gpgsButton, &PlayerProfil::gpgsv2Id, "gpgs-alder"}};
    for (const auto& [service, field, identity] : cases) {
        const std::string mine = SecureAndChangePhones(service);
        OpenRestoring();
        RestoreAs(&PopupIdentities::alder, service);
        Tap(&PopupQueryMessage::yesButton);
        ASSERT_TRUE(Asks(Text("restore_warninglose"))) << identity;
        Tap(&PopupQueryMessage::yesButton);
        // The game is still in the lobby when the second question is answered. Without waiting for
        // login first, EnterLobby would succeed at once with the old state.
        ASSERT_TRUE(Reach("login"));
        popup = nullptr;
        EnterLobby();
        EXPECT_EQ(AuthManager::UserID(), mine);
        EXPECT_EQ(*AccountManager::CurrentPlayerProfil().*field, identity);
    }
    OpenRestoring();
    Tap<PopupRestoreAccount, ServicesView::MaybeButton>(&ServicesView::gpgsButton);  // known, so no window opens
    EXPECT_EQ(Message(), Text("ALREADY_CONNECTED_TO_ACCOUNT"));
}

TEST_F(AccountPopups, RestoreOnlyAfterTwoConfirmations) {
    const std::string mine = SecureAndChangePhones(), newcomer = AuthManager::UserID();
    const Owned flow = std::make_shared<RestoreFlow>(Views(), true);
    flow->Service = "google";
    std::string told;
    const auto start = [&] {
        flow->Execute([&] { told += "done"; }, [&](const std::string& error) { told += error; });
    };
    // Takes the result and empties it for the next run; "none" means that neither callback came in
    // time.
    const auto ending = [&] { return FramesUntil([&] { return !told.empty(); }) ? std::exchange(told, {}) : "none"; };
    // Taps no identity, because the one chosen in the first run below is used again.
    const auto answerTwice = [&](auto second) {
        start();
        Tap(&PopupQueryMessage::yesButton);
        ASSERT_TRUE(Asks(Text("restore_warninglose")));
        Tap(second);
    };

    start();
    Tap(&PopupIdentities::alder);
    Tap(&PopupQueryMessage::noButton);
    EXPECT_EQ(ending(), "CANCELLED_BY_USER");
    answerTwice(&PopupQueryMessage::noButton);
    EXPECT_EQ(ending(), "CANCELLED_BY_USER");

    start();
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    flow->Cancel();
    // No frame has run since Cancel, so the question has to close at once.
    EXPECT_FALSE(Shown<PopupQueryMessage>());
    start();
    flow->Cancel();  // cancelled while it waits for an answer
    // Cancel calls neither callback and shows no message, whereas answering no reports
    // CANCELLED_BY_USER.
    EXPECT_EQ(MessagesOfAMinute() + told, "");
    EXPECT_EQ(AuthManager::UserID(), newcomer);

    answerTwice(&PopupQueryMessage::yesButton);
    EXPECT_EQ(ending(), "done");
    EXPECT_EQ(AuthManager::UserID(), mine);
}

TEST_F(AccountPopups, RestoringFinishesEvenIfItsPopupIsClosed) {
    const std::string mine = SecureAndChangePhones();
    OpenRestoring();
    RestoreAs(&PopupIdentities::alder);
    Tap(&PopupQueryMessage::yesButton);
    ASSERT_TRUE(Asks(Text("restore_warninglose")));
    Tap(&PopupQueryMessage::yesButton);
    // Stops at the first running request, so the popup below goes away while the restore is under
    // way.
    ASSERT_TRUE(FramesUntil([] { return WebRequest::RunningCount() > 0; }));
    popup = nullptr;
    states.clear();
    ASSERT_TRUE(FramesUntil([&] { return states == "login lobby "; })) << states;
    EXPECT_EQ(Player().loginid, mine);
}

TEST_F(AccountPopups, CanBePostponed) {
    for (const auto button : {&PopupSecureAccount::closeBtn, &PopupSecureAccount::unsecureButton}) {
        OpenSecuring(Settings::Closable);
        Tap(button);
        EXPECT_TRUE(Closes());
    }
}

TEST_F(AccountPopups, DoNotWaitForASilentServer) {
    const std::string timeout = Text("TIMEOUT");
    OpenSecuring(Settings::Closable);
    sqlite3* world = nullptr;  // another phone holds a transaction open, so the sign-in service can't respond
    sqlite3_open("Data/world/world.db", &world);
    ASSERT_EQ(sqlite3_exec(world, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr), SQLITE_OK);
    SecureAs(&PopupIdentities::alder);
    EXPECT_EQ(MessagesOfAMinute(), timeout);
    // Closing the connection rolls its open transaction back, which frees the database for the
    // next attempts.
    sqlite3_close(world);

    SilenceServer();
    SecureAs(&PopupIdentities::alder);
    EXPECT_EQ(MessagesOfAMinute(), timeout);
    SecureAs(&PopupIdentities::alder);
    ASSERT_TRUE(Opens<PopupLoading>());
    // Stopped while the request is pending: the timeout must then show no message, and the loading
    // popup must be gone after the minute.
    popup->Stop();
    EXPECT_EQ(MessagesOfAMinute(), "") << "nobody waits any more";

    OpenRestoring();
    RestoreAs(&PopupIdentities::alder);
    ASSERT_TRUE(Opens<PopupLoading>());
    EXPECT_EQ(MessagesOfAMinute(), timeout);
}

TEST_F(AccountPopups, ARestoreFlowCanReturnItsErrors) {
    const Owned flow = std::make_shared<RestoreFlow>(Views(), false);
    std::string told;
    flow->Service = "heron post";
    flow->Execute([&] { told += "done "; }, [&](const std::string& error) { told += error; });
    // No frame has run since Execute, so an unknown service has to be refused immediately.
    EXPECT_EQ(told, Text("UNSUPPORTED"));
}

TEST_F(AccountPopups, MayRequireAWallet) {
    // Has to be written before UpdateValues, which brings the setting into effect for the popup
    // opened next.
    WriteFile("remote-config.json", R"({"immutable_passport_button": true})");
    RemoteConfigManager::UpdateValues([](bool) {}, true);
    OpenSecuring(Settings::Mandatory);
    ASSERT_TRUE(Opens<PopupSecureAccount>());
    const Ref<PopupSecureAccount> view = Shown<PopupSecureAccount>();
    EXPECT_FALSE(view->services->IsActive() || view->unsecureButton->Object().IsActive());
    EXPECT_TRUE(view->wallet->IsActive());
    EXPECT_FALSE(view->closeBtn->Object().IsActive());
    std::string opened;
    Platform::Actions().openUrl = [&](const std::string& url) { opened += url; };
    view->hintNoWallet->onClick({}, "wallet");
    EXPECT_EQ(opened, BuildSettings::WalletUrl);
    // A mandatory popup must survive this; the wallet button is used on the same view right after.
    view->Back();
    view->immutable->onClick();
    // Each End must follow a click. It completes the task handed out by that click, and a click
    // after End would wait on a fresh one.
    wallet.End(false);
    EXPECT_FALSE(Closes());
    EXPECT_NE(ReadFile("services.log")->find(R"("action": "closed")"), std::string::npos);
    view->immutable->onClick();
    wallet.End(true);
    EXPECT_TRUE(Closes());
}

TEST(Capitals, AreThoseOfAnyLanguage) {
    // The lone byte \xff is not valid UTF-8 and has to come through unchanged, as do the
    // apostrophe and the punctuation.
    EXPECT_EQ(Capitals("Où est l’été? \xff жук"), "OÙ EST L’ÉTÉ? \xff ЖУК");
}

}  // namespace
}  // namespace Korrund
