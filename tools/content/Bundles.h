#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Corvane {

struct BundleSources {
    std::filesystem::path content;   // the folder content/ with the source files
    std::filesystem::path pictures;  // folder with the finished pictures
    std::filesystem::path sounds;    // folder with the finished sounds
    // Bundles whose names begin with one of these aren't shipped with the game. It downloads them, in the order of this
    // list.
    std::vector<std::string> downloadable;
};

// Packs all content into bundles, with the lists that the game reads at its start. `out` contains what is shipped with
// the game; its folder "mirror" contains the files for the download servers. Only changed files are written.
void PackBundles(const BundleSources& sources, const std::filesystem::path& out);

}  // namespace Corvane
