#include "content/Recipes.h"

#include <algorithm>
#include <pugixml.hpp>

#include "base/Error.h"
#include "base/Text.h"
#include "content/Blanks.h"
#include "content/Countries.h"

namespace Corvane {
namespace {

Recipe MakeRecipe(const std::string& name, const std::string& folder, const Values& values) {
    Recipe recipe{{folder + name}, values};
    recipe.values.try_emplace("art", name);
    if (const auto also = values.find("also"); also != values.end())
        for (std::string& other : Words(also->second)) recipe.names.push_back(std::move(other));
    return recipe;
}

// What a group says holds for all in it, unless they say otherwise.
void ReadGroup(pugi::xml_node group, Values values, std::vector<Recipe>& recipes) {
    for (const pugi::xml_attribute attribute : group.attributes()) values[attribute.name()] = attribute.value();
    for (const pugi::xml_node child : group.children()) {
        const std::string_view kind = child.name();
        if (kind == "group") {
            ReadGroup(child, values, recipes);
        } else if (kind == "picture") {
            Values own = values;
            for (const pugi::xml_attribute attribute : child.attributes()) own[attribute.name()] = attribute.value();
            const std::string folder = own["folder"].empty() ? "" : own["folder"] + "/";
            own.erase("name");
            for (const std::string& name : Words(child.attribute("name").value()))
                recipes.push_back(MakeRecipe(name, folder, own));
        } else if (kind == "countries") {
            for (const IsoCountry& country : ReadCountries()) {
                recipes.push_back(MakeRecipe(LowerCase(country.code), values["folder"] + "/", values));
                recipes.back().values["emoji"] = country.flag;
            }
        } else if (child.type() == pugi::node_element) {
            throw Error("<" + std::string(kind) + "> is neither <group> nor <picture>");
        }
    }
}

}  // namespace

std::vector<Page> ReadRecipes(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (const auto read = document.load_file(file.c_str()); !read)
        throw Error(file.string() + ": " + read.description());
    const pugi::xml_node root = document.child("pictures");
    std::vector<Recipe> recipes;
    try {
        ReadGroup(root, {}, recipes);
    } catch (const Error& error) {
        throw Error(file.string() + ": " + error.what());
    }
    if (!root.attribute("alone")) return {{file.stem(), std::move(recipes)}};
    std::vector<Page> pages;
    for (Recipe& recipe : recipes) {
        std::string name = recipe.names.front();
        std::replace(name.begin(), name.end(), '/', '-');
        pages.push_back({std::move(name), {std::move(recipe)}});
    }
    return pages;
}

}  // namespace Corvane
