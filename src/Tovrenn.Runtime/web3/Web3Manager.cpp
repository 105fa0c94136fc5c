/*
 * Signs the player's wallet in and out and proves to the game servers that he owns it. Started()
 * starts the wallet service and signs in with saved credentials; PassportLogin() does it at the
 * player's wish. Both ways lead to InitChain, which fetches the address, has the game's service
 * store its owner and then starts ProveWallet in the background. The routines report through a
 * TaskSource that their caller created, and walletAddress_ tells the rest of the class whether a
 * wallet is connected.
 */
#include "Tovrenn.Runtime/web3/Web3Manager.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Reply.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Web3.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/core/WebAnswers.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/web3/wallet/LocalWalletService.h"
#include "base/DebugLogger.h"
#include "base/Json.h"

namespace Korrund {
namespace {

using Corvane::Reply;

// How long Ask waits for the servers before it gives up on a request with Verdict::Forgotten.
constexpr double secondsToAnswer = 15;
constexpr const char* shownWhenSigning = "Lantern7";  // shown before the servers' message

}  // namespace

Web3Manager::Web3Manager() : service_(std::make_unique<LocalWalletService>()) {}

void Web3Manager::Started() {
    StartRoutine(Begin());
}

Routine Web3Manager::EndWait(std::function<void()> end) {
    // Nothing cancels this wait when the answer comes earlier. `end` is called all the same, so it
    // must do no harm then; Ask makes sure of that with its `once`.
    co_await RealSeconds(secondsToAnswer);
    end();
}

// --- signing in

Routine Web3Manager::Begin() {
    try {
        const WalletService::Client client{BuildSettings::WalletClientId, "production",
                                           BuildSettings::WalletRedirectUri, BuildSettings::WalletLogoutRedirectUri};
        const Task<> started = service_->Init(client);
        co_await Ended(started);
        started.Result();
    } catch (const std::exception& error) {
        LOG_ERROR(std::string("The wallet service can't be started: ") + error.what());
        co_return;
    }
    // SignInAgain reports success even if nobody could be signed in, so isInit_ means that the
    // attempt is over, not that there is a wallet. It stays false if the service couldn't be
    // started.
    const Task<> again = ReLogin();
    co_await Ended(again);
    isInit_ = true;
}

Task<> Web3Manager::ReLogin() {
    const TaskSource<> ended;
    StartRoutine(SignInAgain(ended));
    return ended.GetTask();
}

Routine Web3Manager::SignInAgain(TaskSource<> ended) {
    try {
        // Without saved credentials there is nothing to do, and the task ends at once with no
        // wallet connected.
        if (service_->HasCredentialsSaved()) {
            const Task<> signedIn = service_->Login();
            co_await Ended(signedIn);
            signedIn.Result();
            co_await InitChain();
        }
    } catch (const std::exception& error) {
        LOG_ERROR(std::string("The wallet isn't signed in again: ") + error.what());
        // Removes the saved credentials, so that the next start doesn't try again with those that
        // have just failed.
        service_->ClearStorage();
    }
    ended.SetResult();
}

Task<> Web3Manager::PassportLogin() {
    const TaskSource<> ended;
    StartRoutine(SignIn(ended));
    return ended.GetTask();
}

Routine Web3Manager::SignIn(TaskSource<> ended) {
    // C++ allows no co_await inside a catch block, so the failure is noted here and the signing
    // out follows below. SignOut then ends the task, and may end it with success: callers must ask
    // IsPassportConnected whether the login worked.
    bool hasFailed = false;
    try {
        const Task<> signedIn = service_->LoginPKCE();
        co_await Ended(signedIn);
        signedIn.Result();
        co_await InitChain();
    } catch (const std::exception& error) {
        LOG_WARNING(std::string("The wallet isn't signed in: ") + error.what());
        hasFailed = true;
    }
    if (hasFailed)
        co_await SignOut(ended);
    else
        ended.SetResult();
}

Task<> Web3Manager::PassportLogout() {
    const TaskSource<> ended;
    StartRoutine(SignOut(ended));
    return ended.GetTask();
}

Routine Web3Manager::SignOut(TaskSource<> ended) {
    try {
        const Task<> signedOut = service_->LogoutPKCE();
        co_await Ended(signedOut);
        // Throws if the service refused. The address is then kept, no update is sent, and the
        // caller's task fails with that error.
        signedOut.Result();
        walletAddress_.clear();
        onUpdate_();
        ended.SetResult();
    } catch (const std::exception&) {
        ended.SetException(std::current_exception());
    }
}

// The wallet counts as connected when it has an address, and the game's service has stored its owner.
Routine Web3Manager::InitChain() {
    bool isKnown = false;
    try {
        const Task<std::vector<std::string>> accounts = service_->ZkEvmRequestAccounts();
        co_await Ended(accounts);
        if (accounts.Result().empty()) throw Error("the wallet has no account");
        walletAddress_ = accounts.Result().front();
        LOG("WalletAddress: " + walletAddress_);
        // The address must be set before this call, because SendUserData reads it from
        // walletAddress_.
        const Task<bool> sent = SendUserData();
        co_await Ended(sent);
        isKnown = sent.Result();
    } catch (const std::exception& error) {
        LOG_ERROR(std::string("The wallet isn't connected: ") + error.what());
        if (!std::exchange(walletAddress_, {}).empty()) onUpdate_();  // the old wallet is gone, too
        co_return;
    }
    if (isKnown) {
        onUpdate_();
        // Runs on its own, so signing in ends without waiting for the signature. The handle lets
        // IsProving tell others that a proof is under way.
        proving_ = StartRoutine(ProveWallet());
        co_return;
    }
    walletAddress_.clear();  // before signing out, which the wallet's service may refuse
    // Nobody reads this task. It takes up an error from signing out, so that the alert below is
    // shown in any case.
    const TaskSource<> signedOut;
    co_await SignOut(signedOut);
    FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "web3_palyerID_missing"));
}

