#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

#include "base/Enum.h"

namespace Corvane {

// Sansita Black, Rubik Medium, Rubik Bold; what they lack comes from the others in this list, then from the fallbacks.
ENUM(TextFace, Display, Body, Strong)

class Fonts {
public:
    // Where the typefaces are; without this call, beside the program. No other that is installed is looked at: a text
    // looks the same everywhere.
    static void Open(const std::vector<std::filesystem::path>& folders);

    // The files of the operating system's typefaces. They aren't looked at either, until they are made fallbacks.
    static std::vector<std::filesystem::path> SystemFonts();

    // The typefaces for the letters that the game's own lack, in the order in which they are asked. Their letters are
    // `scale` times as large as they would be. A file that is no typeface throws an Error.
    static void InsertFallback(std::size_t index, const std::filesystem::path& file, float scale);
    static void RemoveFallback(std::size_t index);
    static std::vector<std::filesystem::path> Fallbacks();
    static bool CanShow(char32_t letter);

    // By its two letters: where reading begins, and the shape of characters that languages share.
    static void SetLanguage(std::string_view code);
    static bool RightToLeft();

    static void Reset();
};

}  // namespace Corvane
