/*
 * Finds XML files by name, parses them and keeps the results, so that a file is parsed again when
 * it has changed or its bundle was replaced. With a folder set, files come from disk and their
 * write time decides whether a kept document still holds; without one, the open bundle that holds
 * the file decides. Templates are gathered from their files into one map at the first request, and
 * that map is emptied when the folder is set or the bundle of its first entry has gone. Documents
 * are shared, so one still in use outlives its removal here.
 */
#include "Engine/SceneFile/SceneDocuments.h"

#include <algorithm>

#include "Engine/Bundles/AssetBundle.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {

std::string SceneDocument::Place(pugi::xml_node node) const {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(node.offset_debug(), 0, std::ssize(text));
    return path.filename().string() + ":" + std::to_string(std::count(text.begin(), end, '\n') + 1);
}

std::shared_ptr<SceneDocument> SceneDocument::Parse(std::filesystem::path path, std::string text) {
    auto document = std::make_shared<SceneDocument>();
    document->path = std::move(path);
    document->text = std::move(text);
    // load_buffer parses a copy, so `text` stays as it was read and Place can count lines in it
    // later.
    const pugi::xml_parse_result result = document->xml.load_buffer(document->text.data(), document->text.size());
    if (!result) {
        const auto line = std::count(document->text.begin(), document->text.begin() + result.offset, '\n') + 1;
        throw Error(document->path.filename().string() + ":" + std::to_string(line) + ": " + result.description());
    }
    return document;
}

SceneDocuments& SceneDocuments::All() {
    static SceneDocuments documents;
    return documents;
}

// Empties both maps, which makes pointers from FindTemplate invalid.
void SceneDocuments::SetFolder(std::filesystem::path folder) {
    folder_ = std::move(folder);
    read_.clear();
    templates_.clear();
}

std::shared_ptr<const SceneDocument> SceneDocuments::Read(const std::string& file) {
    if (!folder_.empty()) return ReadPlain(folder_ / file);
    const std::shared_ptr<const AssetBundle> bundle = AssetBundle::Holding(file);
    if (!bundle) throw Error("file in no open bundle: " + file);
    std::shared_ptr<const SceneDocument>& kept = read_[file];
    // A closed bundle locks to null, which never equals the open one found above, so the file is
    // parsed anew.
    if (kept && kept->bundle.lock() == bundle) return kept;
    const std::shared_ptr<SceneDocument> document = SceneDocument::Parse(file, bundle->Read(file));
    document->bundle = bundle;
    return kept = document;
}

std::shared_ptr<const SceneDocument> SceneDocuments::ReadPlain(const std::filesystem::path& path) {
    std::error_code error;
    // The time is taken before the text: a write in between leaves an older time here, and the
    // next call reads the file again.
    const auto time = std::filesystem::last_write_time(path, error);
    std::shared_ptr<const SceneDocument>& kept = read_[path];
    if (kept && kept->time == time) return kept;
    std::optional<std::string> text = ReadFile(path);
    if (!text) throw Error(path.string() + " can't be read");
    const std::shared_ptr<SceneDocument> document = SceneDocument::Parse(path, std::move(*text));
    document->time = time;
    return kept = document;
}

std::shared_ptr<const SceneDocument> SceneDocuments::Read(const char* folder, std::string_view name) {
    if (!IsPlainName(name)) throw Error("\"" + std::string(name) + "\" is no name for one of the " + folder);
    return Read(std::string(folder) + "/" + std::string(name) + ".xml");
}

std::shared_ptr<const SceneDocument> SceneDocuments::Scene(std::string_view name) {
    // Compares the bare file name, so "Shop" finds "scenes/menus/Shop.xml". The first match in the
    // list wins.
    for (const std::string& file : Files("scenes"))  // includes the files of subfolders
        if (std::filesystem::path(file).stem() == name) return Read(file);
    return Read("scenes", name);  // throws an error that names the file
}

std::shared_ptr<const SceneDocument> SceneDocuments::Animator(std::string_view name) {
    return Read("animators", name);
}

void SceneDocuments::ReadTemplates() {
    for (const std::string& file : Names("templates")) {
        const auto document = Read("templates", file);
        for (const pugi::xml_node node : document->xml.first_child().children("template")) {
            const std::string name = node.attribute("name").value();
            if (!templates_.try_emplace(name, SceneTemplate{document, node}).second)
                throw Error(document->Place(node) + ": there is another template " + name);
        }
    }
}

// The pointer leads into the map and holds until the map is emptied. Null means that there is no
// such template.
const SceneTemplate* SceneDocuments::FindTemplate(std::string_view name) {
    const bool closed = folder_.empty() && !templates_.empty() && templates_.begin()->second.document->bundle.expired();
    if (closed) templates_.clear();
    if (templates_.empty()) ReadTemplates();
    const auto found = templates_.find(name);
    return found == templates_.end() ? nullptr : &found->second;
}

std::vector<std::string> SceneDocuments::TemplateNames() {
    if (templates_.empty()) ReadTemplates();
    std::vector<std::string> names;
    for (const auto& [name, found] : templates_) names.push_back(name);
    return names;
}

std::vector<std::string> SceneDocuments::Files(const char* folder) const {
    if (folder_.empty()) return AssetBundle::AllNames(std::string(folder) + "/");
    std::vector<std::string> files;
    std::error_code none;
    // A missing folder gives an empty list. Paths keep the folder's name in front, as Read expects
    // them.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder_ / folder, none))
        if (entry.path().extension() == ".xml") files.push_back(entry.path().lexically_relative(folder_));
    // Directories are listed in no fixed order; sorting makes results repeatable.
    std::ranges::sort(files);
    return files;
}

std::vector<std::string> SceneDocuments::Names(const char* folder) const {
    std::vector<std::string> names;
    for (const std::filesystem::path file : Files(folder)) names.push_back(file.stem());
    return names;
}

// Looks at files already read, so a new file isn't noticed. A deleted one yields an error time
// that differs from the kept one and counts as changed.
bool SceneDocuments::HaveChanged() const {
    if (folder_.empty()) return false;
    std::error_code none;
    return std::ranges::any_of(read_, [&](const auto& file) {
        return file.second && std::filesystem::last_write_time(file.first, none) != file.second->time;
    });
}

}  // namespace Corvane
