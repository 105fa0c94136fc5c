#include "clientdll/Library.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"

// The way of a match through the states: asked for, played, its result, and back to the lobby.

namespace Korrund {
namespace {

constexpr double FindingSeconds = 3;

bool StartMatch(Connection& connection) {
    if (connection.State() != "lobby") return false;
    connection.EnterState("requestmatch");
    connection.After(FindingSeconds, [&connection] { connection.EnterState("match"); });
    return true;
}

Reply RequestTraining(Call& call) {
    return Result(StartMatch(call.connection) ? "SUCCEED" : "FAILED");
}
REQUEST(RequestTraining)

}  // namespace
}  // namespace Korrund

using namespace Korrund;

DllFlag PlayMatch() {
    return Guarded([] { return StartMatch(TheConnection()); });
}

DllFlag RequestQuitMatch() {
    return Guarded([] {
        Connection& connection = TheConnection();
        if (connection.State() != "requestmatch" && connection.State() != "match") return false;
        connection.EnterState(connection.State() == "match" ? "matchresult" : "lobby");
        return true;
    });
}

DllFlag FinishMatchResult(std::uint32_t stateSwitch) {
    return Guarded([&] {
        // 0 goes on to the next match that is watched; nothing is watched yet.
        if (TheConnection().State() != "matchresult" || stateSwitch != 1) return false;
        TheConnection().EnterState("lobby");
        return true;
    });
}
