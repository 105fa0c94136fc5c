#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "content/Silhouettes.h"

namespace Corvane {

// What a recipe says about one picture, by name.
using Values = std::map<std::string, std::string, std::less<>>;

struct Drawing {
    std::string svg;
    double width = 0, height = 0;  // in its own units
    double left = 0, top = 0;      // where its viewBox begins
    std::string emoji = {};        // drawn over it, as large as it fits
};

// An SVG file with blanks. Its README (content/pictures) tells what may stand in one.
class Template {
public:
    explicit Template(const std::filesystem::path& file);  // throws an Error that names the file
    // Throws an Error when a blank has no value or a silhouette is missing.
    Drawing Fill(const Values& values, const Silhouettes& silhouettes) const;

private:
    std::string svg_;
};

}  // namespace Corvane
