#include "base/Error.h"
#include "base/Json.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"

namespace Korrund {
namespace {

void ChangePlayer(Connection& connection, std::string_view members) {
    Player* player = connection.Me();
    if (!player) throw Corvane::Error("nobody is logged in");
    Corvane::ReadJson(members, player->document);
}
COMMAND("player", "{\"name\": \"Moss\", \"gold\": 500}: changes these members of whoever plays on this phone",
        ChangePlayer)

}  // namespace
}  // namespace Korrund
