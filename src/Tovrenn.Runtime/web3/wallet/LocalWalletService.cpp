/*
 * Answers the wallet calls by sending JSON to a local web service and keeps the resulting session.
 * LoginPKCE opens the chooser and sends the chosen name to login, then Remember stores the session
 * in memory and in the preferences, from which the constructor restores it. The other requests
 * take their access token from that session, so they depend on an earlier sign-in.
 */
#include "Tovrenn.Runtime/web3/wallet/LocalWalletService.h"

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Preferences.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/WebAnswers.h"
#include "Tovrenn.Runtime/web3/wallet/WalletChooser.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

constexpr const char* rememberedSession = "WALLET_SESSION";

template <class Body>
Task<std::string> Ask(const char* what, const Body& body) {
    return AskWebService(TextOf(NATIVE(LocalServices)()) + "wallet/" + what, ToJson(body));
}

template <class Answer, class Body>
Task<Answer> Ask(const char* what, const Body& body) {
    return Ask(what, body).Then([](const Task<std::string>& answer) { return FromJson<Answer>(answer.Result()); });
}

Task<> Done() {
    const TaskSource<> done;
    done.SetResult();
    return done.GetTask();
}

}  // namespace

LocalWalletService::LocalWalletService() {
    if (const std::string session = Preferences::GetText(rememberedSession); !session.empty())
        session_ = FromJson<WalletSession>(session);
}

void LocalWalletService::Remember(WalletSession session) {
    session_ = std::move(session);
    // A session without a token is stored as empty text, which the constructor reads as having
    // none.
    Preferences::SetText(rememberedSession, session_.access_token.empty() ? "" : ToJson(session_));
    Preferences::Save();
}

Task<> LocalWalletService::Init(const Client&) {
    return Done();
}

Task<> LocalWalletService::Login() {
    // Asks for the accounts with the remembered token and drops the addresses; what counts is
    // whether the request succeeds.
    return ZkEvmRequestAccounts().Then([](const auto&) {});
}

Task<> LocalWalletService::LoginPKCE() {
    const TaskSource<> source;
    // The answer may arrive after this service is gone, so the Ref is tested before the session is
    // stored.
    const auto keep = [self = Ref<LocalWalletService>(this)](const Task<WalletSession>& answer) {
        if (self) self->Remember(answer.Result());
    };
    const auto chosen = [source, keep](WalletChooser& asked) {
        if (asked.Fails)
            return void(
                source.SetException(std::make_exception_ptr(Error("the player chose a failed wallet sign-in"))));
        if (asked.Chosen.empty()) return void(source.SetCancelled());
        // The continuation keep runs ahead of SetResult, so the session is already stored when the
        // caller sees the sign-in as done.
        Ask<WalletSession>("login", WalletLogin{asked.Chosen})
            .Then(keep)
            .Then([source] { source.SetResult(); },
                  [source](const Error& error) { source.SetException(std::make_exception_ptr(Error(error.what()))); });
    };
    // One chooser at a time: a second call fails at once and leaves the open one alone.
    if (chooser_.IsEmpty())
        chooser_.Show(std::make_shared<WalletChooser>(*PluginManager::Instance()->gameInitialization->viewManager),
                      chosen);
    else
        source.SetException(std::make_exception_ptr(Error("a wallet sign-in is already open")));
    return source.GetTask();
}

Task<> LocalWalletService::LogoutPKCE() {
    // With no saved token there is nothing to sign out, so the task is complete without a request.
    if (!HasCredentialsSaved()) return Done();
    return Ask("logout", WalletAccess{session_.access_token}).Then([self = Ref<LocalWalletService>(this)](const auto&) {
        if (self) self->Remember({});
    });
}

Task<std::vector<std::string>> LocalWalletService::ZkEvmRequestAccounts() {
    return Ask<std::vector<std::string>>("accounts", WalletAccess{session_.access_token});
}

Task<std::string> LocalWalletService::SignMessage(const std::string& message) {
    WalletMessage body;
    body.access_token = session_.access_token, body.message = message;
    return Ask<std::string>("sign", body);
}

Task<std::string> LocalWalletService::ZkEvmSendTransaction(const Transaction& transaction) {
    WalletTransaction body;
    body.access_token = session_.access_token;
    body.to = transaction.to, body.data = transaction.data, body.value = transaction.value;
    return Ask<std::string>("send", body);
}

}  // namespace Korrund