Task<bool> Web3Manager::SendUserData() {
    // The result tells whether the service took the data; a failed request gives false instead of
    // an exception. If the player's data isn't there yet, an empty id is sent.
    const MetaPlayerData* player = playerSession->playerManager()->GetPlayerData();
    const PlayerTrack track{walletAddress_, service_->GetAccessToken(), service_->GetIdToken(), service_->GetEmail(),
                            player ? player->playerId : ""};
    const TaskSource<bool> ended;
    AskWebService(Web3ServiceUrl() + "web3/player-track", ToJson(track))
        .Then([ended](const std::string&) { ended.SetResult(true); },
              [ended](const Error&) { ended.SetResult(false); });
    return ended.GetTask();
}

// --- proof of ownership

Routine Web3Manager::ProveWallet() {
    // Each co_await throws if its step has failed, which skips the steps after it. The error is
    // only logged, so whoever waits for this routine must check IsConnectedWithServer for the
    // outcome.
    try {
        Reply<std::string> message, signature;
        Reply<> accepted;
        LOG(std::string("Sign message: ") + shownWhenSigning);
        GetMessageToSign(shownWhenSigning, message.Success(), message.Failure());
        const std::string toSign = co_await message;
        SignMessage(toSign, signature.Success(), signature.Failure());
        const std::string signedMessage = co_await signature;
        AuthenticateWithGameServer(walletAddress_, signedMessage, accepted.Success(), accepted.Failure());
        co_await accepted;
        LOG("Auth: Okay");
    } catch (const std::exception& error) {
        LOG_ERROR(std::string("The proof of the wallet's ownership has failed: ") + error.what());
    }
}

bool Web3Manager::IsConnectedWithServer() const {
    // Compares with the present address, so a proof for another wallet doesn't count. The first
    // test keeps a missing wallet from matching an empty entry in the document.
    return !walletAddress_.empty() && playerSession->playerDoc().web3connected == walletAddress_;
}

void Web3Manager::GetMessageToSign(const std::string& displayMessage, std::function<void(const std::string&)> onSucceed,
                                   Failed onError) {
    // No answer in time counts as a failure, too. WEB3SIGN_FAILED is also a key of the "gui"
    // texts, under which the proof popup looks up its message.
    Ask(Requests::Web3Sign, {displayMessage}, [=](const Outcome<Web3SignResponse>& outcome) {
        outcome ? onSucceed(outcome.answer.msg) : onError("WEB3SIGN_FAILED");
    });
}

void Web3Manager::SignMessage(const std::string& message, std::function<void(const std::string&)> onSucceed,
                              Failed onError) {
    service_->SignMessage(message).Then(std::move(onSucceed), [=](const Error&) { onError("WEB3SIGN_FAILED"); });
}

void Web3Manager::AuthenticateWithGameServer(const std::string& walletAddress, const std::string& signedMessage,
                                             Done onSucceed, Failed onError) {
    // Success changes nothing in this class: IsConnectedWithServer turns true when the player
    // document holds the address.
    Ask(Requests::Web3Auth, {walletAddress, signedMessage},
        [=](const Verdict& verdict) { verdict ? onSucceed() : onError("WEB3AUTH_FAILED"); });
}

}  // namespace Korrund
