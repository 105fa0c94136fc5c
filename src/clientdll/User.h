#pragma once

#include <cstdint>
#include <string>

#include "base/Fields.h"

namespace Korrund {

class World;

// Who may sign in. A user has one player.
struct User {
    std::string id;
    std::string player;                                                     // Player::document.dbid
    std::int64_t created = 0;                                               // milliseconds since 1970
    std::string facebookId, gpgsId, gpgsv2Id, gamecenterId, appleId, msId;  // social identities; empty: none
    FIELDS(User, id, player, created, facebookId, gpgsId, gpgsv2Id, gamecenterId, appleId, msId)
};

// A token is stored by its digest only: who reads the world's file can't sign in with it.
struct UserToken {
    std::string user;
    FIELDS(UserToken, user)
};

// The user with that identifier, made with a new player when there is none.
User& FindOrAddUser(World& world, const std::string& id);

// A new random token that signs the user in.
std::string MakeToken(World& world, const User& user);
User* FindUserByToken(World& world, const std::string& token);  // null when the token is not valid

// The user, every token, the player and all records that are kept by his dbid.
void RemoveUser(World& world, const std::string& id);

}  // namespace Korrund
