/*
 * Checks the game's written content and collects the mistakes as texts, or makes a data sheet from
 * it. Both entry points first create a WrittenContent, which reads texts, descriptions, asset maps
 * and picture names, starts the native library and ends it again when it goes. CheckContent then
 * loads the static data and runs one check after another, adding to a single list. While scenes
 * and templates are checked, SceneFiles holds a callback into that WrittenContent.
 */
#include "game/ContentCheck.h"

#include <map>
#include <memory>
#include <set>

#include "Corvane.Runtime/foundation/XmlLocalizer.h"
#include "Engine/Drawing/PictureIndex.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"
#include "Tovrenn.Runtime/tutorial/scenario/Scenario.h"
#include "Tovrenn.Runtime/ui/PictureLoader.h"
#include "Tovrenn.StaticData/DataSheet.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/checks/DataChecker.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Text.h"
#include "game/GameData.h"
#include "game/MatchTemplateCheck.h"
#include "game/SpecialOfferCheck.h"
#include "game/TranslationCheck.h"

namespace Korrund {
namespace {

// The content beside the program in its source form, and the native library for the game's data.
class WrittenContent {
public:
    // The files are read before the library starts. If one of them is broken, the constructor
    // throws and the destructor doesn't run, but then there is no library to end yet.
    WrittenContent() {
        const std::filesystem::path content = ProgramFolder() / "content";
        ReadAll(content / "ui/descriptions", descriptions_);
        ReadAll(content / "ui/assetmaps", maps_);
        const std::string drawn = ReadFile(content / "pictures/index.json").value_or("{}");
        for (const auto& entry : FromJson<PictureIndex>(drawn).pictures) pictures_.insert(entry.name);
        // names and sizes are enough: no pixels are decoded
        Pictures::Open(drawn, [](const auto&, const auto&) {});
        DllUtil::DllStart();
        ConnectGameData([this](std::string_view table, std::string_view key) { return Text(table, key); });
    }
    ~WrittenContent() {
        StaticDataManager::Reset();
        DllUtil::DllEnd();
    }

    std::string Text(std::string_view table, std::string_view key) const {
        return texts_.GetLocaleText(table, key, "text");
    }
    // Takes two steps: the map turns the asset id into the name of a picture, and that name must
    // be in the index. An unknown map or id gives false, like a picture that isn't drawn.
    bool HasPicture(std::string_view map, const std::string& assetId) const {
        const auto found = maps_.find(map);
        const AssetMap::ItemConfig* item = found == maps_.end() ? nullptr : found->second.GetItemConfig(assetId);
        return item && pictures_.contains(item->picture);
    }
    // Throws an Error for a missing text or picture that a scene names.
    void CheckAttribute(const SceneObject& object, std::string_view name, const std::string& text) const {
        if (name == "loc") {
            // "gui:play" is the key "play" in the table "gui". Without a colon, find returns npos,
            // and npos + 1 is 0, so the whole text serves as both table and key.
            const std::size_t colon = text.find(':');
            if (!texts_.Has(text.substr(0, colon), text.substr(colon + 1))) throw Error("no text " + text);
        }
        // These attributes hold several ids separated as words, without a table. Each goes through
        // the check for "loc" above as a key of "gui".
        if (name == "sentences" || name == "textLocId")
            for (const std::string& id : WordsOf(text)) CheckAttribute(object, "loc", "gui:" + id);
        if (name == "character" && !Pictures::Has("card/" + LowerCase(text))) throw Error("no portrait " + text);
        // Only on an object with a Scenario does the asset id stand for two things that must
        // exist: for "intro", the text "gui:intro_desc" and a picture in the map "scenarios".
        if (name == "assetId" && object.Get<Scenario>()) {
            CheckAttribute(object, "loc", "gui:" + text + "_desc");
            if (!HasPicture("scenarios", text)) throw Error("no picture for " + text + " in scenarios.json");
        }
        const bool isLoaded = object.Get<PictureLoader>();  // its value is an asset id, not a picture
        if ((name == "picture" || name.ends_with(".picture")) && !isLoaded && !Pictures::Has(text))
            throw Error("no picture " + text);
    }
    // The id is put in lower case but the keys are file names as they are, so a description is
    // found only if its file name is in lower case. The pointer is null for an unknown id, and
    // otherwise valid as long as this object lives.
    const CardDescription* Describe(const std::string& assetId) const {
        const auto found = descriptions_.find(LowerCase(assetId));
        return found == descriptions_.end() ? nullptr : &found->second;
    }

private:
    template <class Record>
    static void ReadAll(const std::filesystem::path& folder, std::map<std::string, Record, std::less<>>& records) {
        // The try block surrounds the work on a single file, so that the error can name it. The
        // first broken file ends the reading.
        for (const auto& file : std::filesystem::directory_iterator(folder)) try {
                ReadJson(ReadFile(file).value_or(""), records[file.path().stem()]);
            } catch (const Error& error) {
                throw Error(file.path().filename().string() + ": " + error.what());
            }
    }

