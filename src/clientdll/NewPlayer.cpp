#include "base/Json.h"
#include "clientdll/Player.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"
#include "clientdll/World.h"

namespace Korrund {
namespace {

constexpr std::uint64_t StartingCards[] = {791, 9, 34, 82, 238, 56, 45};  // the hero first

std::string Cards() {
    std::string json = "[";
    for (std::size_t slot = 0; slot < std::size(StartingCards); slot++) {
        if (slot) json += ',';
        json += R"({"slot":)" + std::to_string(slot) + R"(,"entity":)" + std::to_string(StartingCards[slot]) +
                R"(,"level":0,"amount":1,"isNew":false})";
    }
    return json + "]";
}

}  // namespace

// Everything that a new player starts with.
std::string AddPlayer(World& world, const User& user) {
    const std::string id = world.RandomId();
    PlayerDocument& document = world.players.Add(id).document;
    document.id = ++world.Server().lastPlayer;
    document.dbid = id;
    document.loginid = user.id;
    document.created = static_cast<std::uint64_t>(user.created);
    document.initId = 2;
    document.serverSetupId = 4;
    document.level = 1;
    document.gold = 500;
    document.gems = 100;
    document.leagueid = document.maxleagueid = 412;
    document.towerid = 528;
    document.cards.text = Cards();
    return id;
}

}  // namespace Korrund
