/*
 * Console commands that put a player into a chosen state of quests, counted actions or battle
 * pass. Each handler opens a Call on the connection, through which it reaches the world and the
 * player, and goes through the same economy functions as the game itself where there is one.
 */
#include "clientdll/economy/Quests.h"

#include <algorithm>

#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/WarPass.h"

namespace Korrund {
namespace {

void HoldQuest(Connection& connection, std::string_view name) {
    const Call call(connection);
    AssignQuest(call.world, call.Me(), ItemCalled(TakeWord(name)));
}
COMMAND("quest", "NAME: he holds this quest, first in its list: Daily_PlayMatch, Weekly_PlayMatch, …", HoldQuest)

void CountAction(Connection& connection, std::string_view arguments) {
    const Call call(connection);
    const std::string name = TakeWord(arguments);
    Action action{};
    if (!ParseEnum(name, action)) throw Error("no action is called " + name);
    // The range also makes the cast to int lossless. Count does nothing for 0, so -5 has no
    // effect.
    const std::int64_t times = std::clamp<std::int64_t>(WholeNumberFrom(TakeWord(arguments)), 0, 1'000'000);
    const EntityId subject = arguments.empty() ? 0 : ItemCalled(TakeWord(arguments));
    Count(call.world, call.Me(), action, static_cast<int>(times), subject);
}
COMMAND("count", "ACTION N [CARD]: he has done it so often: WinMatch 3, WinHero 1 commando", CountAction)

void BuyPremium(Connection& connection, std::string_view) {
    const Call call(connection);
    // QueueChests accepts the pass once this time is above 0.
    CurrentPass(call.world, call.Me()).bought = {call.world.Now().Seconds()};
}
COMMAND("premium", "his battle pass is bought", BuyPremium)

}  // namespace
}  // namespace Korrund
