#include <cstdlib>
#include <memory>

#include "base/Error.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Command.h"
#include "clientdll/Library.h"
#include "clientdll/Request.h"

using namespace Korrund;

// --- requests

DllFlag SendJsonRPC(const char* name, const char* json) {
    return Guarded([&] { return name && TheConnection().Send(name, json ? json : ""); });
}

DllFlag LocalJsonRPC(const char* name, const char* json) {
    return Guarded([&] {
        const Request* request = name ? Request::Find(name) : nullptr;
        if (!request || !request->answerAtOnce)
            throw Corvane::Error(std::string(name ? name : "") + ": the library can't answer this at once");
        return request->answerAtOnce(json ? json : "");
    });
}

void SetReciveJsonRPCFunction(DllRpcCallback callback) {
    TheCallbacks().receive = callback;
}

// --- the document

const char* JsonDocFind(const char* path) {
    return Guarded([&] { return Returned(path && IsStarted() ? TheConnection().document.Find(path) : ""); });
}

const char* JsonDocFindInArray(const char* path, const char* member) {
    return Guarded([&] {
        return Returned(path && member && IsStarted() ? TheConnection().document.FindInArray(path, member) : "");
    });
}

DllFlag JsonDocSet(const char* path, const char* json, std::uint32_t* alreadyExists) {
    return Guarded([&] {
        const bool existed = TheConnection().document.Set(path ? path : "", json ? json : "");
        if (alreadyExists) *alreadyExists = existed;
        return true;
    });
}

DllFlag JsonDocErease(const char* path) {
    return Guarded([&] { return path && TheConnection().document.Erase(path); });
}

DllFlag JsonDocAddListener(const char* path, DllDocumentCallback callback) {
    return Guarded([&] { return path && TheConnection().document.AddListener(path, callback); });
}

void JsonDocRemListener(const char* path, DllDocumentCallback callback) {
    Guarded([&] {
        if (path && IsStarted()) TheConnection().document.RemoveListener(path, callback);
    });
}

// --- game data

const char* JsonGetEntity(std::uint64_t id) {
    return Guarded([&] { return Returned(TheConnection().gameData.Entity(id)); });
}

const char* JsonGetEntityComponent(std::uint64_t id, const char* component) {
    return Guarded([&] { return Returned(component ? TheConnection().gameData.Component(id, component) : ""); });
}

DllFlag LoadTextFile(const char* path, DllTextBuffer* text) {
    return Guarded([&] {
        if (!path || !text) return false;
        const std::string* found = TheConnection().gameData.File(path);
        if (!found) return false;
        *text = {static_cast<std::uint32_t>(found->size()), found->c_str()};
        return true;
    });
}

// --- logs and the developer console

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

// --- settings

void SetWriteKeyValueFunction(DllWriteValueCallback callback) {
    TheCallbacks().writeValue = callback;
}

void SetReadKeyValueFunction(DllReadValueCallback callback) {
    TheCallbacks().readValue = callback;
}

const char* GetKeyValue(const char* key) {
    return Guarded([&] {
        if (!key || !TheCallbacks().readValue) return Returned("");
        const std::unique_ptr<char, decltype(&std::free)> value(TheCallbacks().readValue(key), &std::free);
        return Returned(value ? value.get() : "");
    });
}
