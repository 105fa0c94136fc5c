#include "content/Bundles.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <optional>
#include <set>

#include "Engine/Bundles/BundleLists.h"
#include "Engine/Bundles/Md5.h"
#include "Engine/Drawing/PictureIndex.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Text.h"
#include "content/Archive.h"
#include "content/Countries.h"
#include "content/PictureUse.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view platform = "Android";  // the game on this machine simulates a phone

// Content that every screen may need. It is shipped with the game and stays open.
const std::string shared = "ui/shared";

// The bundle in which the game looks for a file of content/. Empty for files that the front end doesn't load.
std::optional<std::string> BundleOf(const fs::path& content, const fs::path& file) {
    const std::string top = *file.begin();
    const std::string stem = file.stem();
    if (top == "data" || top == "pictures" || top == "sounds" || file.extension() == ".md") return std::nullopt;
    if (top == "words") return std::nullopt;               // the servers read these files, too
    if (top == "remote-config.json") return std::nullopt;  // used by the configuration service, not the game
    if (top == "templates" || top == "animators" || top == "figures") return shared;
    if (top == "texts") {
        if (stem == "gallery") return std::nullopt;  // for designers, who read the source file
        if (stem == "terms") return std::nullopt;    // for translators
        return LowerCase(file.parent_path().string());
    }
    if (file.parent_path() == "scenes" && fs::exists(content / "data/maps" / (stem + ".json")))
        return "scenes/arenas/" + stem;
    // Each view has its own bundle; other scenes are opened without one, so they belong to the shared bundle.
    if (file.parent_path() == "scenes")
        return std::isupper(static_cast<unsigned char>(stem.front())) ? "ui/windows/" + LowerCase(stem) : shared;
    return LowerCase((file.parent_path() / stem).string());
}

// The name in <Scene of="…">; empty for a scene that isn't based on another one.
std::string SceneBuiltOn(const std::string& text) {
    const std::string opening = "<Scene of=\"";
    const std::size_t found = text.find(opening), start = found + opening.size();
    return found == std::string::npos ? "" : text.substr(start, text.find('"', start) - start);
}

class Packer {
public:
    Packer(const BundleSources& sources, const fs::path& out)
        : sources_(sources),
          out_(out),
          local_(out / "AssetBundles" / platform),
          mirror_(out / "mirror" / platform / bundleVersion) {}

    void Pack() {
        Collect();
        for (const auto& [name, files] : bundles_) PackOne(name, files);
        WriteLists();
        RemoveOthers();
    }

private:
    void Collect() {
        const std::string text = ReadFile(sources_.pictures / "index.json").value_or("{}");
        const auto index = FromJson<PictureIndex>(text);
        bundles_[shared]["pictures/index.json"] = text;
        std::map<std::string, std::string> places;  // paths of pictures that the code loads directly, indexed by file
        for (const PictureIndex::Entry& picture : index.pictures)
            if (picture.name.starts_with("ui/"))
                places[index.pages.at(static_cast<std::size_t>(picture.page)).file] = picture.name;
        for (const PictureIndex::Page& page : index.pages) {
            const fs::path file = sources_.pictures / page.file;
            if (const auto place = places.find(page.file); place != places.end())
                Add(place->second, place->second + ".png", file);
            else
                Add("pictures/" + file.stem().string(), "pictures/" + page.file, file);
        }
        for (const auto& entry : fs::directory_iterator(sources_.sounds))
            Add(shared, "sounds/" + entry.path().filename().string(), entry.path());

        // Screens must use the same formations as the rules.
        Add("content/placement", "content/placement.json", sources_.content / "data/placement.json");

        for (const auto& language : fs::directory_iterator(sources_.content / "texts")) {
            const std::string folder = "texts/" + language.path().filename().string();
            // Adds the country names of the standard to the game's own rows.
            if (!fs::exists(language.path() / "countries.xml")) continue;
            if (auto names = CountryTexts(language.path().filename().string()))
                bundles_[folder][folder + "/countries-iso.xml"] = std::move(*names);
            // Shipped apart, too: a game that downloads its texts needs these before.
            const std::string start = "start/" + language.path().filename().string();
            Add(start, start + "/start.xml", language.path() / "start.xml");
        }

        const PictureUse pictures(index, sources_.content / "templates");
        for (const auto& entry : fs::recursive_directory_iterator(sources_.content)) {
            const fs::path file = fs::relative(entry.path(), sources_.content);
            const auto bundle = entry.is_regular_file() ? BundleOf(sources_.content, file) : std::nullopt;
            if (!bundle) continue;
            Add(*bundle, file, entry.path());
            if (*bundle == shared || (file.extension() != ".object" && *file.begin() != "scenes")) continue;
            std::set<std::string>& needed = dependencies_[*bundle];
            needed.insert(shared);
            for (const std::string& page : pictures.Pages(bundles_[*bundle][file])) needed.insert("pictures/" + page);
            if (const std::string other = SceneBuiltOn(bundles_[*bundle][file]); !other.empty())
                needed.insert(BundleOf(sources_.content, "scenes/" + other + ".xml").value());
        }
    }

