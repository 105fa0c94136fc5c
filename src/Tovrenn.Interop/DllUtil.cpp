/*
 * Wraps the functions of the native library in C++ types and passes its callbacks on to the
 * program. One DllState holds the started flag, the version texts, the drawing functions and the
 * subscribers. DllStart fills it, DllUpdate then gives the library its time in each frame, and
 * DllEnd takes the subscribers away again. A document change enters through OnDocumentChange and
 * goes to the signal of its path, which AddListenerToData has set up.
 */
#include "Tovrenn.Interop/DllUtil.h"

#include <map>

#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {
namespace {

struct DllState {
    bool initialized = false;
    std::string version;
    std::string gameDataVersion;
    DebugShapes shapes;
    // The library gets one listener for each path; this map has all subscribers of that path.
    std::map<std::string, Signal<std::string_view, std::string_view, bool>, std::less<>> listeners;
};

DllState& Dll() {
    static DllState state;
    return state;
}

Vec3 VectorOf(const float (&v)[3]) {
    return {v[0], v[1], v[2]};
}

// Leaves out the library's own alpha, since the callers choose one: 1 for points, lines and
// circles, `color.a` for wire spheres.
Color ColorOf(DllColor c, float alpha) {
    return {c.r, c.g, c.b, alpha};
}

// A path without an entry is ignored, for example after its last subscriber has gone. `existed`
// comes as an integer, and anything but 0 counts as true.
void OnDocumentChange(std::string_view path, std::string_view key, std::string_view value, std::uint32_t existed) {
    const auto listener = Dll().listeners.find(path);
    if (listener != Dll().listeners.end()) listener->second(key, value, existed != 0);
}

}  // namespace

// Does nothing while the library is started. The flag is set last, so AddListenerToData still
// returns an empty subscription to code that runs during the start.
void DllUtil::DllStart() {
    if (IsInitialized()) return;
    // The callbacks are registered before AppStart, so that messages from the start itself already
    // reach them.
    NATIVE(SetErrorFunction)(NativeCallback<&OnError>);
    NATIVE(SetWarningFunction)(NativeCallback<&OnWarning>);
    NATIVE(SetDebugLinesFunction)(NativeCallback<&OnDebugLines>);
    NATIVE(SetDebugSpheresFunction)(NativeCallback<&OnDebugSpheres>);
    NATIVE(AppStart)(DataPath);  // a failure is reported through the state callbacks
    Dll().version = TextOf(NATIVE(GetAppVersion)());
    Dll().gameDataVersion = TextOf(NATIVE(GetGDVersion)());
    NATIVE(SetupDevConsole)();
    Dll().initialized = true;
}

// Doesn't look at the flag as PassTime does, so the caller keeps it between DllStart and DllEnd.
void DllUtil::DllUpdate() {
    NATIVE(AppTrigger)();
}

// Without a started library the result is 1, the value from which servers answer, so code that
// waits for it isn't held up.
float DllUtil::CaughtUp() {
    return IsInitialized() ? NATIVE(GetCaughtUp)() : 1;
}

void DllUtil::PassTime(double seconds) {
    if (IsInitialized()) NATIVE(AppPassTime)(seconds);
}

void DllUtil::DllEnd() {
    // The flag and the subscribers go before AppEnd: a change reported while the library ends
    // finds no listener, and no new one can be added. The version texts and drawing functions
    // stay.
    Dll().initialized = false;
    Dll().listeners.clear();
    NATIVE(AppEnd)();
}

bool DllUtil::IsInitialized() {
    return Dll().initialized;
}

const std::string& DllUtil::VersionStr() {
    return Dll().version;
}

const std::string& DllUtil::GDStr() {
    return Dll().gameDataVersion;
}

std::string DllUtil::GetVersion() {
    const std::string& text = VersionStr();
    // In "(1.2.3) x" the bracket closes at index 6, so 5 characters from index 1 are taken:
    // "1.2.3". An empty text is returned as it is, because substr(1) would throw on it.
    return text.empty() ? text : text.substr(1, text.find(')') - 1);
}

