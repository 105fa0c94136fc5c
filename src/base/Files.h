#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes to a temporary file beside the target, then renames it: readers find the old file or the new one, never a
// part. Creates the folder. Throws an Error that names the file.
void WriteFile(const std::filesystem::path& path, std::string_view contents);

// The temporary name for a file that is being written.
std::filesystem::path TemporaryBeside(const std::filesystem::path& path);
// Removes temporary files of killed programs, in this folder and below.
void RemoveStaleTemporaries(const std::filesystem::path& folder);

// The folder of the running program, with its content beside it.
std::filesystem::path ProgramFolder();

// True when a name from outside can safely be a file or folder name: not empty, no separator, no "." or "..", nothing
// unprintable.
bool IsPlainName(std::string_view name);

}  // namespace Corvane
