/*
 * Turns file contents into assets through a table from extension to reader function. Format
 * objects fill the table as they are constructed; reading looks up the extension, runs the reader
 * and names the result after the file's stem. A common file first has its blanks filled in, then
 * takes the same path.
 */
#include "Engine/Asset.h"

#include <map>

#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

// A static within the function, because a Format in another source file may register before this
// file's statics are constructed.
std::map<std::string, Asset::Format::Reader, std::less<>>& Readers() {
    static std::map<std::string, Asset::Format::Reader, std::less<>> readers;
    return readers;
}

std::shared_ptr<Asset> ReadText(const std::filesystem::path&, std::string contents) {
    return std::make_shared<TextAsset>(std::move(contents));
}

const Asset::Format txt(".txt", ReadText), json(".json", ReadText), xml(".xml", ReadText), csv(".csv", ReadText);

}  // namespace

Asset::Format::Format(std::string_view extension, Reader reader) {
    // emplace() keeps the first reader if an extension is registered twice.
    Readers().emplace(extension, reader);
}

std::shared_ptr<Asset> Asset::Read(const std::filesystem::path& file, std::string contents) {
    const auto reader = Readers().find(file.extension().string());
    if (reader == Readers().end()) throw Error(file.string() + ": no kind of asset has this extension");
    std::shared_ptr<Asset> asset;
    try {
        asset = reader->second(file, std::move(contents));
    } catch (const std::exception& exception) {
        throw Error(file.string() + ": " + exception.what());
    }
    asset->name = file.stem().string();
    return asset;
}

std::shared_ptr<Asset> Asset::Read(const std::filesystem::path& file) {
    std::optional<std::string> contents = ReadFile(file);
    if (!contents) throw Error(file.string() + ": can't be read");
    return Read(file, std::move(*contents));
}

std::shared_ptr<Asset> Asset::ReadCommon(const std::filesystem::path& file, const std::string& name,
                                         std::string contents) {
    constexpr std::string_view blank = "{name}";
    // Goes on behind the inserted name, so a name that itself contains {name} isn't replaced
    // again.
    for (std::size_t at = 0; (at = contents.find(blank, at)) != std::string::npos; at += name.size())
        contents.replace(at, blank.size(), name);
    // "a/_.xml" for "Shop" is read as "a/Shop.xml", which gives the asset its name.
    return Read(file.parent_path() / (name + file.extension().string()), std::move(contents));
}

}  // namespace Corvane
