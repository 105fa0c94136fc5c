/*
 * Console commands that change the conditions under which a phone talks to the servers, and the
 * course of the servers' world. Some act on the connection alone, such as its latency and the
 * requests refused to it; others act on the world behind it, such as its clock, chance and
 * maintenance. The handlers only set state and throw an Error for unusable input.
 */
#include "Tovrenn.Contract/requests/Account.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/Request.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"
#include "clientdll/World.h"

namespace Korrund {
namespace {

void GoOffline(Connection& connection, std::string_view) {
    connection.SetOnline(false);
}
COMMAND("offline", "this phone loses its connection", GoOffline)

void GoOnline(Connection& connection, std::string_view) {
    // Undoes `offline`, `outdated`, `refuse` and `maintenance` together. The latency stays as it
    // was set.
    connection.SetOnline(true);
    connection.SetOutdated(false);
    connection.conditions.refused.clear();
    connection.Servers().Server().maintenanceEnd = 0;
}
COMMAND("online", "the connection is back, maintenance is over, nothing is refused, and this game is good enough",
        GoOnline)

void SetLatency(Connection& connection, std::string_view seconds) {
    connection.conditions.latency = NumberFrom(seconds);
}
COMMAND("latency", "SECONDS: how long this phone's requests take", SetLatency)

void RefuseRequest(Connection& connection, std::string_view name) {
    const Request* request = Request::Find(name);
    // A request that is known but has no answer counts as unknown too.
    if (!request || !request->answer) throw Error("unknown request: " + std::string(name));
    connection.conditions.refused.emplace(name);
}
COMMAND("refuse", "REQUEST: the servers refuse it until `online`", RefuseRequest)

void MakeOutdated(Connection& connection, std::string_view) {
    connection.SetOutdated(true);
}
COMMAND("outdated", "the servers want a newer game than this phone has", MakeOutdated)

void RaiseError(Connection& connection, std::string_view id) {
    if (id.empty()) throw Error("the id of the error is missing");
    connection.Fail(std::string(id));
}
COMMAND("error", "ID: the error state with that identifier", RaiseError)

void StartMaintenance(Connection& connection, std::string_view minutes) {
    World& world = connection.Servers();
    // The end is stored as an absolute time in milliseconds, so it passes by itself as the clock
    // moves on: 2 minutes become 120 seconds after now. GoOnline ends it early by setting 0.
    world.Server().maintenanceEnd = world.Now().AddSeconds(NumberFrom(minutes) * 60).milliseconds;
}
COMMAND("maintenance", "MINUTES: the servers let nobody in for so long", StartMaintenance)

void PushMessage(Connection& connection, std::string_view text) {
    // Quotes are removed only as a pair. The size is tested first, so that a text of one single
    // quote isn't taken for both its beginning and its end.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    Call(connection).Push(Pushes::PushMessage, {.text = std::string(text)});
}
COMMAND("push", "\"TEXT\": a push message for this phone", PushMessage)

void SetSeed(Connection& connection, std::string_view seed) {
    connection.Servers().Seed(static_cast<std::uint64_t>(NumberFrom(seed)));
}
COMMAND("seed", "N: chance takes the same course again for the same N", SetSeed)

void SetStep(Connection& connection, std::string_view seconds) {
    connection.Servers().SetStep(NumberFrom(seconds));
}
COMMAND("step", "SECONDS: the world moves on by so much each frame; 0 undoes that", SetStep)

void MixDecks(Connection& connection, std::string_view on) {
    // Any number except 0 switches it on.
    connection.Servers().Server().mixesDecks = NumberFrom(on) != 0;
}
COMMAND("mixdecks", "1 or 0: bots draw their cards from all there are, or play the decks of their league", MixDecks)

void SkipTime(Connection& connection, std::string_view seconds) {
    World& world = connection.Servers();
    // Counts from the world's present time, whereas SetClock below counts from the start of 1970.
    world.SetClock(world.Now().AddSeconds(NumberFrom(seconds)));
}
COMMAND("skip", "SECONDS: so much time passes at once", SkipTime)

void SetClock(Connection& connection, std::string_view seconds) {
    connection.Servers().SetClock(Time().AddSeconds(NumberFrom(seconds)));
}
COMMAND("clock", "SECONDS: it is now so long after 1970; phones that step keep pace from there", SetClock)

void PrintToken(Connection& connection, std::string_view user) {
    // The name is checked before the lookup, because the lookup may add a user under it.
    if (!IsPlainName(user)) throw Error("the name of the user is missing or invalid");
    World& world = connection.Servers();
    connection.Print(MakeToken(world, FindOrAddUser(world, std::string(user))));
}
COMMAND("token", "USER: prints a new token that signs this user in", PrintToken)

}  // namespace
}  // namespace Korrund
