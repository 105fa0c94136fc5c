/*
 * Compares two accounts: the one the player is logged in to and the one that belongs to the social
 * identity of the device. Login and social sign-in start separate lookups that may end in either
 * order, so CheckIdentityMatch is run after both and acts only when neither is open. It then
 * signals a mismatch or links an unsecured account to the identity. The callbacks share one
 * AccountState, whose flags keep a lookup or a link from being started twice. Init makes the
 * subscriptions that drive all this, and Reset ends them.
 */
#include "Tovrenn.Runtime/account/AccountManager.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Runtime/account/AccountRequest.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

using Corvane::Guarded;
using Profil = AccountManager::Profil;

struct AccountState {
    std::string socialLoginToken, socialService, socialFailure;
    Profil socialIdentity, current;
    bool isStarted = false;
    bool isResolving = false;             // the account of the social identity is being looked up
    bool hasFailedToGetIdentity = false;  // the last lookup failed; retry it
    bool isAutoBinding = false;
    Signal<> onProfilUpdated, onAccountMismatch, onSocialIdentityResolved;
    Subscriptions subscriptions;
};

AccountState& Account() {
    static AccountState state;
    return state;
}

// Gets the login's token, then the platform's, and links with both. Every way out, success or
// failure, has to go through ended: if isAutoBinding stayed true, no further link would start and
// the account would not count as unsecured.
void LinkToSocialIdentity() {
    AccountState& state = Account();
    if (state.isAutoBinding || AuthManager::UserID().empty()) return;
    state.isAutoBinding = true;
    const auto ended = [](const std::string&) { Account().isAutoBinding = false; };
    const auto link = [ended](const std::string& idToken) {
        SocialPlatformManager::GetToken(
            [=](const std::string& token) { AccountManager::LinkAccountWithGPGSV2(idToken, token, ended, ended); },
            ended);
    };
    AuthManager::GetToken(
        link, [ended](const Error& error) { ended(error.what()); }, true);
}

bool IsPlayGamesOff(const std::string& account) {
    // Kept per account on the device; an account without an entry counts as not off.
    return Preferences::GetInt(DeviceKeys::PlayGamesOff(account), 0) == 1;
}

void SetPlayGamesOff(const std::string& account, bool off) {
    // An unchanged value isn't written, which spares a save on each profile update.
    if (IsPlayGamesOff(account) == off) return;
    Preferences::SetInt(DeviceKeys::PlayGamesOff(account), off);
    Preferences::Save();
}

// Waits until both sides are known. With account A and identity B it signals a mismatch; with A on
// both sides it does nothing; with A and an identity that has no account it links, provided A is
// unsecured and Play Games wasn't turned off for it. A failed lookup stops it, because an unknown
// identity must not be taken for a free one.
void CheckIdentityMatch() {
    const AccountState& state = Account();
    if (state.isResolving || !PluginManager::IsPlayerLoggedIn() || !state.current || state.hasFailedToGetIdentity)
        return;
    if (AccountManager::IsThereAccountToRestore())
        state.onAccountMismatch();
    else if (!state.socialIdentity && SocialPlatformManager::IsAuthenticated() &&
             AccountManager::IsAccountUnsecured() && !IsPlayGamesOff(state.current->id))
        LinkToSocialIdentity();
}

