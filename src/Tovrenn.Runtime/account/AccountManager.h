#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Tovrenn.Runtime/account/PlayerProfil.h"
#include "base/Signal.h"

namespace Korrund {

// Knows which game account the player is in, and which account his Google Play Games identity belongs to. An account
// without a linked identity is linked to that identity automatically, unless the player has unlinked them. All this
// comes from the account server, which also links accounts to other identities and moves this device to another
// account.
//
// Of two callbacks exactly one is called, in a later frame. An error is the id of a text in the table "gui".
class AccountManager {
public:
    using PlayerProfil = Korrund::PlayerProfil;
    using Profil = std::shared_ptr<const PlayerProfil>;  // null: no account is known
    using ProfilReceived = std::function<void(const Profil& profil)>;
    using Answered = std::function<void(const std::string& answer)>;
    using Failed = std::function<void(const std::string& word)>;

    static void Init();              // once the player has agreed to the terms; only the first call counts
    static std::string SERVER_IP();  // "https://…/"

    // --- the current account
    static Profil CurrentPlayerProfil();
    static void SetCurrentPlayerProfil(Profil profil);
    static bool IsCurrentProfilBound();
    static bool IsAccountUnsecured();  // no identity is linked: losing the device means losing the account
    static void RefreshAccountProfil(std::function<void()> onComplete);  // not called when the request fails
    static void UpdateProfil(const std::string& json);  // the profile from the server; only while logged in
    static Signal<>& OnProfilUpdated();

    // --- the account of the identity that this device is signed in with
    static Profil SocialIdentityProfil();
    static void SetSocialIdentityProfil(Profil profil);
    static std::string SocialLoginToken();  // token that signs in to that account; empty until it is known
    static void SetSocialLoginToken(const std::string& token);
    static std::string SocialService();  // "gpgs"; empty: signed in with none
    static void SetSocialService(const std::string& service);
    static bool IsRefreshing();  // the identity's account is being looked up
    static std::string
    SocialFailure();  // why the lookup of the account failed; empty: it succeeded or is still running
    // The player says that this account isn't his: it is neither offered at the start nor entered by itself.
    static void RefuseSocialIdentity();
    static bool IsSocialIdentityRefused();
    static bool IsThereAccountToRestore();
    static void ClearIdentity();
    static void ForceSocialProfilRefresh();
    static bool RetrySocialProfil();  // repeats the lookup if it failed; returns false if there is no need
    static Signal<>& onSocialIdentityResolved();
    static Signal<>& onAccountMismatch();  // sent when the identity belongs to another account

    // --- finding the account of an identity
    static void GetProfilByFirebaseToken(const std::string& token, ProfilReceived onSuccess, Failed onError);
    static void GetProfilFacebookID(const std::string& id, ProfilReceived onSuccess, Failed onError);
    static void GetProfilByGPGSID(const std::string& id, ProfilReceived onSuccess, Failed onError);    // "google"
    static void GetProfilByGPGSV2ID(const std::string& id, ProfilReceived onSuccess, Failed onError);  // "gpgs"
    static void GetProfilByGameCenterID(const std::string& id, ProfilReceived onSuccess, Failed onError);
    static void GetProfilByAppleID(const std::string& id, ProfilReceived onSuccess, Failed onError);
    static void GetProfilByMicrosoftID(const std::string& id, ProfilReceived onSuccess, Failed onError);

    // --- signs in to the account that an identity belongs to; `onSuccess` gets an empty text
    static void RestoreFromFacebook(const std::string& token, Answered onSuccess, Failed onError);
    static void RestoreFromGPGS(const std::string& token, Answered onSuccess, Failed onError);    // "google"
    static void RestoreFromGPGSV2(const std::string& token, Answered onSuccess, Failed onError);  // "gpgs"
    static void RestoreFromGameCenter(const std::string& token, Answered onSuccess, Failed onError);
    static void RestoreFromApple(const std::string& token, Answered onSuccess, Failed onError);
    static void RestoreFromMicrosoft(const std::string& token, Answered onSuccess, Failed onError);
    static void RestoreFromService(const std::string& url, Answered onSuccess, Failed onError);

    // --- links an identity to the player's account, or unlinks it; `firebaseToken` is AuthManager's, `onSuccess` gets
    // the profile as JSON
    using Text = const std::string&;
    static void LinkAccountWithFacebook(Text firebaseToken, Text token, Answered onSuccess, Failed onError);
    static void LinkAccountWithGPGS(Text firebaseToken, Text token, Answered onSuccess, Failed onError);    // "google"
    static void LinkAccountWithGPGSV2(Text firebaseToken, Text token, Answered onSuccess, Failed onError);  // "gpgs"
    static void LinkAccountWithGameCenter(Text firebaseToken, Text token, Answered onSuccess, Failed onError);
    static void LinkAccountWithApple(Text firebaseToken, Text token, Answered onSuccess, Failed onError);
    static void LinkAccountWithMicrosoft(Text firebaseToken, Text token, Answered onSuccess, Failed onError);

    static void UnlinkAccountFromFacebook(Text firebaseToken, Answered onSuccess, Failed onError);
    static void UnlinkAccountFromGPGS(Text firebaseToken, Answered onSuccess, Failed onError);    // "google"
    static void UnlinkAccountFromGPGSV2(Text firebaseToken, Answered onSuccess, Failed onError);  // "gpgs"
    static void UnlinkAccountFromGameCenter(Text firebaseToken, Answered onSuccess, Failed onError);
    static void UnlinkAccountFromApple(Text firebaseToken, Answered onSuccess, Failed onError);
    static void UnlinkAccountFromMicrosoft(Text firebaseToken, Answered onSuccess, Failed onError);
    static void UnlinkAccountFromService(Text firebaseToken, Text service, Answered onSuccess, Failed onError);

    static void Reset();  // when the program ends
};

}  // namespace Korrund