    void Add(const std::string& bundle, const std::string& name, const fs::path& file) {
        std::optional<std::string> contents = ReadFile(file);
        if (!contents) throw Error(file.string() + ": can't be read");
        bundles_[bundle][name] = std::move(*contents);
    }

    void PackOne(const std::string& name, const std::map<std::string, std::string>& files) {
        const auto place = std::ranges::find_if(sources_.downloadable,
                                                [&](const std::string& start) { return name.starts_with(start); });
        const std::string packed = MakeArchive(files);
        const std::string digest = Md5(packed);
        if (name == shared || place == sources_.downloadable.end()) {
            Write(local_ / (name + ".bundle"), packed);
            included_ += name + "\n";
        } else {
            Write(mirror_ / (name + "." + digest), packed);
            downloadable_[place - sources_.downloadable.begin()] += name + "\n";
        }
        const std::set<std::string>& needed = dependencies_[name];
        manifest_.bundles.push_back({name, digest, {needed.begin(), needed.end()}});
        metas_.metas.push_back({name, digest, packed.size()});
    }

    void WriteLists() {
        const std::map<std::string, std::string> manifest{{"AssetBundleManifest.json", ToJson(manifest_)}};
        Write(local_ / (std::string(platform) + ".bundle"), MakeArchive(manifest));
        Write(local_ / "includedBundles.txt", included_);
        Write(local_ / "metas.json", ToJson(metas_));
        std::string inOrder;
        for (const auto& group : downloadable_) inOrder += group.second;
        Write(out_ / "bundlePriority.txt", inOrder);
    }

    void Write(const fs::path& file, const std::string& contents) {
        written_.insert(file);
        if (ReadFile(file) != contents) WriteFile(file, contents);
    }

    void RemoveOthers() const {
        std::vector<fs::path> others;
        for (const auto& entry : fs::recursive_directory_iterator(out_))
            if (entry.is_regular_file() && !written_.contains(entry.path())) others.push_back(entry.path());
        for (const fs::path& file : others) fs::remove(file);
    }

    const BundleSources& sources_;
    const fs::path out_, local_, mirror_;
    std::map<std::string, std::map<std::string, std::string>> bundles_;  // the files of each bundle with their contents
    std::map<std::string, std::set<std::string>> dependencies_;
    AssetBundleManifest manifest_;
    BundleMetaWrapper metas_;
    std::string included_;
    std::map<std::ptrdiff_t, std::string> downloadable_;
    std::set<fs::path> written_;
};

}  // namespace

void PackBundles(const BundleSources& sources, const fs::path& out) {
    Packer(sources, out).Pack();
}

}  // namespace Corvane
