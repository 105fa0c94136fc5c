#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// The contents of the last file of a zip archive whose name ends so. Throws an Error when there is none, or when the
// archive is damaged.
std::string ZipEntryEndingWith(std::string_view archive, std::string_view ending);

}  // namespace Corvane
