// The requests that AccountManager sends to the account server.

#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/AccountRequest.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/Error.h"

namespace Korrund {
namespace {

using Manager = AccountManager;
using Text = Manager::Text;

// The base address already ends in a slash, so `request` is appended directly. Only `value` is
// escaped, so `request` and `key` must already be fit for an address: "getplayerprofile", "gpgsid"
// and "42" give an address that ends in getplayerprofile?gpgsid=42.
std::string Url(const std::string& request, const std::string& key, Text value) {
    return Manager::SERVER_IP() + request + "?" + key + "=" + EscapeQueryValue(value);
}

// Wraps the callback so that it gets the profile parsed from the response.
Manager::Answered ProfilReader(Manager::ProfilReceived onSuccess, Manager::Failed onError) {
    // A response that arrives but can't be parsed counts as a failure. Read then gives a null
    // profile, so the caller gets onError and never a null profile through onSuccess.
    return [onSuccess = std::move(onSuccess), onError = std::move(onError)](Text json) {
        if (const Manager::Profil profil = PlayerProfil::Read(json))
            onSuccess(profil);
        else
            onError("Failed to read json");
    };
}

// Both the reader and the request need the error handler, so it is copied. Moving it into one
// argument could leave the other with an empty function, because the order in which arguments are
// evaluated isn't fixed.
void GetProfil(const std::string& key, Text id, Manager::ProfilReceived onSuccess, Manager::Failed onError) {
    SendAccountRequest(Url("getplayerprofile", key, id), ProfilReader(std::move(onSuccess), onError), onError);
}

// Walks nested aggregates depth first and writes one line for each error that isn't an aggregate.
// An aggregate of A and of another aggregate with B and C gives "A\nB\nC\n"; an empty aggregate
// adds nothing.
void AddMessages(std::string& text, const Error& error) {
    if (const auto* several = dynamic_cast<const AggregateError*>(&error))
        for (const auto& inner : several->inner) AddMessages(text, *inner);
    else
        text += std::string(error.what()) + "\n";
}

// A plain error keeps its exact text without a line break, so it can still serve as the id of a
// text. An aggregate becomes a list with a line break after each message.
std::string MessageOf(const Error& error) {
    if (!dynamic_cast<const AggregateError*>(&error)) return error.what();
    std::string text;
    AddMessages(text, error);
    return text;
}

// The response is the account's updated profile.
void ChangeAccount(const std::string& url, Manager::Answered onSuccess, Manager::Failed onError) {
    // The current profile is updated first, so that the caller's callback already finds the new
    // state in AccountManager.
    const auto answered = [onSuccess = std::move(onSuccess)](Text json) {
        Manager::UpdateProfil(json);
        onSuccess(json);
    };
    SendAccountRequest(url, answered, std::move(onError));
}

// The first token names the player's account, the second proves the identity to be linked. Url
// escapes just one value, so the second is escaped here: key "gpgsv2token" with the tokens F and S
// requests extlink?token=F&gpgsv2token=S.
void Link(const std::string& key, Text firebaseToken, Text token, Manager::Answered onSuccess,
          Manager::Failed onError) {
    const std::string url = Url("extlink", "token", firebaseToken) + "&" + key + "=" + EscapeQueryValue(token);
    ChangeAccount(url, std::move(onSuccess), std::move(onError));
}

}  // namespace

std::string Manager::SERVER_IP() {
    std::string url = ServiceInitialisation::GetDefaultLoginUrl();  // the same before and after the first login
    // While the native library simulates the game's servers, it simulates the account server, too.
    if (url == BuildSettings::LoginUrl) url = TextOf(NATIVE(LocalServices)()) + "game-login/";
    // The callers append the request's name directly, so an address configured without a final
    // slash gets one here.
    return url.ends_with('/') ? url : url + "/";
}

// Unlike the lookups by a service's id, this one also passes the raw response to UpdateProfil.
// That happens before parsing, so an unreadable response reaches UpdateProfil too, and the caller
// then gets onError.
void Manager::GetProfilByFirebaseToken(Text token, ProfilReceived onSuccess, Failed onError) {
    const auto answered = [read = ProfilReader(std::move(onSuccess), onError)](Text json) {
        UpdateProfil(json);
        read(json);
    };
    SendAccountRequest(Url("getplayerprofile", "token", token), answered, onError);
}

#define LOOKUP(Name, key)                                                   \
    void Manager::Name(Text id, ProfilReceived onSuccess, Failed onError) { \
        GetProfil(key, id, std::move(onSuccess), std::move(onError));       \
    }
// The text is the name of the query parameter that carries the id. These lookups hand the profile
// to the caller and don't touch the current profile themselves.
LOOKUP(GetProfilFacebookID, "facebookid")
LOOKUP(GetProfilByGPGSID, "gpgsid")
LOOKUP(GetProfilByGPGSV2ID, "gpgsv2id")
LOOKUP(GetProfilByGameCenterID, "gamecenterid")
LOOKUP(GetProfilByAppleID, "appleid")
LOOKUP(GetProfilByMicrosoftID, "msid")

void Manager::RestoreFromService(Text url, Answered onSuccess, Failed onError) {
    // Signing in takes two steps: the account server exchanges the identity's token for a login
    // token, and AuthManager signs in with that. Either step can fail, so both hold a copy of
    // onError.
    const auto answered = [onSuccess = std::move(onSuccess), onError](Text loginToken) {
        AuthManager::SignInWithCustomToken(
            loginToken, [onSuccess] { onSuccess(""); }, [onError](const Error& error) { onError(MessageOf(error)); });
    };
    SendAccountRequest(url, answered, onError);
}

// `service` is the name of the query parameter that linking uses, such as "gpgstoken", and not a
// service name such as "gpgs". The value 0 stands in the place of a token:
// extunlink?token=F&gpgstoken=0.
void Manager::UnlinkAccountFromService(Text firebaseToken, Text service, Answered onSuccess, Failed onError) {
    ChangeAccount(Url("extunlink", "token", firebaseToken) + "&" + service + "=0", std::move(onSuccess),
                  std::move(onError));
}

// Defines the requests for one kind of identity; `key` is the name of its token in the address.
#define IDENTITY(Service, key)                                                                                   \
    void Manager::RestoreFrom##Service(Text token, Answered onSuccess, Failed onError) {                         \
        RestoreFromService(Url("getlogintoken", key, token), std::move(onSuccess), std::move(onError));          \
    }                                                                                                            \
    void Manager::LinkAccountWith##Service(Text firebaseToken, Text token, Answered onSuccess, Failed onError) { \
        Link(key, firebaseToken, token, std::move(onSuccess), std::move(onError));                               \
    }                                                                                                            \
    void Manager::UnlinkAccountFrom##Service(Text firebaseToken, Answered onSuccess, Failed onError) {           \
        UnlinkAccountFromService(firebaseToken, key, std::move(onSuccess), std::move(onError));                  \
    }
// Each line defines three methods, which share one parameter name. These names end in "token",
// while the lookups above use names that end in "id", because here a token is sent and not the id.
IDENTITY(Facebook, "facebooktoken")
IDENTITY(GPGS, "gpgstoken")
IDENTITY(GPGSV2, "gpgsv2token")
IDENTITY(GameCenter, "gamecentertoken")
IDENTITY(Apple, "appletoken")
IDENTITY(Microsoft, "mstoken")

}  // namespace Korrund
