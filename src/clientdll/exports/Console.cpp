/*
 * Gives the front end its developer console and the setters for its error, log and debug drawing
 * callbacks. Outside a developer build both console calls return false before they touch the
 * callbacks or the connection.
 */
#include "base/Build.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Command.h"
#include "clientdll/Library.h"

using namespace Korrund;

REGISTER(SetErrorFunction, DllTextCallback, error)
REGISTER(SetWarningFunction, DllTextCallback, warning)
REGISTER(SetDebugLogFunction, DllTextCallback, debugLog)
REGISTER(SetConsoleLogFunction, DllTextCallback, consoleLog)
REGISTER(SetDebugPointsFunction, DllPointsCallback, debugPoints)
REGISTER(SetDebugLinesFunction, DllLinesCallback, debugLines)
REGISTER(SetDebugSpheresFunction, DllSpheresCallback, debugSpheres)
REGISTER(SetDevConsoleAddCmdFunction, DllConsoleCommandCallback, addCommand)

DllFlag SetupDevConsole() {
    if (!Corvane::IsDeveloperBuild()) return false;
    return Guarded([] {
        // The callback is tested inside the loop, so without one no command is added and the call
        // still returns true.
        for (const Command& command : Command::All())
            if (TheCallbacks().addCommand) TheCallbacks().addCommand(command.name.c_str(), command.description.c_str());
        return true;
    });
}

DllFlag ExecDevConsoleCmd(const char* command) {
    if (!Corvane::IsDeveloperBuild()) return false;
    return Guarded([&] { return command && TheConnection().Execute(command); });
}