// Runs one lookup at a time, in three steps: the profile for the platform's user id, the
// platform's token, and the login token our server gives for it.
void ResolveSocialIdentity() {
    if (std::exchange(Account().isResolving, true)) return;
    Account().socialFailure.clear();
    const auto failed = [](const std::string& word) {
        // ID_NOT_FOUND is an answer and no failure: the identity has no account yet and may be
        // linked. Other words are kept for display and leave the lookup open to a retry.
        const bool isNobodys = word == "ID_NOT_FOUND";
        // Has to be false before CheckIdentityMatch is called, which would otherwise return at
        // once.
        Account().isResolving = false;
        Account().hasFailedToGetIdentity = !isNobodys;
        if (isNobodys) return CheckIdentityMatch();
        Account().socialFailure = word;
    };
    const auto resolved = [](const std::string& loginToken) {
        AccountState& state = Account();
        state.socialLoginToken = loginToken;
        state.hasFailedToGetIdentity = state.isResolving = false;
        // Guarded, so that an exception in a handler doesn't skip the check below.
        Guarded(state.onSocialIdentityResolved);
        CheckIdentityMatch();
    };
    const auto getLoginToken = [=](const std::string& token) {
        SendAccountRequest(AccountManager::SERVER_IP() + "getlogintoken?gpgsv2token=" + EscapeQueryValue(token),
                           resolved, failed);
    };
    const auto found = [=](const Profil& profil) {
        // Stored before the token is there. If the token fails, the profile stays, but
        // hasFailedToGetIdentity holds back the check until a retry.
        Account().socialIdentity = profil;
        SocialPlatformManager::GetToken(getLoginToken, failed);
    };
    AccountManager::GetProfilByGPGSV2ID(SocialPlatformManager::GetUserId(), found, failed);
}

void OnSocialSignInChanged() {
    const bool isSignedIn = SocialPlatformManager::IsAuthenticated();
    Account().socialService = isSignedIn ? SocialPlatformManager::DefaultService() : "";
    if (isSignedIn) ResolveSocialIdentity();
}

void OnLogin() {
    // Clears the previous player's profile first, so that the identity isn't compared with an
    // account that is no longer logged in.
    AccountManager::SetCurrentPlayerProfil(nullptr);
    AccountManager::RefreshAccountProfil([] {
        // A retried lookup runs the check itself when it ends, so it is called here only if none
        // was started.
        if (!AccountManager::RetrySocialProfil()) CheckIdentityMatch();
    });
}

}  // namespace

void AccountManager::Init() {
    AccountState& state = Account();
    if (std::exchange(state.isStarted, true)) return;
    // Called once by hand, because a sign-in that came before the subscription below would go
    // unnoticed.
    OnSocialSignInChanged();
    state.subscriptions += PluginManager::OnPlayerLogin().Connect(OnLogin);
    state.subscriptions += PluginManager::OnPlayerLogout().Connect([] { SetCurrentPlayerProfil(nullptr); });
    state.subscriptions += SocialPlatformManager::OnAuthenticationChanged().Connect(OnSocialSignInChanged);
}

// --- the current account

Profil AccountManager::CurrentPlayerProfil() {
    return Account().current;
}

void AccountManager::SetCurrentPlayerProfil(Profil profil) {
    AccountState& state = Account();
    state.current = profil;
    if (profil && SocialPlatformManager::IsAuthenticated()) {
        // The profile carries the signed-in user id, so it is the identity's account too, and
        // automatic linking is allowed again.
        if (profil->gpgsv2Id == SocialPlatformManager::GetUserId()) {
            state.socialIdentity = profil;
            SetPlayGamesOff(profil->id, false);
        } else if (state.socialIdentity && profil->gpgsv2Id.empty() && state.socialIdentity->id == profil->id) {
            state.socialIdentity = nullptr;  // the identity was just unlinked from this account
            // Without this mark the next CheckIdentityMatch would find an unsecured account and a
            // free identity, and link again what the player has just unlinked.
            SetPlayGamesOff(profil->id, true);
        }
    }
    // Whoever logs in to the account refused earlier has changed their mind, so the refusal is
    // forgotten.
    if (profil && profil->id == DeviceKeys::RefusedAccount.Get()) DeviceKeys::RefusedAccount.Set("");
    Guarded(state.onProfilUpdated);  // an exception in a screen's handler must not stop the login
}

bool AccountManager::IsCurrentProfilBound() {
    const Profil& profil = Account().current;
    // The joined string is empty only if all five ids are. msId is not among them;
    // IsAccountUnsecured checks it separately.
    return profil &&
           !(profil->facebookId + profil->gamecenterId + profil->gpgsId + profil->appleId + profil->gpgsv2Id).empty();
}

bool AccountManager::IsAccountUnsecured() {
    const AccountState& state = Account();
    // An account whose link is under way doesn't count as unsecured.
    return state.current && !IsCurrentProfilBound() && state.current->msId.empty() && !state.isAutoBinding;
}

