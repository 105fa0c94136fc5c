#pragma once

#include <filesystem>
#include <string>

namespace Corvane {

// The digest of a file's contents, as 32 upper-case hexadecimal digits. Throws an Error when it can't be read. It finds
// damage, not forgery.
std::string Md5OfFile(const std::filesystem::path& file);

}  // namespace Corvane
