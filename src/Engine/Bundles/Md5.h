#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Corvane {

// Digests as 32 upper-case hexadecimal digits. They find damage, not forgery.
std::string Md5(std::string_view contents);
// Throws an Error when the file can't be read.
std::string Md5OfFile(const std::filesystem::path& file);

}  // namespace Corvane
