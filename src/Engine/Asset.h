#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// A piece of content: a text, a picture, a sound, a template of objects. Shared by those who use it.
class Asset {
public:
    virtual ~Asset() = default;

    std::string name;  // of its file, without folder and extension

    // Makes the asset from what a file holds; the file's extension decides how. Throws an Error that names the file.
    // May run on any thread.
    static std::shared_ptr<Asset> Read(const std::filesystem::path& file, std::string contents);
    static std::shared_ptr<Asset> Read(const std::filesystem::path& file);
    // The same from a file called "_", which stands for every asset of its folder that has none of its own: {name} in
    // it is the asset's.
    static std::shared_ptr<Asset> ReadCommon(const std::filesystem::path& file, const std::string& name,
                                             std::string contents);

    // Names the reader of an extension (".png"): once, as a static beside the reader.
    struct Format {
        using Reader = std::shared_ptr<Asset> (*)(const std::filesystem::path& file, std::string contents);
        Format(std::string_view extension, Reader reader);
    };
};

// .txt, .json, .xml, .csv
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string text) : text(std::move(text)) {}
    const std::string text;
};

}  // namespace Corvane
