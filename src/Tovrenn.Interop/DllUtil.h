#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/clientdll.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

// Functions that draw the library's debug shapes, each for the current frame only. Shapes without a function aren't
// drawn.
struct DebugShapes {
    std::function<void(Vec3 start, Vec3 end, Color color)> line;
    std::function<void(Vec3 centre, float radius, Color color)> circle;
    std::function<void(Vec3 centre, float radius, Color color)> wireSphere;
    std::function<void(Vec3 position, float size, Color color)> point;
};

// The native client library: start and end, its document and its game data.
class DllUtil {
public:
    // `key` is the full path of the changed node, `value` its new JSON text ("null" when it was removed); `existed` is
    // false when this change created the node. The texts are valid during the call only.
    using DocumentListener = std::function<void(std::string_view key, std::string_view value, bool existed)>;

    static constexpr const char* DataPath = "Data/";

    static void DllStart();                // register callbacks for the start before this call
    static void DllUpdate();               // called once a frame; the library makes its callbacks during this call
    static void PassTime(double seconds);  // called before each frame of a game with a simulated clock
    static void DllEnd();
    static float CaughtUp();  // how far the servers are after a long absence: they answer from 1 on
    static bool IsInitialized();

    static const std::string& VersionStr();  // "(1.2.3) …"
    static const std::string& GDStr();       // version of the game data
    static std::string GetVersion();         // "1.2.3"

    // Calls the listener for every change of the document node at `path` and below it, until the subscription ends.
    // Returns an empty subscription when the library isn't started or refuses.
    [[nodiscard]] static Subscription AddListenerToData(const std::string& path, DocumentListener listener);

    // The JSON text of a document node, or of the element that `member` names in the array at `path`; empty when there
    // is none. A text comes with its quotes.
    static std::string JsonDocGet(const std::string& path);
    static std::string JsonDocGetFromArray(const std::string& path, const std::string& member);
    static bool JsonDocSet(const std::string& path, const std::string& json, bool& alreadyExists);
    static bool JsonDocErease(const std::string& path);

    // Game data: the JSON of an entity or of one of its components (empty when there is none), and whole text files.
    static std::string JsonGetEntity(std::uint64_t id);
    static std::string JsonGetEntityComponent(std::uint64_t id, const std::string& component);
    static std::optional<std::string> LoadTextFile(const std::string& path);

    static bool ExecDevConsoleCmd(const std::string& command);

    static void SetDebugShapes(DebugShapes shapes);

    // Callbacks of the library.
    static void OnError(const std::string& text);
    static void OnWarning(const std::string& text);
    static void OnLog(const std::string& text);
    static void OnDebugPoints(const DllPointData* points, std::uint32_t count, DllColor color);
    static void OnDebugLines(const DllLineData* lines, std::uint32_t count, DllColor color);
    static void OnDebugSpheres(const DllSphereData* spheres, std::uint32_t count, DllColor color, bool flat);

    static void Reset();  // for tests
};

}  // namespace Korrund
