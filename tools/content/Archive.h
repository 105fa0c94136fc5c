#pragma once

#include <map>
#include <string>

namespace Corvane {

// Creates a zip archive from the contents, indexed by file name. The same files always give the same archive.
std::string MakeArchive(const std::map<std::string, std::string>& files);

}  // namespace Corvane
