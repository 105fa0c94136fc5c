#pragma once

#include <cstdint>

// What the front end and the native client library say to each other. The front end looks each function up by its name
// at the first call (Tovrenn.Interop/Native.h); only the library defines them.
//
// Texts are NUL-terminated UTF-8 and stay their owner's: copy them before the call or callback returns. What is not
// found is an empty text, never null. A flag is a 32-bit integer. Records are packed. Callbacks arrive on the main
// thread, from inside AppTrigger, and stay registered for the whole run.

using DllFlag = std::int32_t;

#pragma GCC visibility push(default)
extern "C" {

struct [[gnu::packed]] DllPointData {
    float point[3];
    float size;
};
struct [[gnu::packed]] DllLineData {
    float start[3];
    float end[3];
};
struct [[gnu::packed]] DllSphereData {
    float point[3];
    float radii;
};
struct [[gnu::packed]] DllTextBuffer {
    std::uint32_t size;
    const char* buffer;
};
struct [[gnu::packed]] DllFrameStats {
    std::uint64_t latency;   // milliseconds
    std::int64_t utcOffset;  // milliseconds from the device's clock to the server's
};
struct DllColor {
    float r, g, b, a;
};
static_assert(sizeof(DllPointData) == 16 && sizeof(DllLineData) == 24 && sizeof(DllSphereData) == 16);
static_assert(sizeof(DllTextBuffer) == 12 && sizeof(DllFrameStats) == 16);

using DllTextCallback = void (*)(const char* text);
using DllStateCallback = void (*)(const char* newState, const char* previousState);
using DllPointsCallback = void (*)(const DllPointData* points, std::uint32_t count, DllColor color);
using DllLinesCallback = void (*)(const DllLineData* lines, std::uint32_t count, DllColor color);
using DllSpheresCallback = void (*)(const DllSphereData* spheres, std::uint32_t count, DllColor color, DllFlag flat);
using DllConsoleCommandCallback = DllFlag (*)(const char* name, const char* description);
// `path` is the one that was listened to, `key` the full path of the changed node, `value` its new JSON text ("null"
// when it was removed); `existed` is 0 when this change created the node.
using DllDocumentCallback = void (*)(const char* path, const char* key, const char* value, std::uint32_t existed);
using DllRpcCallback = DllFlag (*)(const char* name, const char* json);
using DllWriteValueCallback = DllFlag (*)(const char* key, const char* value);
using DllReadValueCallback = char* (*)(const char* key);  // made with malloc; the library frees it

// --- the library's life
// The world of simulated servers (players, clans, matches) is kept in the folder that the environment names as
// MIREVALE_WORLD, else in "world" inside the data folder. Phones with different data folders may share one.
DllFlag AppStart(const char* dataFolder);
void AppTrigger();  // once a frame: every answer, notice and change that is due arrives inside
void AppEnd();
const char* GetAppVersion();  // "(1.2.3) …"
const char* GetGDVersion();
DllFlag GetFrameStats(DllFrameStats* stats);

// --- states
void SetErrorStateFunction(DllStateCallback callback);
void SetProxyStateFunction(DllStateCallback callback);
void SetStartStateFunction(DllStateCallback callback);
const char* GetErrorResult();
void RequestError(const char* errorType);

// --- logs, debug drawing, developer console
void SetErrorFunction(DllTextCallback callback);
void SetWarningFunction(DllTextCallback callback);
void SetDebugLogFunction(DllTextCallback callback);
void SetConsoleLogFunction(DllTextCallback callback);
void SetDebugPointsFunction(DllPointsCallback callback);
void SetDebugLinesFunction(DllLinesCallback callback);
void SetDebugSpheresFunction(DllSpheresCallback callback);
DllFlag SetupDevConsole();
DllFlag ExecDevConsoleCmd(const char* command);
void SetDevConsoleAddCmdFunction(DllConsoleCommandCallback callback);

// --- login
DllFlag EnterLoginScreen();
// In developer builds the console command "token USER" makes a new user of that name, or takes the one that exists, and
// prints a token for it: the next AppTrigger gives it to the console log.
DllFlag UserTokenLogin(const char* userToken, const char* trackingData);
DllFlag UserIdLogin(const char* userId, const char* trackingData);  // developer builds only
void SetLoginStateFunction(DllStateCallback callback);

// --- matches
DllFlag PlayMatch();                                   // reported as the state "requestmatch", then "match"
DllFlag RequestQuitMatch();                            // withdraws the request, or gives the match up
DllFlag FinishMatchResult(std::uint32_t stateSwitch);  // 1: back to the lobby

// --- requests
DllFlag SendJsonRPC(const char* name, const char* json);
DllFlag LocalJsonRPC(const char* name, const char* json);  // answered at once by the result
void SetReciveJsonRPCFunction(DllRpcCallback callback);

// --- the document
const char* JsonDocFind(const char* path);
const char* JsonDocFindInArray(const char* path, const char* member);
DllFlag JsonDocSet(const char* path, const char* json, std::uint32_t* alreadyExists);
DllFlag JsonDocErease(const char* path);
DllFlag JsonDocAddListener(const char* path, DllDocumentCallback callback);
void JsonDocRemListener(const char* path, DllDocumentCallback callback);

// --- game data
const char* JsonGetEntity(std::uint64_t id);
const char* JsonGetEntityComponent(std::uint64_t id, const char* component);
DllFlag LoadTextFile(const char* path, DllTextBuffer* text);

// --- settings that the front end keeps for the library
void SetWriteKeyValueFunction(DllWriteValueCallback callback);
void SetReadKeyValueFunction(DllReadValueCallback callback);
const char* GetKeyValue(const char* key);

}  // extern "C"
#pragma GCC visibility pop
