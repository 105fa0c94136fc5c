#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "content/Template.h"

namespace Corvane {

struct Recipe {
    std::vector<std::string> names;  // a picture can have several names: "chest/moonlit", "chest/chest03"
    Values values;                   // "template", and the values for its blanks
};

// Pictures that share a texture, because they are drawn together on one screen, or a single large picture.
struct Page {
    std::string name;
    std::vector<Recipe> recipes;
};

// Reads one XML file of content/pictures; the format is described in its README. Throws an Error that names the file.
std::vector<Page> ReadRecipes(const std::filesystem::path& file);

}  // namespace Corvane
