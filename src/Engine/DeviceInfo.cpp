/*
 * Gathers facts from the platform layer, the host name, SDL and, while a graphics device is open,
 * OpenGL. What can't be read keeps its empty or zero default.
 */
#include "Engine/DeviceInfo.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <unistd.h>

#include "Engine/Drawing/Device.h"
#include "Engine/Platform.h"

namespace Corvane {
namespace {

constexpr GLenum dedicatedVideoMemory = 0x9047;  // GL_NVX_gpu_memory_info, in KB

std::string GraphicsText(GLenum name) {
    // glGetString returns null on an error, and a std::string must not be built from null.
    const auto* text = reinterpret_cast<const char*>(glGetString(name));
    return text ? text : "";
}

void ReadGraphics(DeviceInfo& info) {
    info.graphicsName = GraphicsText(GL_RENDERER);
    info.graphicsVendor = GraphicsText(GL_VENDOR);
    info.graphicsVersion = GraphicsText(GL_VERSION);
    // The query below is valid only with this extension; otherwise the memory stays 0.
    if (!epoxy_has_gl_extension("GL_NVX_gpu_memory_info")) return;
    GLint kilobytes = 0;
    glGetIntegerv(dedicatedVideoMemory, &kilobytes);
    // From KB to MB: 8388608 becomes 8192.
    info.graphicsMemory = kilobytes / 1024;
}

}  // namespace

DeviceInfo DeviceInfo::Read() {
    const PlatformFacts& facts = Platform::Facts();
    DeviceInfo info;
    info.model = facts.model;
    char name[256] = "";
    // One byte is held back and stays zero, because a name that is cut off need not be terminated.
    if (gethostname(name, sizeof name - 1) == 0) info.name = name;
    const bool isPhone = facts.platform == RuntimePlatform::Android || facts.platform == RuntimePlatform::IPhonePlayer;
    info.type = isPhone ? "Handheld" : "Desktop";
    info.operatingSystemFamily = EnumName(facts.platform);
    info.operatingSystem = info.operatingSystemFamily + " " + facts.osVersion;
    info.systemMemory = SDL_GetSystemRAM();
    // OpenGL can be asked only while there is a context.
    if (Device::IsOpen()) ReadGraphics(info);
    SDL_version sdl{};
    SDL_GetVersion(&sdl);
    info.engineVersion =
        "SDL " + std::to_string(sdl.major) + "." + std::to_string(sdl.minor) + "." + std::to_string(sdl.patch);
    return info;
}

}  // namespace Corvane
