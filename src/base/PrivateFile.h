#pragma once

#include <filesystem>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// Like WriteFile, but only this device's user may read the file, also while it is being written.
void WritePrivateFile(const std::filesystem::path& path, std::string_view contents);

}  // namespace Corvane
