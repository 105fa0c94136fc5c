#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

class AssetBundle;

// A parsed file. Prototypes keep it alive: they are copied from it later.
struct SceneDocument {
    std::filesystem::path path;
    std::filesystem::file_time_type time;     // of a plain file, to notice changes
    std::weak_ptr<const AssetBundle> bundle;  // the bundle that holds it instead
    std::string text;
    pugi::xml_document xml;

    std::string Place(pugi::xml_node node) const;  // "PopupQuestion.xml:12"

    // Throws an Error with the line of a mistake.
    static std::shared_ptr<SceneDocument> Parse(std::filesystem::path path, std::string text);
};

struct SceneTemplate {
    std::shared_ptr<const SceneDocument> document;
    pugi::xml_node node;
};

// Finds and parses scene files: in a folder while developers write them, otherwise in the open bundles.
class SceneDocuments {
public:
    static SceneDocuments& All();

    void SetFolder(std::filesystem::path folder);

    std::shared_ptr<const SceneDocument> Scene(std::string_view name);
    const SceneTemplate* FindTemplate(std::string_view name);
    std::shared_ptr<const SceneDocument> Animator(std::string_view name);
    // reads any file below the folder: "figures/roster.xml"
    std::shared_ptr<const SceneDocument> Read(const std::string& file);
    std::vector<std::string> SceneNames() const { return Names("scenes"); }
    std::vector<std::string> AnimatorNames() const { return Names("animators"); }
    std::vector<std::string> TemplateNames();
    bool HaveChanged() const;

private:
    std::shared_ptr<const SceneDocument> ReadPlain(const std::filesystem::path& path);
    std::shared_ptr<const SceneDocument> Read(const char* folder, std::string_view name);
    std::vector<std::string> Files(const char* folder) const;
    std::vector<std::string> Names(const char* folder) const;
    void ReadTemplates();

    std::filesystem::path folder_;
    std::map<std::filesystem::path, std::shared_ptr<const SceneDocument>> read_;
    std::map<std::string, SceneTemplate, std::less<>> templates_;
};

}  // namespace Corvane
