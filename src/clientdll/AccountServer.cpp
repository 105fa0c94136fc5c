#include "clientdll/AccountServer.h"

#include "base/Value.h"
#include "clientdll/Player.h"
#include "clientdll/User.h"
#include "clientdll/World.h"

namespace Korrund {
namespace {

struct Service {
    std::string name;             // its name in the tokens of test identities
    std::string idKey, tokenKey;  // parameter names in queries
    std::string User::*identity;
    std::string field;  // member of a profile
};

const Service services[] = {
    {"facebook", "facebookid", "facebooktoken", &User::facebookId, "facebookId"},
    {"google", "gpgsid", "gpgstoken", &User::gpgsId, "gpgsId"},
    {"gpgs", "gpgsv2id", "gpgsv2token", &User::gpgsv2Id, "gpgsv2Id"},
    {"gamecenter", "gamecenterid", "gamecentertoken", &User::gamecenterId, "gamecenterId"},
    {"apple", "appleid", "appletoken", &User::appleId, "appleId"},
    {"ms", "msid", "mstoken", &User::msId, "msId"},
};

// The identity that a social service would report for the token: "token-google-alder" belongs to "google-alder". Empty
// for an invalid token.
std::string IdentityOf(const Service& service, const std::string& token) {
    const std::string start = "token-" + service.name + "-";
    return token.starts_with(start) && token.size() > start.size() ? token.substr(6) : "";
}

User* FindUserByIdentity(World& world, const Service& service, const std::string& identity) {
    if (identity.empty()) return nullptr;
    for (const std::string& id : world.users.Keys())
        if (User* user = world.users.Find(id); user->*service.identity == identity) return user;
    return nullptr;
}

WebAnswer ProfileOf(World& world, const User& user) {
    const Player* player = world.players.Find(user.player);
    if (!player) return {404, "ID_NOT_FOUND"};
    Params profile{{"id", user.id},
                   {"name", player->document.name},
                   {"medals", player->document.medals},
                   {"level", player->document.level}};
    for (const Service& service : services) profile.Set(service.field, user.*service.identity);
    return {200, ToJson(profile)};
}

WebAnswer Link(World& world, User& user, const Service& service, const std::string& token) {
    const std::string identity = IdentityOf(service, token);
    if (identity.empty()) return {401, "UNKNOWN_TOKEN"};
    const User* owner = FindUserByIdentity(world, service, identity);
    if (owner && owner->id != user.id) return {409, "LINK_IDENTITY_ALREADY_BOUND"};
    user.*service.identity = identity;
    return ProfileOf(world, user);
}

}  // namespace

WebAnswer AnswerAccountRequest(World& world, const std::string& request,
                               const std::multimap<std::string, std::string>& query) {
    User* user = nullptr;  // the signed-in user
    if (const auto token = query.find("token"); token != query.end()) {
        user = FindUserByToken(world, token->second);
        if (!user) return {401, "UNKNOWN_TOKEN"};
        if (request == "getplayerprofile") return ProfileOf(world, *user);
    }
    for (const Service& service : services) {
        const auto id = query.find(service.idKey), token = query.find(service.tokenKey);
        if (request == "getplayerprofile" && id != query.end()) {
            const User* owner = FindUserByIdentity(world, service, id->second);
            return owner ? ProfileOf(world, *owner) : WebAnswer{404, "ID_NOT_FOUND"};
        }
        if (token == query.end()) continue;
        if (request == "getlogintoken") {
            const std::string identity = IdentityOf(service, token->second);
            if (identity.empty()) return {401, "UNKNOWN_TOKEN"};
            const User* owner = FindUserByIdentity(world, service, identity);
            return owner ? WebAnswer{200, MakeToken(world, *owner)} : WebAnswer{404, "ID_NOT_FOUND"};
        }
        if (request == "extlink" && user) return Link(world, *user, service, token->second);
        if (request == "extunlink" && user) {
            (user->*service.identity).clear();
            return ProfileOf(world, *user);
        }
    }
    return {400, "BAD_REQUEST"};
}

}  // namespace Korrund
