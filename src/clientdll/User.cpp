#include "clientdll/User.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "base/Error.h"
#include "clientdll/Player.h"
#include "clientdll/ServerState.h"
#include "clientdll/World.h"

namespace Korrund {

RECORD(ServerState)
RECORD(User)
RECORD(UserToken)

namespace {

std::string Hex(const unsigned char* bytes, std::size_t count) {
    std::string text;
    for (std::size_t i = 0; i < count; i++) {
        text += "0123456789abcdef"[bytes[i] >> 4];
        text += "0123456789abcdef"[bytes[i] & 15];
    }
    return text;
}

std::string Digest(const std::string& token) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr))
        throw Corvane::Error("no SHA-256 digest");
    return Hex(digest, size);
}

}  // namespace

User& FindOrAddUser(World& world, const std::string& id) {
    if (User* user = world.users.Find(id)) return *user;
    User& user = world.users.Add(id);
    user.id = id;
    user.created = world.Now().milliseconds;
    user.player = AddPlayer(world, user);
    return user;
}

std::string MakeToken(World& world, const User& user) {
    unsigned char bytes[32];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw Corvane::Error("no random numbers for a token");
    const std::string token = Hex(bytes, sizeof bytes);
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
    if (const User* user = world.users.Find(id)) world.players.Remove(user->player);
    world.users.Remove(id);
}

}  // namespace Korrund
