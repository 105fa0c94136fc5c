#pragma once

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>

namespace Corvane {

struct PictureIndex;

// Tells which pages of pictures a scene needs: those of the pictures that it names, and of those in the templates that
// it uses.
class PictureUse {
public:
    PictureUse(const PictureIndex& index, const std::filesystem::path& templates);

    std::set<std::string> Pages(const std::string& xml) const;  // file names without extension

private:
    std::set<std::string> Pages(pugi::xml_node node) const;

    std::map<std::string, std::string> pages_;                  // by picture
    std::map<std::string, std::set<std::string>> ofTemplates_;  // by template
};

}  // namespace Corvane
