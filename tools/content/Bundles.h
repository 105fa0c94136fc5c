#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Corvane {

struct BundleSources {
    std::filesystem::path content;   // the folder content/ as it is written
    std::filesystem::path pictures;  // as they were drawn
    std::filesystem::path sounds;    // as they were played
    // Bundles whose names begin so don't come with the game: it downloads them, those of the first entry first.
    std::vector<std::string> downloadable;
};

// Packs all content into bundles, with the lists that the game reads when it starts. `out` is what the game is shipped
// with; its folder "mirror" is what the servers have. Only files that changed are written.
void PackBundles(const BundleSources& sources, const std::filesystem::path& out);

}  // namespace Corvane
