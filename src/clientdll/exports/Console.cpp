#include "clientdll/Callbacks.h"
#include "clientdll/Command.h"
#include "clientdll/Library.h"

using namespace Korrund;

void SetErrorFunction(DllTextCallback callback) {
    TheCallbacks().error = callback;
}

void SetWarningFunction(DllTextCallback callback) {
    TheCallbacks().warning = callback;
}

void SetDebugLogFunction(DllTextCallback callback) {
    TheCallbacks().debugLog = callback;
}

void SetConsoleLogFunction(DllTextCallback callback) {
    TheCallbacks().consoleLog = callback;
}

void SetDebugPointsFunction(DllPointsCallback callback) {
    TheCallbacks().debugPoints = callback;
}

void SetDebugLinesFunction(DllLinesCallback callback) {
    TheCallbacks().debugLines = callback;
}

void SetDebugSpheresFunction(DllSpheresCallback callback) {
    TheCallbacks().debugSpheres = callback;
}

void SetDevConsoleAddCmdFunction(DllConsoleCommandCallback callback) {
    TheCallbacks().addCommand = callback;
}

#ifdef MIREVALE_DEVELOPER

DllFlag SetupDevConsole() {
    return Guarded([] {
        for (const Command& command : Command::All())
            if (TheCallbacks().addCommand) TheCallbacks().addCommand(command.name.c_str(), command.description.c_str());
        return true;
    });
}

DllFlag ExecDevConsoleCmd(const char* command) {
    return Guarded([&] { return command && TheConnection().Execute(command); });
}

#else  // players have no console

DllFlag SetupDevConsole() {
    return false;
}

DllFlag ExecDevConsoleCmd(const char*) {
    return false;
}

#endif
