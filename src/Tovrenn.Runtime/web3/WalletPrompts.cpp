/*
 * Signs the player's wallet in and proves its ownership through popups, while IWeb3Manager talks
 * to the wallet and the servers. One popup explains why a wallet is needed and runs ConnectWallet
 * from its button. The other covers the screen with a loading view while a message is fetched,
 * signed by the wallet and sent back as proof. Both presenters end themselves with Stop() once
 * their routine is through.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Reply.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/CancelPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"

namespace Korrund {

class PopupImmutableMessage : public AnimatorView {
public:
    Ref<Label> message;
    Ref<Button> immutableConnect;
    PARTS(message, immutableConnect)
};
VIEW(PopupImmutableMessage);

namespace {

using Corvane::Reply;

class ImmutableMessagePresenter : public PopupPresenter<PopupImmutableMessage> {
public:
    ImmutableMessagePresenter(const ScreenContext& context, std::string message)
        : PopupPresenter(context), message_(std::move(message)) {}

private:
    void OnViewOpened() override {
        view->message->SetText(message_);
        // Clicks are ignored while a login is running, so that one popup never runs two logins at
        // once.
        untilClosed += view->immutableConnect->onClick.Connect([this] {
            if (!connecting_.Running()) connecting_ = StartRoutine(Connect());
        });
    }

    // Closes the popup however the login ends, since ConnectWallet also returns after a failed
    // one.
    Routine Connect() {
        co_await ConnectWallet(*Session().web3Manager(), "special_offer");
        Stop();
    }

    const std::string message_;
    RoutineHandle connecting_;
};

class Web3AuthPresenter : public LoadingPresenter {
public:
    explicit Web3AuthPresenter(const ScreenContext& context)
        : LoadingPresenter(context.Views(), Localisation::GetLocaleText("gui", "wallet_connecting")),
          web3Manager_(*context.Session().web3Manager()) {}

private:
    void OnViewOpened() override {
        LoadingPresenter::OnViewOpened();
        proving_ = StartRoutine(Prove());
    }
    // Prove works on this presenter's members, so it must not run on after the view has closed,
    // for example after a cancel.
    void OnViewClosed() override { proving_.Stop(); }

    // A failed step of SignAndSend arrives here as an Error, whose text serves as a key of the
    // "gui" texts, for example WEB3SIGN_FAILED. The message takes the place of the cancel popup in
    // popup_, so that one is disposed of first. The loading view stays until the message is
    // closed.
    Routine Prove() {
        std::string error;
        try {
            co_await SignAndSend();
        } catch (const Error& failure) {
            error = failure.what();
        }
        popup_.Dispose();
        if (error.empty()) co_return Stop();
        popup_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", error)),
                    [this] { Stop(); });
    }

    // Each step needs the result of the one before. The manager may already be proving the wallet,
    // as it does after signing in, so that proof is awaited first; if it succeeds, the player
    // needn't sign again.
    Routine SignAndSend() {
        while (web3Manager_.IsProving()) co_await NextFrame();
        if (web3Manager_.IsConnectedWithServer()) co_return;
        const std::string reason = Localisation::GetLocaleText("gui", "wallet_sign_message");
        const std::string wait = Localisation::GetLocaleText("gui", "wallet_sign_on_wallet");
        Reply<std::string> message, signature;
        Reply<> accepted;
        web3Manager_.GetMessageToSign(reason, message.Success(), message.Failure());
        const std::string& toSign = co_await message;
        // Signing has no time limit here, so from now on the player can cancel, which stops the
        // presenter.
        popup_.Show(std::make_shared<CancelPresenter>(Views(), wait), [this] { Stop(); });
        web3Manager_.SignMessage(toSign, signature.Success(), signature.Failure());
        const std::string& signedMessage = co_await signature;
        web3Manager_.AuthenticateWithGameServer(web3Manager_.WalletAddress(), signedMessage, accepted.Success(),
                                                accepted.Failure());
        co_await accepted;
    }

    IWeb3Manager& web3Manager_;
    PopupSlot popup_{*this};
    RoutineHandle proving_;
};

}  // namespace

// The login is polled and its result isn't read, so a failure doesn't throw here.
// IsPassportConnected decides what is logged: a cancelled login and a failed one both count as
// "closed" if no wallet is connected.
Routine ConnectWallet(IWeb3Manager& wallet, std::string from) {
    const Task<> login = wallet.PassportLogin();
    while (!login.IsCompleted()) co_await NextFrame();
    const char* action = wallet.IsPassportConnected() ? "ok" : "closed";
    AnalyticsManager::LogEvent("passport", {{"init", from}, {"action", action}, {"UID", PluginManager::GetUserId()}});
}

void ShowWalletPrompt(PopupSlot& slot, const ScreenContext& context, std::string why, std::function<void()> closed) {
    slot.Show(std::make_shared<ImmutableMessagePresenter>(context, std::move(why)), std::move(closed));
}

void ShowWalletProof(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<Web3AuthPresenter>(context), std::move(closed));
}

FAKE_PRESENTER(PopupImmutableMessage, [](PopupImmutableMessage& view) {
    view.message->SetText(Localisation::GetLocaleText("gui", "connect_passport_before_purchase"));
})

}  // namespace Korrund
