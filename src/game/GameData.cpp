/*
 * Supplies StaticDataManager with its sources: entities and final attributes from the native
 * library, files from the library or the program's folder, and texts from a function of the
 * caller. Separately, it reads the written texts of one language from disk.
 */
#include "game/GameData.h"

#include <filesystem>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"

namespace Korrund {
namespace {

// Until the library is started, the files beside the program are used.
std::optional<std::string> LoadGameFile(const std::string& path) {
    // Asked at every call, so loading changes over once the library is initialized.
    if (DllUtil::IsInitialized()) return DllUtil::LoadTextFile(path);
    return StaticDataManager::FolderSource(ProgramFolder() / "Data/data/game").file(path);
}

}  // namespace

void ConnectGameData(std::function<std::string(std::string_view, std::string_view)> text) {
    StaticDataManager::SetSource({.entity = DllUtil::JsonGetEntity,
                                  .file = LoadGameFile,
                                  .text = std::move(text),
                                  .finalAttribute = NATIVE(GetFinalAttribute)});
}

XmlLocalizer WrittenTexts(const std::string& language) {
    XmlLocalizer texts;
    // A missing language folder throws here, while an unreadable file counts as empty.
    for (const auto& file : std::filesystem::directory_iterator(ProgramFolder() / "content/texts" / language))
        texts.AddDocument(ReadFile(file).value_or(""), language + "/" + file.path().filename().string());
    return texts;
}

}  // namespace Korrund
