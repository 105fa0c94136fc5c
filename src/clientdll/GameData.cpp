/*
 * Finds the content folder, reads its data files on demand and looks up entities and their
 * components in them. File keeps each text that it has read, and Version and Entity build on these
 * kept texts. The first call of Entity parses the files with entities and indexes them by id;
 * Component relies on that index. Load hands StaticDataManager functions that call back into this
 * object, so they are withdrawn when it is destroyed.
 */
#include "clientdll/GameData.h"

#include <dlfcn.h>
#include <simdjson.h>

#include <algorithm>
#include <map>
#include <unordered_map>
#include <vector>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Files.h"
#include "clientdll/Digest.h"

namespace Korrund {
namespace {

using simdjson::dom::element;

}  // namespace

std::filesystem::path FindContentFolder() {
    Dl_info library{};
    // The address of AppStart lies in this library, so dladdr gives the library's own path,
    // wherever it is installed.
    if (!dladdr(reinterpret_cast<const void*>(&AppStart), &library) || !library.dli_fname) return {};
    std::error_code error;
    for (auto folder = std::filesystem::absolute(library.dli_fname, error).parent_path();;
         folder = folder.parent_path()) {
        if (std::filesystem::is_directory(folder / "content/data", error)) return folder / "content";
        // The parent of the root is the root again, so the search must end here. A library in
        // /app/lib has /app/lib, /app and / tried in turn.
        if (folder == folder.root_path() || folder.empty()) return {};
    }
}

struct GameData::Parsed {
    // A map keeps its texts in place when others are added, so the pointers that File() returns
    // stay valid.
    std::map<std::string, std::string, std::less<>> files;
    std::vector<std::unique_ptr<simdjson::dom::parser>> parsers;  // own the memory of the entities
    std::unordered_map<std::uint64_t, element> entities;
    bool hasEntities = false;

    void Collect(const element& holder) {
        simdjson::dom::array children;
        if (!holder.is_object() || holder["Childs"].get(children)) return;
        for (const element& child : children) {
            std::uint64_t id = 0;
            // get() returns an error code, so "!" means success. If an id occurs twice, the first
            // one found stays.
            if (!child["id"].get(id)) entities.emplace(id, child);
            // Children are searched even when their parent has no id.
            Collect(child);
        }
    }
};

GameData::GameData() : folder_(FindContentFolder() / "data"), parsed_(std::make_unique<Parsed>()) {}

GameData::~GameData() {
    // The functions set by Load() hold a pointer to this object and must not outlive it.
    StaticDataManager::SetSource({});
}

const std::string* GameData::File(std::string_view path) {
    if (path.starts_with("gdata:")) path.remove_prefix(6);
    if (const auto known = parsed_->files.find(path); known != parsed_->files.end()) return &known->second;
    const std::filesystem::path relative(path);
    if (folder_.empty() || relative.is_absolute()) return nullptr;
    // Each part of the path must pass IsPlainName before anything is read from the disk.
    for (const auto& step : relative)
        if (!IsPlainName(step.string())) return nullptr;
    std::optional<std::string> text = ReadFile(folder_ / relative);
    if (!text) return nullptr;
    // From now on the kept text is used, even if the file changes on the disk.
    return &parsed_->files.emplace(path, std::move(*text)).first->second;
}

void GameData::Load() {
    StaticDataManager::SetSource({.entity = [this](EntityId id) { return Entity(id); },
                                  .file = [this](const std::string& path) -> std::optional<std::string> {
                                      const std::string* text = File(path);
                                      return text ? std::optional(*text) : std::nullopt;
                                  }});
    StaticDataManager::InitFromFile(2);
    // The placement file is optional: without it this step is left out.
    if (const std::string* placement = File("placement.json")) FakeMatch::LoadPlacementPositions(*placement);
}

std::vector<std::string> GameData::Files() const {
    std::vector<std::string> names;
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(folder_, none))
        if (file.path().extension() == ".json") names.push_back(file.path().filename());
    // Directories are listed in no fixed order. Sorting makes Version() repeatable and decides
    // which file comes first when two have the same id.
    std::sort(names.begin(), names.end());
    return names;
}

std::string GameData::Version() {
    std::string all;
    // Joins the digests of the files, 64 digits each, and digests the result. The names of the
    // files count only through their order.
    for (const std::string& name : Files()) all += Digest(*File(name));
    return Digest(all).substr(0, 8);
}

std::string GameData::Entity(std::uint64_t id) {
    if (!std::exchange(parsed_->hasEntities, true)) {
        for (const std::string& name : Files()) {
            // A simdjson parser reuses its memory for the next text, and the indexed elements
            // point into that memory. So each file has a parser of its own, which is kept.
            auto parser = std::make_unique<simdjson::dom::parser>();
            element root;
            if (const auto error = parser->parse(*File(name)).get(root))
                throw Error(name + ": " + simdjson::error_message(error));
            parsed_->Collect(root);
            parsed_->parsers.push_back(std::move(parser));
        }
    }
    const auto found = parsed_->entities.find(id);
    return found == parsed_->entities.end() ? std::string() : simdjson::minify(found->second);
}

std::string GameData::Component(std::uint64_t id, std::string_view type) {
    // The call of Entity() also fills the index, so at() below finds the id.
    if (type.size() != 4 || Entity(id).empty()) return {};
    std::uint64_t code = 0;
    // Packs the letters into a number, the first one highest: "GCAR" becomes 0x47434152, which is
    // compared with the component's "Rtti".
    for (const char letter : type) code = code << 8 | static_cast<unsigned char>(letter);
    simdjson::dom::array components;
    if (parsed_->entities.at(id)["Components"].get(components)) return {};
    for (const element& component : components) {
        std::uint64_t rtti = 0;
        if (!component["Rtti"].get(rtti) && rtti == code) return simdjson::minify(component);
    }
    return {};
}

}  // namespace Korrund
