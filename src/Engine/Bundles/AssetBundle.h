#pragma once

#include <filesystem>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Asset.h"

struct zip;

namespace Corvane {

// A zip archive with content, made by the content builder.
// Its files have their paths below content/: "scenes/PopupQuestion.xml".
// While a bundle is open, its scenes can be loaded, and scenes can use its other content.
//
// All functions may be called from any thread.
class AssetBundle : public std::enable_shared_from_this<AssetBundle> {
public:
    // Throws an Error when the file is missing or damaged.
    static std::shared_ptr<AssetBundle> LoadFromFile(const std::filesystem::path& file);
    ~AssetBundle();
    AssetBundle(const AssetBundle&) = delete;
    AssetBundle& operator=(const AssetBundle&) = delete;

    // The file can be downloaded again, so it is deleted when it turns out to be damaged.
    bool isReplaceable = false;

    const std::vector<std::string>& GetAllAssetNames() const { return names_; }  // with their folders, in order
    std::string Read(const std::string& assetName) const;                        // throws an Error

    // By its full name or that of its file without extension; an empty name means the first one. Null when there is
    // none. A file called "_" is any asset of its folder: {name} in it stands for `assetName`.
    std::shared_ptr<Asset> LoadAsset(std::string_view assetName) const;
    std::vector<std::shared_ptr<Asset>> LoadAllAssets() const;

    // Keeps the bundle open until the program ends, for assets that are still in use.
    void Keep();

    // The last opened bundle with that file; null when none has it.
    static std::shared_ptr<const AssetBundle> Holding(std::string_view assetName);
    // The names in all open bundles that begin so, in order.
    static std::vector<std::string> AllNames(std::string_view beginning);
    static void Reset();  // closes the bundles that Keep() holds open

private:
    explicit AssetBundle(const std::filesystem::path& file);

    const std::filesystem::path file_;
    mutable std::mutex reading_;
    zip* archive_ = nullptr;
    std::vector<std::string> names_;
};

}  // namespace Corvane
