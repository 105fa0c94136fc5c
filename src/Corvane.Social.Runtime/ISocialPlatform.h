#pragma once

#include <functional>
#include <string>

#include "base/Namespaces.h"

namespace Corvane {

// A sign-in service that an account can be linked to and restored from. Exactly one of two callbacks is called, on the
// main thread; either may be missing. Errors are words whose text stands in the table "gui".
class ISocialPlatform {
public:
    using Succeeded = std::function<void()>;
    using TokenReceived = std::function<void(const std::string& token)>;
    using Failed = std::function<void(const std::string& word)>;

    virtual ~ISocialPlatform() = default;
    virtual void Login(Succeeded onSuccess, Failed onError, bool silent) = 0;  // silent: without asking the player
    virtual void Logout() = 0;
    virtual void GetToken(TokenReceived onSuccess, Failed onError) = 0;  // the token that the account server accepts
    virtual bool IsAuthenticated() const = 0;
    virtual std::string GetUserId() const = 0;    // empty: not signed in
    virtual std::string GetPlatform() const = 0;  // "google"
};

// Calls a callback that may be missing.
template <class Callback, class... Args>
void TellIfSet(const Callback& callback, const Args&... args) {
    if (callback) callback(args...);
}

}  // namespace Corvane
