#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Corvane {

// Shapes of one colour, 512 x 512 units, by name: those of the package game-icons, and simple signs of our own.
class Silhouettes {
public:
    // What SVG calls the `d` of a path. One with several layers has the first at the back.
    using Layers = std::vector<std::string>;

    // `package` is its icons.json, `own` our shapes.xml. Throws an Error that names the file.
    Silhouettes(const std::filesystem::path& package, const std::filesystem::path& own);

    const Layers& Find(std::string_view name) const;  // throws an Error when there is none

private:
    std::map<std::string, Layers, std::less<>> shapes_;
};

// A silhouette as it stands on cards and tabs: inked, lit from above. `ink` is the width of its outline, in its units.
struct Inked {
    std::string top, foot;  // colours
    double ink = 40;
};
// SVG elements in the silhouette's units. `id` must differ for each within one drawing.
std::string Draw(const Silhouettes::Layers& layers, const Inked& look, const std::string& id);
std::string Draw(const Silhouettes::Layers& layers, const std::string& color);

}  // namespace Corvane
