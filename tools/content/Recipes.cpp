/*
 * Reads an XML list of pictures into pages of recipes. Values are passed down the tree by copy, so
 * an element inherits those of its ancestors and overrides them without touching its siblings.
 * Groups recurse; a roster pulls in a second file, whose lines can give several variants, and a
 * list of countries gives one recipe per country. The recipes collect in one vector in document
 * order, which is made into pages only at the end.
 */
#include "content/Recipes.h"

#include <algorithm>
#include <pugixml.hpp>

#include "base/Error.h"
#include "base/Text.h"
#include "content/Blanks.h"
#include "content/Countries.h"

namespace Corvane {
namespace {

// `folder` already ends in a slash or is empty. It isn't put before the names in "also", which
// must be complete. A given "art" value stays; otherwise it is the name without the folder.
Recipe MakeRecipe(const std::string& name, const std::string& folder, const Values& values) {
    Recipe recipe{{folder + name}, values};
    recipe.values.try_emplace("art", name);
    if (const auto also = values.find("also"); also != values.end())
        for (std::string& other : Words(also->second)) recipe.names.push_back(std::move(other));
    return recipe;
}

Values With(Values values, pugi::xml_node node) {
    for (const pugi::xml_attribute attribute : node.attributes()) values[attribute.name()] = attribute.value();
    return values;
}

pugi::xml_document ReadXml(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (const auto read = document.load_file(file.c_str()); !read)
        throw Error(file.string() + ": " + read.description());
    return document;
}

// Reads the drawings in one line of the list of figures, including their skins and weapons.
void ReadFigure(pugi::xml_node line, std::string_view kind, Values values, std::vector<Recipe>& recipes) {
    values = With(std::move(values), line);
    const std::string name = values["name"];
    values.try_emplace("art", name);
    // Inserting doesn't overwrite, so the values of a variant win over those of the line: "-sprig"
    // keeps its own template though the line has "field/carving". The capture by reference lets
    // `add` see the template that is set below.
    const auto add = [&](const std::string& ending, Values more) {
        more.insert(values.begin(), values.end());
        recipes.push_back({{values["folder"] + "/" + name + ending}, std::move(more)});
    };
    if (kind == "tower") {
        values["template"] = "field/tower";
        add("", {{"whole", "yes"}, {"lean", "0"}, {"flame", "1"}});
        add("-cracked", {{"cracked", "yes"}, {"hurt", "yes"}, {"lean", "0"}, {"flame", ".8"}});
        add("-failing", {{"failing", "yes"}, {"hurt", "yes"}, {"lean", "4"}, {"flame", ".55"}});
    } else {
        values["template"] = "field/carving";
        add("", {});
        if (kind == "figure" && !values.contains("raft")) add("-back", {{"back", "yes"}});
    }
    // Asks the line itself and not the inherited values, so a part doesn't repeat the sprig or
    // sparks of its parent.
    if (line.attribute("sprig")) add("-sprig", {{"template", "field/sprig"}});
    if (line.attribute("sparks")) add("-spark", {{"template", "field/spark"}});
    // Parts inherit all values, including "art": a part without its own keeps that of its parent,
    // since try_emplace finds it set.
    for (const pugi::xml_node part : line.children()) ReadFigure(part, kind, values, recipes);
}

// The values of a group apply to all of its elements that don't override them.
void ReadGroup(pugi::xml_node group, Values values, const std::filesystem::path& file, std::vector<Recipe>& recipes) {
    values = With(std::move(values), group);
    for (const pugi::xml_node child : group.children()) {
        const std::string_view kind = child.name();
        if (kind == "group") {
            ReadGroup(child, values, file, recipes);
        } else if (kind == "roster") {
            const pugi::xml_document roster = ReadXml(file.parent_path() / child.attribute("file").value());
            for (const pugi::xml_node line : roster.first_child().children())
                ReadFigure(line, line.name(), With(values, child), recipes);
        } else if (kind == "picture") {
            Values own = With(values, child);
            const std::string folder = own["folder"].empty() ? "" : own["folder"] + "/";
            // The attribute can list several names, so it isn't a value for any single recipe.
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
    const pugi::xml_document document = ReadXml(file);
    const pugi::xml_node root = document.child("pictures");
    std::vector<Recipe> recipes;
    try {
        ReadGroup(root, {}, file, recipes);
    } catch (const Error& error) {
        throw Error(file.string() + ": " + error.what());
    }
    // With "alone", whatever its value, each recipe becomes a page. The page name serves as a file
    // name, so "scenes/dawn" becomes "scenes-dawn".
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
