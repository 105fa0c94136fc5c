#include "base/Build.h"
#include "base/Files.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"
#include "clientdll/User.h"
#include "clientdll/World.h"

using namespace Korrund;

REGISTER(SetErrorStateFunction, DllStateCallback, errorState)
REGISTER(SetProxyStateFunction, DllStateCallback, proxyState)
REGISTER(SetStartStateFunction, DllStateCallback, startState)
REGISTER(SetLoginStateFunction, DllStateCallback, loginState)

const char* GetErrorResult() {
    return Guarded([] { return Returned(IsStarted() ? TheConnection().Error() : ""); });
}

void RequestError(const char* errorType) {
    Guarded([&] { TheConnection().Fail(errorType ? errorType : ""); });
}

DllFlag EnterLoginScreen() {
    return Guarded([] { return TheConnection().EnterLogin(); });
}

DllFlag UserTokenLogin(const char* userToken, const char* trackingData) {
    return Guarded([&] {
        if (!userToken || !*userToken) return false;
        return TheConnection().Login(
            [token = std::string(userToken)](World& world) -> const User* { return FindUserByToken(world, token); },
            trackingData ? trackingData : "");
    });
}

DllFlag UserIdLogin(const char* userId, const char* trackingData) {
    if (!Corvane::IsDeveloperBuild()) return false;
    return Guarded([&] {
        // The name is used in file names on the phone.
        if (!userId || !Corvane::IsPlainName(userId)) return false;
        return TheConnection().Login(
            [id = std::string(userId)](World& world) -> const User* { return &FindOrAddUser(world, id); },
            trackingData ? trackingData : "");
    });
}
