#pragma once

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>

namespace Corvane {

struct PictureIndex;

// Finds out which pages of pictures a scene needs, for the pictures that it uses directly or through templates.
class PictureUse {
public:
    PictureUse(const PictureIndex& index, const std::filesystem::path& templates);

    std::set<std::string> Pages(const std::string& xml) const;  // returns file names without extension

private:
    std::set<std::string> Pages(pugi::xml_node node) const;

    std::map<std::string, std::string> pages_;                  // page of each picture
    std::map<std::string, std::set<std::string>> ofTemplates_;  // pages of each template
};

}  // namespace Corvane
