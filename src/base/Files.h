#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Corvane {

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes to a temporary name beside the target, then renames: a reader finds the old file or the new one, never half.
// Creates the folder. Throws an Error that names the file.
void WriteFile(const std::filesystem::path& path, std::string_view contents);

// A name beside `path` for a file that is still being written.
std::filesystem::path TemporaryBeside(const std::filesystem::path& path);
// Removes those, in this folder and below, whose program was killed before it could rename them.
void RemoveStaleTemporaries(const std::filesystem::path& folder);

// Where the running program lies, with its content beside it.
std::filesystem::path ProgramFolder();

// A name from outside that may become one file or folder name: not empty, no separator, no "." or "..", nothing
// unprintable.
bool IsPlainName(std::string_view name);

}  // namespace Corvane
