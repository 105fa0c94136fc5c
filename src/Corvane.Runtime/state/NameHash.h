#pragma once

#include <cstdint>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// States, animator parameters and visual events are compared by the hash of their name. 0 stands for "none".
constexpr int GenerateNameHash(std::string_view name) {
    std::uint32_t hash = 2166136261u;  // FNV-1a
    for (const char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    return static_cast<int>(hash);
}

}  // namespace Corvane
