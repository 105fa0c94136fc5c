/*
 * Hands out sign-in clients, which are made when first asked for and kept by service name until
 * Reset. The static functions share one state, `social`. Those without a service name work on
 * "gpgs", or on "dummy" as long as the former can't be made. Callers of Login or GetToken who come
 * while a request is under way are gathered in a Waiting, so that one request goes out and its
 * answer reaches them all.
 */
#include "Corvane.Social.Runtime/SocialPlatformManager.h"

#include <map>
#include <vector>

#include "Corvane.Social.Runtime/FacebookClient.h"
#include "Corvane.Social.Runtime/GoogleClient.h"
#include "Corvane.Social.Runtime/GooglePlayGamesClient.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

using Platform = ISocialPlatform;

// Refuses at once instead of staying silent, so that callers get their answer even before Init.
class DummyImpl : public Platform {
public:
    void Login(Succeeded, Failed onError, bool) override { TellIfSet(onError, "NOT_SUPPORTED"); }
    void Logout() override {}
    void GetToken(TokenReceived, Failed onError) override { TellIfSet(onError, "NOT_SUPPORTED"); }
    bool IsAuthenticated() const override { return false; }
    std::string GetUserId() const override { return {}; }
    std::string GetPlatform() const override { return "dummy"; }
};

// All callers that wait for the answer to the same request.
template <class Succeeded>
class Waiting {
public:
    // Returns true for the first caller, who must send the request.
    bool Join(Succeeded onSuccess, Platform::Failed onError) {
        waiting_.emplace_back(std::move(onSuccess), std::move(onError));
        // The exchange returns the old flag: false for the first caller, so Join gives true; a
        // second caller finds true and gets false.
        return !std::exchange(isAsked_, true);
    }
    bool IsAsked() const { return isAsked_; }
    // A callback that throws doesn't keep the others from being called.
    template <class... Args>
    void Succeed(const Args&... args) {
        for (const auto& [onSuccess, onError] : Take())
            if (onSuccess) Guarded(onSuccess, args...);
    }
    void Fail(const std::string& word) {
        for (const auto& [onSuccess, onError] : Take())
            if (onError) Guarded(onError, word);
    }

private:
    // Resets flag and list together before any callback runs. A callback that asks again thus
    // joins an empty list and sends a new request, without changing the list that is being walked
    // through.
    auto Take() {
        isAsked_ = false;
        return std::exchange(waiting_, {});
    }

    std::vector<std::pair<Succeeded, Platform::Failed>> waiting_;
    bool isAsked_ = false;
};

struct SocialState {
    SocialPlatformManager::WebClient webClient;
    SocialPlatformManager::MakeService makeService;
    // Owns the clients: pointers from GetClient are valid until Reset.
    std::map<std::string, std::unique_ptr<Platform>> clients;
    Signal<> onAuthenticationChanged;
    Waiting<Platform::Succeeded> login;
    Waiting<Platform::TokenReceived> token;
} social;

std::unique_ptr<Platform> MakeClient(const std::string& service) {
    // Comes before the check for makeService, because Default needs this client even without Init.
    if (service == "dummy") return std::make_unique<DummyImpl>();
    if (!social.makeService) return nullptr;
    const auto make = [&] { return social.makeService(service, social.webClient); };
    if (service == "facebook") return std::make_unique<FacebookClient>(make());
    // false: GetToken gives the identity token, not a server code.
    if (service == "google") return std::make_unique<GoogleClient>(make(), false);
    if (service == "gpgs") return std::make_unique<GooglePlayGamesClient>(make());
    return nullptr;
}

Platform& Default() {
    Platform* client = SocialPlatformManager::GetClient("gpgs");
    return client ? *client : *SocialPlatformManager::GetClient("dummy");
}

}  // namespace

void SocialPlatformManager::Init(WebClient webClient, MakeService makeService) {
    // Replaced by each call, and read when a client is made.
    social.webClient = std::move(webClient);
    if (social.makeService) return;
    social.makeService = std::move(makeService);
    // Must follow the setting of makeService, or the login would go to the dummy.
    Login(nullptr, nullptr, true);
}

ISocialPlatform* SocialPlatformManager::GetClient(const std::string& service) {
    const auto known = social.clients.find(service);
    if (known != social.clients.end()) return known->second.get();
    std::unique_ptr<Platform> client = MakeClient(service);
    // A null result isn't stored, so a service that was asked for before Init can still be made
    // afterwards.
    return client ? (social.clients[service] = std::move(client)).get() : nullptr;
}

std::string SocialPlatformManager::DefaultService() {
    return "gpgs";
}

void SocialPlatformManager::Login(Platform::Succeeded onSuccess, Platform::Failed onError, bool silent) {
    // Already signed in: answers directly, and no signal is sent.
    if (IsAuthenticated()) return TellIfSet(onSuccess);
    // Whoever joins a running request gets its answer; his own `silent` has no effect, as the
    // first caller's value was sent. Joining comes before the request because a client may answer
    // at once, as the dummy does.
    if (!social.login.Join(std::move(onSuccess), std::move(onError))) return;
    const auto succeeded = [] {
        // Those who wait are told before the listeners of the signal.
        social.login.Succeed();
        social.onAuthenticationChanged();
    };
    Default().Login(
        succeeded, [](const std::string& word) { social.login.Fail(word); }, silent);
}

void SocialPlatformManager::GetToken(Platform::TokenReceived onSuccess, Platform::Failed onError) {
    if (!IsAuthenticated()) return TellIfSet(onError, "NOT_LOGGED_IN");
    if (!social.token.Join(std::move(onSuccess), std::move(onError))) return;
    Default().GetToken([](const std::string& token) { social.token.Succeed(token); },
                       [](const std::string& word) { social.token.Fail(word); });
}

void SocialPlatformManager::Logout() {
    if (!IsAuthenticated()) return;
    Default().Logout();
    social.onAuthenticationChanged();
}

std::string SocialPlatformManager::GetUserId() {
    return Default().GetUserId();
}
bool SocialPlatformManager::IsAuthenticated() {
    return Default().IsAuthenticated();
}
bool SocialPlatformManager::IsLoggingIn() {
    // Also true during the silent login that Init sends.
    return social.login.IsAsked();
}
Signal<>& SocialPlatformManager::OnAuthenticationChanged() {
    return social.onAuthenticationChanged;
}

// Drops waiting callers without an answer and destroys the clients. With makeService empty, the
// next Init takes full effect again. Listeners of the signal stay connected.
void SocialPlatformManager::Reset() {
    social.webClient = {};
    social.makeService = nullptr;
    social.clients.clear();
    social.login = {};
    social.token = {};
}

}  // namespace Corvane