    const XmlLocalizer texts_ = WrittenTexts();
    std::map<std::string, CardDescription, std::less<>> descriptions_;  // by asset id in lower case
    std::map<std::string, AssetMap, std::less<>> maps_;
    std::set<std::string> pictures_;
};

// What the library found wrong in the data. It has opened no world then, and needs a frame to tell.
std::vector<std::string> FaultsOfTheLibrary() {
    if (DllUtil::CaughtUp() < 1) return {};
    // The handler stays registered after this function returns, so it shares the ownership of the
    // list instead of referring to a local variable.
    const auto faults = std::make_shared<std::vector<std::string>>();
    DebugLogger::AddExceptionHandler([faults](const std::exception& fault) { faults->push_back(fault.what()); });
    DllUtil::DllUpdate();
    return *faults;
}

// Templates of objects that can't be built.
void CheckObjects(const std::filesystem::path& content, std::vector<std::string>& mistakes) {
    Scene scene("check");
    for (const auto& file : std::filesystem::recursive_directory_iterator(content)) {
        if (file.path().extension() != ".object") continue;
        // A template that throws adds one mistake, and the loop goes on, so one run reports all
        // such templates.
        try {
            // The template "_" stands for many assets, and is tried with a card that all of them know.
            const std::string name = file.path().stem() == "_" ? "frog" : file.path().stem().string();
            const auto found =
                std::dynamic_pointer_cast<ObjectTemplate>(Asset::ReadCommon(file, name, ReadFile(file).value_or("")));
            SceneObject& object = found->MakePrototype(scene);
            (*object.GetRecipe())(object);
        } catch (const std::exception& exception) {
            mistakes.push_back(exception.what());
        }
    }
}

}  // namespace

// The descriptions are handed out as pointers into the content, which therefore has to live until
// DataSheet has returned its text.
std::string GameDataSheet() {
    const WrittenContent content;
    StaticDataManager::Init(0, 0);
    return DataSheet([&](const std::string& assetId) { return content.Describe(assetId); });
}

std::vector<std::string> CheckContent() {
    const WrittenContent content;
    StaticDataManager::InitFromFile(2);
    // A text that is equal to its key counts as missing.
    std::vector<std::string> mistakes = CheckData(
        {.hasText = [&](std::string_view table, std::string_view key) { return content.Text(table, key) != key; },
         .hasPicture = [&](std::string_view map,
                           const std::string& assetId) { return content.HasPicture(map, assetId); },
         .describe = [&](const std::string& assetId) { return content.Describe(assetId); }});
    for (std::string& mistake : CheckTutorial()) mistakes.push_back(std::move(mistake));
    for (std::string& mistake : FaultsOfTheLibrary()) mistakes.push_back(std::move(mistake));
    SceneFiles::SetFolder(ProgramFolder() / "content");
    // Binds the address of the local content, so the callback must not be called after this
    // function has returned.
    SceneFiles::SetAttributeCheck(std::bind_front(&WrittenContent::CheckAttribute, &content));
    for (std::string& mistake : SceneFiles::CheckAll()) mistakes.push_back(std::move(mistake));
    for (const char* folder : {"content/ui", "content/prefabs"}) CheckObjects(ProgramFolder() / folder, mistakes);
    CheckMatchTemplates(ProgramFolder() / "content", mistakes);
    CheckSpecialOffers(ProgramFolder() / "content", mistakes);
    // Takes the callback away while the content it points to still exists. It has to stay until
    // here, so that scenes read by the checks above are covered too.
    SceneFiles::SetAttributeCheck({});
    CheckTranslations(mistakes);
    return mistakes;
}

}  // namespace Korrund
