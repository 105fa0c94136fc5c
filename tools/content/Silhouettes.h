#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Corvane {

// Shapes in one colour, 512 x 512 units, by name: those of the package game-icons, and simple signs of the game's own.
class Silhouettes {
public:
    // The `d` attributes of SVG paths. The first layer is at the back.
    using Layers = std::vector<std::string>;

    // `package`: the package's icons.json; `own`: the game's shapes.xml. Throws an Error that names the file.
    Silhouettes(const std::filesystem::path& package, const std::filesystem::path& own);

    const Layers& Find(std::string_view name) const;  // throws an Error for an unknown name

private:
    std::map<std::string, Layers, std::less<>> shapes_;
};

// The look of a silhouette on cards and tabs: with an outline, and lit from above. `ink` is the width of the outline in
// the silhouette's units.
struct Inked {
    std::string top, foot;  // colours
    double ink = 40;
};
// Returns SVG elements in the silhouette's units. `id` must be unique within a drawing.
std::string Draw(const Silhouettes::Layers& layers, const Inked& look, const std::string& id);
std::string Draw(const Silhouettes::Layers& layers, const std::string& color);

}  // namespace Corvane
