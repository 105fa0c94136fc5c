#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

// Measures memory for developers' tools. Slow: it visits every loaded object.
class Profiler {
public:
    struct MemoryObject {
        std::string format{};  // of a plain texture
        std::string name{};
        std::int64_t size = 0;  // bytes
        double mb = 0;
        FIELDS(MemoryObject, format, name, size, mb)
    };

    struct MemoryDump {
        std::int32_t graphicsMemorySize = 0, systemMemorySize = 0;  // MB; 0 where the device doesn't say
        std::int64_t graphicsMemoryAllocated = 0;                   // bytes, as all that follow
        std::int64_t memoryAllocated = 0, memoryReserved = 0;
        std::int64_t monoHeap = 0, monoUsed = 0;  // always 0: there is no managed heap, but tools expect the members
        std::int64_t totalTexture = 0;
        std::int32_t texturesCount = 0;
        std::vector<MemoryObject> textures, audio;
        FIELDS(MemoryDump, graphicsMemorySize, systemMemorySize, graphicsMemoryAllocated, memoryAllocated,
               memoryReserved, monoHeap, monoUsed, totalTexture, texturesCount, textures, audio)
    };

    static std::string GetMemoryData();  // a MemoryDump as JSON

    // All textures (T = Texture) or sounds (T = SoundClip), the largest first.
    template <class T>
    static std::vector<MemoryObject> GetObjectAllocated();
};

}  // namespace Corvane
