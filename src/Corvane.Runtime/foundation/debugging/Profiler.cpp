/*
 * Estimates how much memory loaded textures and sounds take and reports it as JSON with figures
 * for the device and heap. GetMemoryData builds both lists through GetObjectAllocated, which picks
 * the Measure overload for the object's type, adds megabytes and sorts. Texture sizes are computed
 * from dimensions and kind, not read from the driver.
 */
#include "Corvane.Runtime/foundation/debugging/Profiler.h"

#include <malloc.h>

#include <algorithm>

#include "Engine/DeviceInfo.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/LoadedObjects.h"
#include "Engine/Sound/SoundClip.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Corvane {
namespace {

using MemoryObject = Profiler::MemoryObject;

MemoryObject Measure(const Texture& texture) {
    const bool isField = texture.GetKind() == Texture::Kind::Field;
    MemoryObject measured{.name = texture.Name()};
    if (texture.GetKind() != Texture::Kind::Target) measured.format = isField ? "R8" : "RGBA32";
    // Widened before multiplying, so the product has 64 bits. A 1024 x 1024 texture of four bytes
    // a pixel gives 4,194,304.
    measured.size = std::int64_t{texture.Width()} * texture.Height() * (isField ? 1 : 4);
    // Levels of a quarter the size add up to about a third (1/4 + 1/16 + ...): 4,194,304 grows to
    // 5,592,405.
    if (texture.shrinks) measured.size += measured.size / 3;  // its mipmaps
    return measured;
}

MemoryObject Measure(const SoundClip& clip) {
    return {.name = clip.name, .size = static_cast<std::int64_t>(clip.Bytes())};
}

bool IsListedBefore(const MemoryObject& a, const MemoryObject& b) {
    return a.size != b.size ? a.size > b.size : LowerCase(a.name) < LowerCase(b.name);
}

}  // namespace

template <class T>
std::vector<MemoryObject> Profiler::GetObjectAllocated() {
    std::vector<MemoryObject> all;
    LoadedObjects<T>::ForEach([&](const T& object) {
        all.push_back(Measure(object));
        all.back().mb = static_cast<double>(all.back().size) * 0.000001;
    });
    std::ranges::sort(all, IsListedBefore);
    return all;
}
// The template's body is visible in this source alone, so a further type needs a line here and a
// Measure overload.
template std::vector<MemoryObject> Profiler::GetObjectAllocated<Texture>();
template std::vector<MemoryObject> Profiler::GetObjectAllocated<SoundClip>();

std::string Profiler::GetMemoryData() {
    MemoryDump dump;
    dump.textures = GetObjectAllocated<Texture>();
    for (const MemoryObject& texture : dump.textures) dump.totalTexture += texture.size;
    dump.texturesCount = static_cast<std::int32_t>(dump.textures.size());
    dump.audio = GetObjectAllocated<SoundClip>();

    const DeviceInfo device = DeviceInfo::Read();
    dump.graphicsMemorySize = device.graphicsMemory;
    dump.systemMemorySize = device.systemMemory;
    // an estimate, because the driver doesn't tell: most of it is textures
    dump.graphicsMemoryAllocated = dump.totalTexture;
    const struct mallinfo2 heap = mallinfo2();
    // hblkhd counts blocks mapped outside the arena; it belongs in both sums, as such blocks are
    // in use and reserved alike.
    dump.memoryAllocated = static_cast<std::int64_t>(heap.uordblks + heap.hblkhd);
    dump.memoryReserved = static_cast<std::int64_t>(heap.arena + heap.hblkhd);
    return ToJson(dump);
}

RECORD(Profiler::MemoryObject)
RECORD(Profiler::MemoryDump)

}  // namespace Corvane
