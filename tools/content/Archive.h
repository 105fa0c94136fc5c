#pragma once

#include <map>
#include <string>

namespace Corvane {

// A zip archive of these files, by name. The same files always make the same archive.
std::string MakeArchive(const std::map<std::string, std::string>& files);

}  // namespace Corvane