// onComplete is called only after a successful lookup. Without a user id, or if the token or the
// profile fails, it is dropped, so nothing that must happen may depend on it.
void AccountManager::RefreshAccountProfil(std::function<void()> onComplete) {
    if (AuthManager::UserID().empty()) return;  // a developer login by a typed name has no user id
    const auto lookUp = [onComplete = std::move(onComplete)](const std::string& token) {
        GetProfilByFirebaseToken(
            token, [onComplete](const Profil&) { TellIfSet(onComplete); }, [](const std::string&) {});
    };
    AuthManager::GetToken(
        lookUp, [](const Error& error) { DebugLogger::LogException(error); }, false);
}

void AccountManager::UpdateProfil(const std::string& json) {
    if (!PluginManager::IsPlayerLoggedIn()) return;
    // Text that gives no profile leaves the current one in place.
    if (const Profil profil = PlayerProfil::Read(json)) SetCurrentPlayerProfil(profil);
}

Signal<>& AccountManager::OnProfilUpdated() {
    return Account().onProfilUpdated;
}

// --- the account of the social identity

Profil AccountManager::SocialIdentityProfil() {
    return Account().socialIdentity;
}
void AccountManager::SetSocialIdentityProfil(Profil profil) {
    Account().socialIdentity = std::move(profil);
}
std::string AccountManager::SocialLoginToken() {
    return Account().socialLoginToken;
}
void AccountManager::SetSocialLoginToken(const std::string& token) {
    Account().socialLoginToken = token;
}
std::string AccountManager::SocialService() {
    return Account().socialService;
}
void AccountManager::SetSocialService(const std::string& service) {
    Account().socialService = service;
}
std::string AccountManager::SocialFailure() {
    return Account().socialFailure;
}
bool AccountManager::IsRefreshing() {
    return Account().isResolving;
}

void AccountManager::RefuseSocialIdentity() {
    if (!Account().socialIdentity) return;
    // One refusal is remembered on the device; refusing another account replaces it.
    DeviceKeys::RefusedAccount.Set(Account().socialIdentity->id);
    Preferences::Save();
}

bool AccountManager::IsSocialIdentityRefused() {
    const Profil& identity = Account().socialIdentity;
    return identity && !identity->id.empty() && identity->id == DeviceKeys::RefusedAccount.Get();
}

bool AccountManager::IsThereAccountToRestore() {
    const AccountState& state = Account();
    // Both accounts have to be known; a missing one is no mismatch.
    return state.current && state.socialIdentity && state.current->id != state.socialIdentity->id;
}

void AccountManager::ClearIdentity() {
    AccountState& state = Account();
    state.socialLoginToken.clear();
    state.socialIdentity = nullptr;
    // Marks the identity as unknown rather than as nobody's, so that CheckIdentityMatch doesn't
    // link in the meantime and RetrySocialProfil may look it up again.
    state.hasFailedToGetIdentity = true;
}

void AccountManager::ForceSocialProfilRefresh() {
    ClearIdentity();
    // If a lookup is already running, this returns at once and that one fills in the identity.
    ResolveSocialIdentity();
}

// Returns true if the check can be left to a lookup, and false if the caller has to go on by
// itself.
bool AccountManager::RetrySocialProfil() {
    if (!SocialPlatformManager::IsAuthenticated() || !Account().hasFailedToGetIdentity) return false;
    ResolveSocialIdentity();
    return true;
}

Signal<>& AccountManager::onSocialIdentityResolved() {
    return Account().onSocialIdentityResolved;
}
Signal<>& AccountManager::onAccountMismatch() {
    return Account().onAccountMismatch;
}

void AccountManager::Reset() {
    AccountState& state = Account();
    // Ended first, so that no login or sign-in change reaches the emptied state. The signals keep
    // their listeners, and with isStarted false Init can subscribe again.
    state.subscriptions.End();
    state.socialLoginToken = state.socialService = state.socialFailure = "";
    state.socialIdentity = state.current = nullptr;
    state.isStarted = state.isResolving = state.hasFailedToGetIdentity = state.isAutoBinding = false;
}

}  // namespace Korrund
