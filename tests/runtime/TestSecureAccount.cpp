/*
 * Drives the popup that ties a player to an identity or a wallet, through success, failure, a
 * foreign account and a server that does not answer. Open waits for the lobby and a player
 * profile, then builds the presenter with a fake wallet; Present can show the same presenter again
 * later. The tests click on the views as a player would and wait for the next view. The last test
 * checks the conversion of text to capitals.
 */
#include <httplib.h>

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Files.h"
#include "base/Text.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using Corvane::AuthManager, Corvane::Engine;
using Settings = SecureAccountPresenter::Settings;

template <class View>
Corvane::Ref<View> OpenedView() {
    const auto view = Corvane::Scenes::FindComponent<View>();
    // A view counts only once it is open and takes input, so a test does not click on one that is
    // still appearing or going.
    return view && view->IsOpened() && view->Interactable() ? view : nullptr;
}

class FakeWallet : public IWeb3Manager {
public:
    Corvane::Task<> PassportLogin() override { return login.GetTask(); }
    bool IsPassportConnected() const override { return isConnected; }
    void End(bool connected) {
        isConnected = connected;
        // The source is replaced by a fresh one before the waiting task is completed. If the
        // continuation asks for a login again at once, it gets a new task and not the finished
        // one. The flag is set first so that the continuation can read it.
        std::exchange(login, {}).SetResult();
    }
    Corvane::TaskSource<> login;
    bool isConnected = false;
};

class SecureAccount : public Journey {
protected:
    [[nodiscard]] bool Open(Settings settings, bool asksForWallet) {
        if (!Reach("lobby") || !FramesUntil([] { return AccountManager::CurrentPlayerProfil() != nullptr; }))
            return false;
        // The default is set before the presenter is created and shown, so that it applies to this
        // popup.
        Corvane::RemoteConfigManager::SetDefaultValue("immutable_passport_button", asksForWallet);
        Corvane::IViewManager& views = *PluginManager::Instance()->gameInitialization->viewManager;
        popup = std::make_shared<SecureAccountPresenter>(views, &wallet, settings);
        return Present();
    }
    [[nodiscard]] bool Present() {
        popup->Present();
        return FramesUntil([] { return OpenedView<PopupSecureAccount>(); });
    }
    [[nodiscard]] bool SignInAsAlder() {
        popup->View()->googleButton->onClick();
        if (!FramesUntil([] { return OpenedView<PopupIdentities>(); })) return false;
        OpenedView<PopupIdentities>()->alder->onClick();
        return true;
    }
    [[nodiscard]] bool Closes() {
        return FramesUntil([this] { return !popup->IsPresenting(); });
    }
    void TearDown() override {
        popup = nullptr;
        // The setting outlives the fixture, so the address of a test's own server must not stay in
        // it.
        SettingsManager::SetValue("gameclient", "loginurl", "");
    }

    // Declared before the popup and hence destroyed after it, because the presenter keeps a plain
    // pointer to the wallet.
    FakeWallet wallet;
    Corvane::Owned<SecureAccountPresenter> popup;
};