Subscription DllUtil::AddListenerToData(const std::string& path, DocumentListener listener) {
    if (!IsInitialized()) return {};
    auto& listeners = Dll().listeners;
    // Only the first subscriber of a path registers with the library; later ones just connect to
    // the same signal. With two subscribers, the library is told to stop after both subscriptions
    // have ended.
    if (!listeners.contains(path)) {
        // Asked before the map entry is made, so a refusal leaves no empty signal behind that
        // would look like a registered path.
        if (!NATIVE(JsonDocAddListener)(path.c_str(), NativeCallback<&OnDocumentChange>)) return {};
        listeners[path].WhenEmptied([path] {
            NATIVE(JsonDocRemListener)(path.c_str(), NativeCallback<&OnDocumentChange>);
            Dll().listeners.erase(path);
        });
    }
    return listeners[path].Connect(
        [listener = std::move(listener)](std::string_view key, std::string_view value, bool existed) {
            // an exception of one listener doesn't keep the others from being called
            Corvane::Guarded(listener, key, value, existed);
        });
}

std::string DllUtil::JsonDocGet(const std::string& path) {
    return TextOf(NATIVE(JsonDocFind)(path.c_str()));
}

std::string DllUtil::JsonDocGetFromArray(const std::string& path, const std::string& member) {
    return TextOf(NATIVE(JsonDocFindInArray)(path.c_str(), member.c_str()));
}

bool DllUtil::JsonDocSet(const std::string& path, const std::string& json, bool& alreadyExists) {
    // Starts at 0, so `alreadyExists` becomes false if the library doesn't fill it in. It is
    // written whether or not the call succeeds.
    std::uint32_t existed = 0;
    const bool done = NATIVE(JsonDocSet)(path.c_str(), json.c_str(), &existed);
    alreadyExists = existed != 0;
    return done;
}

bool DllUtil::JsonDocErease(const std::string& path) {
    return NATIVE(JsonDocErease)(path.c_str());
}

std::string DllUtil::JsonGetEntity(std::uint64_t id) {
    return TextOf(NATIVE(JsonGetEntity)(id));
}

std::string DllUtil::JsonGetEntityComponent(std::uint64_t id, const std::string& component) {
    return TextOf(NATIVE(JsonGetEntityComponent)(id, component.c_str()));
}

std::optional<std::string> DllUtil::LoadTextFile(const std::string& path) {
    DllTextBuffer text{};
    // A failure gives nullopt, which keeps it apart from a file that is empty.
    if (!NATIVE(LoadTextFile)(path.c_str(), &text)) return std::nullopt;
    return TextOf(text.buffer);
}

bool DllUtil::ExecDevConsoleCmd(const std::string& command) {
    return NATIVE(ExecDevConsoleCmd)(command.c_str());
}

void DllUtil::SetDebugShapes(DebugShapes shapes) {
    Dll().shapes = std::move(shapes);
}

void DllUtil::OnError(const std::string& text) {
    // The error is built to be logged, not thrown, so control returns normally to the library that
    // made the call.
    DebugLogger::LogException(Error(text));
}

void DllUtil::OnWarning([[maybe_unused]] const std::string& text) {
    LOG_WARNING(text);
}

void DllUtil::OnLog([[maybe_unused]] const std::string& text) {
    LOG(text);
}

void DllUtil::OnDebugPoints(const DllPointData* points, std::uint32_t count, DllColor color) {
    if (!Dll().shapes.point) return;
    for (std::uint32_t i = 0; i < count; i++)
        Dll().shapes.point(VectorOf(points[i].point), points[i].size, ColorOf(color, 1));
}

void DllUtil::OnDebugLines(const DllLineData* lines, std::uint32_t count, DllColor color) {
    if (!Dll().shapes.line) return;
    for (std::uint32_t i = 0; i < count; i++)
        Dll().shapes.line(VectorOf(lines[i].start), VectorOf(lines[i].end), ColorOf(color, 1));
}

void DllUtil::OnDebugSpheres(const DllSphereData* spheres, std::uint32_t count, DllColor color, bool flat) {
    // `flat` chooses both the shape and its opacity: with an alpha of 0.3, a circle is drawn with
    // 1 and a wire sphere with 0.3.
    const auto& draw = flat ? Dll().shapes.circle : Dll().shapes.wireSphere;
    if (!draw) return;
    for (std::uint32_t i = 0; i < count; i++)
        draw(VectorOf(spheres[i].point), spheres[i].radii, ColorOf(color, flat ? 1 : color.a));
}

void DllUtil::Reset() {
    // Replaces the whole state, including the flag, so the next DllStart runs in full. Unlike
    // DllEnd, it doesn't call AppEnd itself.
    Dll() = {};
}

}  // namespace Korrund
