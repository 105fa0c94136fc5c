#pragma once

#include <cstdint>
#include <string>

#include "base/Fields.h"

namespace Korrund {

class World;

// A login. Each user has one player.
struct User {
    std::string id;
    std::string player;                                                     // Player::document.dbid
    std::int64_t created = 0;                                               // milliseconds since 1970
    std::string facebookId, gpgsId, gpgsv2Id, gamecenterId, appleId, msId;  // social identities; empty: none
    FIELDS(User, id, player, created, facebookId, gpgsId, gpgsv2Id, gamecenterId, appleId, msId)
};

// A login token. Only its digest is stored, so that the world's file can't be used to sign in.
struct UserToken {
    std::string user;
    FIELDS(UserToken, user)
};

// The user with that identifier, created with a new player if needed.
User& FindOrAddUser(World& world, const std::string& id);

// Makes a new random login token for the user.
std::string MakeToken(World& world, const User& user);
User* FindUserByToken(World& world, const std::string& token);  // null for an invalid token

// Removes the user, his tokens, his player, and all records under the player's dbid.
void RemoveUser(World& world, const std::string& id);

}  // namespace Korrund
