// The sign-in service, which a phone reaches besides the game's servers. Both share the same users.

#include "Tovrenn.Contract/requests/Account.h"
#include "clientdll/Digest.h"
#include "clientdll/Request.h"
#include "clientdll/User.h"
#include "clientdll/World.h"

namespace Korrund {
namespace {

// Returns the user of a token. Without a token, a new user is created and gets one.
Reply<SignInAnswer> SignIn(Call& call, const SignInBody& body) {
    if (const User* user = FindUserByToken(call.world, body.token)) return SignInAnswer{{}, user->id, body.token};
    if (!body.token.empty()) return Refused("UNKNOWN_TOKEN");
    const User& user = FindOrAddUser(call.world, Secret().substr(0, 28));
    return SignInAnswer{{}, user.id, MakeToken(call.world, user)};
}
REQUEST(SignIn)

}  // namespace
}  // namespace Korrund
