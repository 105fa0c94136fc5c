/*
 * Offers a table of small functions under the names of the native ones, which FindNative() hands
 * out by address. They record calls in the global `library`, keep the callbacks registered with
 * them and answer from its maps; tests then invoke those callbacks to play the library's part. As
 * this state is global, RestartLibrary() has to run before a test relies on it.
 */
#include "tests/Tovrenn.Interop/FakeLibrary.h"

#include <cstdlib>
#include <utility>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/ServerStatus.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {

FakeLibrary library;
std::vector<std::string> exceptions;

namespace {

// Records the call even when `accepts` is false, so a test can see that a refused call did get
// this far.
DllFlag Note(std::string call) {
    library.calls.push_back(std::move(call));
    return library.accepts;
}

// An absent key gives an empty text, not null. The pointer belongs to the map and lasts until that
// entry changes.
const char* Look(const std::map<std::string, std::string>& texts, const char* key) {
    const auto found = texts.find(key);
    return found == texts.end() ? "" : found->second.c_str();
}

// The signature is spelled out at each use because a lambda's conversion to a function pointer
// can't be deduced. The void* forgets it, so the caller must cast back to the very same type.
template <class Function>
void* Address(Function* function) {
    return reinterpret_cast<void*>(function);
}

const std::pair<std::string_view, void*> functions[] = {
    {"AppStart", Address<DllFlag(const char*)>([](const char* folder) { return Note("AppStart " + TextOf(folder)); })},
    {"AppEnd", Address<void()>([] { Note("AppEnd"); })},
    {"GetAppVersion", Address<const char*()>([] { return "(1.2.3) developer"; })},
    {"GetGDVersion", Address<const char*()>([] { return "77"; })},
    {"SetupDevConsole", Address<DllFlag()>([] { return DllFlag{1}; })},
    {"SetErrorFunction", Address<void(DllTextCallback)>([](DllTextCallback) {})},
    {"SetWarningFunction", Address<void(DllTextCallback)>([](DllTextCallback) {})},
    {"SetDebugLinesFunction", Address<void(DllLinesCallback)>([](DllLinesCallback) {})},
    {"SetDebugSpheresFunction", Address<void(DllSpheresCallback)>([](DllSpheresCallback) {})},
    {"SendJsonRPC", Address<DllFlag(const char*, const char*)>(
                        [](const char* name, const char* json) { return Note(TextOf(name) + " " + json); })},
    {"SetReciveJsonRPCFunction",
     Address<void(DllRpcCallback)>([](DllRpcCallback callback) { library.receive = callback; })},
    {"JsonDocFind", Address<const char*(const char*)>([](const char* path) { return Look(library.document, path); })},
    {"JsonDocAddListener",
     Address<DllFlag(const char*, DllDocumentCallback)>([](const char* path, DllDocumentCallback callback) {
         // Only the latest callback is kept, whichever path it was registered for.
         library.changed = callback;
         return Note("listen " + TextOf(path));
     })},
    {"JsonDocRemListener", Address<void(const char*, DllDocumentCallback)>(
                               [](const char* path, DllDocumentCallback) { Note("leave " + TextOf(path)); })},
    {"SetWriteKeyValueFunction",
     Address<void(DllWriteValueCallback)>([](DllWriteValueCallback callback) { library.write = callback; })},
    {"SetReadKeyValueFunction",
     Address<void(DllReadValueCallback)>([](DllReadValueCallback callback) { library.read = callback; })},
    {"GetKeyValue", Address<const char*(const char*)>([](const char* key) {
         // The reader's text is allocated with malloc and has to be freed here. The static copy
         // keeps the returned pointer valid until the next call.
         static std::string value;
         char* read = library.read(key);
         value = read;
         std::free(read);
         return value.c_str();
     })},
};

}  // namespace

void* FindNative(const char* function) {
    for (const auto& [name, address] : functions)
        if (name == function) return address;
    // Names the function that is lacking instead of returning null, which would fail only when
    // called.
    throw Error(std::string("the fake library has no function ") + function);
}

void RestartLibrary() {
    JsonDoc::Reset();
    RPCManager::Reset();
    TrackedRequest::Reset();
    SettingsManager::Reset();
    ServerStatus::Reset();
    DllUtil::Reset();
    DebugLogger::Reset();
    exceptions.clear();
    DebugLogger::AddExceptionHandler([](const std::exception& exception) { exceptions.push_back(exception.what()); });
    // Has to precede DllStart(), which registers the callbacks anew; clearing afterwards would
    // lose them. The calls made while starting are then dropped, so a test sees only its own.
    library = {};
    DllUtil::DllStart();
    library.calls.clear();
}

}  // namespace Korrund
