#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "content/Template.h"

namespace Corvane {

struct Recipe {
    std::vector<std::string> names;  // a picture may have several: "chest/moonlit", "chest/chest03"
    Values values;                   // "template", and what its blanks ask for
};

// Pictures that are drawn together on one screen and therefore share a texture; or one large one.
struct Page {
    std::string name;
    std::vector<Recipe> recipes;
};

// Reads one XML file of content/pictures; its README tells how they are written. Throws an Error that names the file.
std::vector<Page> ReadRecipes(const std::filesystem::path& file);

}  // namespace Corvane