TEST_F(SecureAccount, IsTiedToAnIdentityUnlessThatIsAnotherAccounts) {
    ASSERT_TRUE(Open(Settings::Closable, false));
    popup->View()->googleButton->onClick();
    ASSERT_TRUE(FramesUntil([] { return OpenedView<PopupIdentities>(); }));
    OpenedView<PopupIdentities>()->failButton->onClick();
    ASSERT_TRUE(FramesUntil([] { return OpenedView<PopupMessage>(); }));
    OpenedView<PopupMessage>()->Close();
    ASSERT_TRUE(FramesUntil([] { return OpenedView<PopupSecureAccount>(); })) << "and may try again";

    ASSERT_TRUE(SignInAsAlder());
    EXPECT_TRUE(Closes());
    EXPECT_EQ(AccountManager::CurrentPlayerProfil()->gpgsId, "google-alder");

    const std::string first = AuthManager::UserID();
    AuthManager::SignOut();
    AuthManager::SignInAnomymously([] {}, [](const Corvane::Error&) {});
    // Signing out and signing in take time. Waiting for an id that is neither empty nor the first
    // one makes sure that the second account is in use.
    ASSERT_TRUE(FramesUntil([&] { return !AuthManager::UserID().empty() && AuthManager::UserID() != first; }));
    AccountManager::SetCurrentPlayerProfil(nullptr);
    // The second account now picks the identity that the first one is tied to. This must lead to a
    // question and not to a silent change of account.
    ASSERT_TRUE(Present() && SignInAsAlder());
    ASSERT_TRUE(FramesUntil([] { return OpenedView<PopupQueryMessage>(); }));
    EXPECT_NE(OpenedView<PopupQueryMessage>()->text->Text().find("belongs to"), std::string::npos);
}

TEST_F(SecureAccount, DoesNotWaitForASilentServer) {
    ASSERT_TRUE(Open(Settings::Closable, false));
    httplib::Server silent;  // takes calls and says nothing
    // The system picks a free port, so the test does not collide with other programs.
    const std::string port = std::to_string(silent.bind_to_any_port("127.0.0.1"));
    SettingsManager::SetValue("gameclient", "loginurl", "http://127.0.0.1:" + port + "/");
    const auto messagesWithinAMinute = [] {
        int messages = 0;
        // 600 frames of 0.1 make a minute of game time but take little real time. The short sleep
        // lets other threads, such as those of the network, do their work.
        for (int frame = 0; frame < 600; frame++) {
            Engine::Frame(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (const auto message = OpenedView<PopupMessage>()) {
                messages++;
                message->Close();
            }
        }
        // After the minute the loading popup must be gone, whether a message came or not.
        EXPECT_FALSE(OpenedView<PopupLoading>());
        return messages;
    };
    ASSERT_TRUE(SignInAsAlder());
    EXPECT_EQ(messagesWithinAMinute(), 1);
    EXPECT_TRUE(OpenedView<PopupSecureAccount>());

    ASSERT_TRUE(SignInAsAlder());
    // Stop has to come while the request is under way: the loading popup is up and the choice of
    // identity has gone.
    ASSERT_TRUE(FramesUntil([] { return OpenedView<PopupLoading>() && !OpenedView<PopupIdentities>(); }));
    popup->Stop();
    EXPECT_EQ(messagesWithinAMinute(), 0) << "nobody waits any more";
}

TEST_F(SecureAccount, MayRequireAWallet) {
    ASSERT_TRUE(Open(Settings::Mandatory, true));
    const Corvane::Ref<PopupSecureAccount> view = popup->View();
    EXPECT_FALSE(view->services->IsActive() || view->unsecureButton->Object().IsActive());
    EXPECT_TRUE(view->wallet->IsActive());
    EXPECT_FALSE(view->closeBtn->Object().IsActive());
    view->Back();
    view->immutable->onClick();
    wallet.End(false);
    // Back and a failed login both leave a mandatory popup open. This check lasts as long as
    // FramesUntil is willing to wait.
    EXPECT_FALSE(Closes());
    // The failed login is still reported in the service log as closed.
    EXPECT_NE(Corvane::ReadFile("services.log")->find(R"("action": "closed")"), std::string::npos);
    view->immutable->onClick();
    wallet.End(true);
    EXPECT_TRUE(Closes());
}

TEST(Capitals, AreThoseOfAnyLanguage) {
    // Accented and Cyrillic letters are raised as well. The byte 0xff cannot occur in valid UTF-8
    // and has to pass through unchanged.
    EXPECT_EQ(Corvane::Capitals("Où est l’été? \xff жук"), "OÙ EST L’ÉTÉ? \xff ЖУК");
}

}  // namespace
}  // namespace Korrund
