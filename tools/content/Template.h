#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "content/Silhouettes.h"

namespace Corvane {

// The values of a recipe for one picture, indexed by name.
using Values = std::map<std::string, std::string, std::less<>>;

struct Drawing {
    std::string svg;
    double width = 0, height = 0;  // in the drawing's own units
    double left = 0, top = 0;      // origin of the viewBox
    std::string emoji = {};        // drawn above the picture, as large as it fits
};

// An SVG file with blanks. Its format is described in the README of content/pictures.
class Template {
public:
    explicit Template(const std::filesystem::path& file);  // throws an Error that names the file
    // Throws an Error when a blank has no value, or a silhouette is missing.
    Drawing Fill(const Values& values, const Silhouettes& silhouettes) const;

private:
    std::string svg_;
};

}  // namespace Corvane
