#pragma once

#include <filesystem>

#include "base/Files.h"

// Finds the files that tests and benchmarks need. No path is compiled in, so that the compiler cache works for every
// checkout.
namespace Places {

inline std::filesystem::path Build() {  // build/PRESET
    return Corvane::ProgramFolder().parent_path();
}

inline std::filesystem::path Content() {  // the source files, not the packed ones
    return Build().parent_path().parent_path() / "content";
}

inline std::filesystem::path GameData() {  // content/data, as the game reads it
    return Build() / "game-data";
}

inline std::filesystem::path Fonts() {
    return Corvane::ProgramFolder() / "fonts/own";
}

inline std::filesystem::path ClientLibrary() {
    return Corvane::ProgramFolder() / "libclientdll.so";
}

inline std::filesystem::path ContentToDownload() {
    return Build() / "packed-to-download/content";
}

}  // namespace Places
