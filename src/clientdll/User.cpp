#include "clientdll/User.h"

#include "clientdll/Digest.h"
#include "clientdll/Player.h"
#include "clientdll/ServerState.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/friends/Friendship.h"

namespace Korrund {

RECORD(ServerState)
RECORD(User)
RECORD(UserToken)

User& FindOrAddUser(World& world, const std::string& id) {
    if (User* user = world.users.Find(id)) return *user;
    User& user = world.users.Add(id);
    user.id = id;
    user.created = world.Now().milliseconds;
    user.player = AddPlayer(world, user);
    return user;
}

std::string MakeToken(World& world, const User& user) {
    const std::string token = Secret();
    world.tokens.Add(Digest(token)).user = user.id;
    return token;
}

User* FindUserByToken(World& world, const std::string& token) {
    const UserToken* found = world.tokens.Find(Digest(token));
    return found ? world.users.Find(found->user) : nullptr;
}

void RemoveUser(World& world, const std::string& id) {
    for (const std::string& digest : world.tokens.Keys())
        if (world.tokens.Find(digest)->user == id) world.tokens.Remove(digest);
    if (const User* user = world.users.Find(id)) {
        RemoveMember(world, user->player);
        ForgetFriends(world, user->player);
        world.RemoveFromAllTables(user->player);
    }
    world.users.Remove(id);
}

}  // namespace Korrund
