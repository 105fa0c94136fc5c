/*
 * Builds two lookup tables, from picture to page and from template to its pages, and walks a
 * scene's XML against them. The picture table is filled first, since working out the templates
 * already uses the same recursive walk that later serves scenes. That walk collects the pages of
 * attribute values that name a picture and of elements that name a template.
 */
#include "content/PictureUse.h"

#include <utility>

#include "Engine/Drawing/PictureIndex.h"
#include "base/Files.h"
#include "base/Text.h"

namespace Corvane {

PictureUse::PictureUse(const PictureIndex& index, const std::filesystem::path& templates) {
    for (const PictureIndex::Entry& picture : index.pictures)
        pages_[picture.name] =
            std::filesystem::path(index.pages[static_cast<std::size_t>(picture.page)].file).stem().string();

    // The documents stay loaded because the loop below walks them several times. A folder that
    // can't be opened counts as one without templates.
    std::map<std::string, pugi::xml_document> files;
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(templates, none)) {
        pugi::xml_document& document = files[file.path()];
        document.load_string(ReadFile(file).value_or("").c_str());
    }
    // A template may use another one that is defined later, so this is repeated until nothing new is found.
    for (std::size_t before = 1, count = 0; before != count;) {
        // The page sets only grow, so an unchanged total means that no set changed. If A uses B,
        // which follows it and needs one page, the passes count 1 + 2 = 3, then 2 + 2 = 4, then 4
        // again, and the loop ends.
        before = std::exchange(count, 0);
        for (const auto& file : files)
            for (const pugi::xml_node node : file.second.first_child().children("template")) {
                std::set<std::string>& pages = ofTemplates_[node.attribute("name").value()];
                pages.merge(Pages(node));
                count += pages.size() + 1;
            }
    }
}

std::set<std::string> PictureUse::Pages(pugi::xml_node node) const {
    std::set<std::string> pages;
    for (const pugi::xml_attribute attribute : node.attributes())
        if (const auto found = pages_.find(LowerCase(attribute.value())); found != pages_.end())
            pages.insert(found->second);
    if (const auto found = ofTemplates_.find(node.name()); found != ofTemplates_.end())
        pages.insert(found->second.begin(), found->second.end());
    for (const pugi::xml_node child : node.children()) pages.merge(Pages(child));
    return pages;
}

std::set<std::string> PictureUse::Pages(const std::string& xml) const {
    pugi::xml_document document;
    document.load_string(xml.c_str());
    return Pages(document);
}

}  // namespace Corvane
