#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

#include "base/Enum.h"

namespace Corvane {

// Sansita Black, Rubik Medium, Rubik Bold; what they lack comes from the others in this list, then from Noto.
ENUM(TextFace, Display, Body, Strong)

class Fonts {
public:
    // Where the typefaces are; without this call, beside the program. No other that is installed is looked at: a text
    // looks the same everywhere.
    static void Open(const std::vector<std::filesystem::path>& folders);

    // By its two letters: where reading begins, and the shape of characters that languages share.
    static void SetLanguage(std::string_view code);
    static bool RightToLeft();

    static void Reset();
};

}  // namespace Corvane
