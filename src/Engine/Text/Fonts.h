#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

#include "base/Enum.h"

namespace Corvane {

// Sansita Black, Rubik Medium, Rubik Bold. Missing letters come from the others in this list, then from the fallbacks.
ENUM(TextFace, Display, Body, Strong)

class Fonts {
public:
    // Sets the folders of the typefaces; the default is the one beside the program. Installed typefaces are ignored, so
    // that a text looks the same everywhere.
    static void Open(const std::vector<std::filesystem::path>& folders);

    // The files of the operating system's typefaces. They are used only after InsertFallback().
    static std::vector<std::filesystem::path> SystemFonts();

    // Adds a typeface for letters that the game's own lack, at that place in the order of search. Its letters are
    // scaled by `scale`. A file that is no typeface throws an Error.
    static void InsertFallback(std::size_t index, const std::filesystem::path& file, float scale);
    static void RemoveFallback(std::size_t index);
    static std::vector<std::filesystem::path> Fallbacks();
    static bool CanShow(char32_t letter);

    // The language's two-letter code decides the direction of text, and the shape of characters that languages share.
    static void SetLanguage(std::string_view code);
    static bool RightToLeft();

    static void Reset();
};

}  // namespace Corvane
