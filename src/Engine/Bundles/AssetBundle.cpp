/*
 * Opens zip archives as bundles and reads their entries as assets. The constructor enters a bundle
 * in a list for the whole process, which the static lookups walk under one mutex; its plain
 * pointers own nothing, and the destructor takes its own out. Keep() adds an owning reference in a
 * second list until Reset() drops it. Unpacking takes the bundle's own mutex instead, so a long
 * read doesn't hold up the lookups.
 */
#include "Engine/Bundles/AssetBundle.h"

#include <zip.h>

#include <algorithm>
#include <optional>
#include <utility>

#include "base/Error.h"

namespace Corvane {
namespace {

struct Open {
    std::mutex mutex;
    std::vector<const AssetBundle*> bundles;  // the last opened one at the end
    std::vector<std::shared_ptr<const AssetBundle>> kept;
};

Open& All() {
    static auto* open = new Open;  // workers may still close one while the program ends
    return *open;
}

bool Has(const AssetBundle& bundle, std::string_view assetName) {
    return std::ranges::find(bundle.GetAllAssetNames(), assetName) != bundle.GetAllAssetNames().end();
}

// Reads piece by piece, because a damaged file may declare any size. Returns false when the checksum is wrong.
bool ReadEntry(zip_t* archive, zip_uint64_t index, std::string& contents) {
    zip_file_t* entry = zip_fopen_index(archive, index, 0);
    if (!entry) return false;
    std::vector<char> piece(1 << 16);
    zip_int64_t read = 0;
    while ((read = zip_fread(entry, piece.data(), piece.size())) > 0)
        contents.append(piece.data(), static_cast<std::size_t>(read));
    zip_fclose(entry);
    // zip_fread() returns 0 at the end and -1 on an error, so a negative last result means that
    // `contents` is incomplete or wrong.
    return read == 0;
}

}  // namespace

AssetBundle::AssetBundle(const std::filesystem::path& file) : file_(file) {
    int code = 0;
    archive_ = zip_open(file.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, &code);
    if (!archive_) {
        zip_error_t error;
        zip_error_init_with_code(&error, code);
        const std::string why = zip_error_strerror(&error);
        zip_error_fini(&error);
        throw Error(file.string() + ": can't be opened: " + why);
    }
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive_, 0); i++)
        names_.emplace_back(zip_get_name(archive_, static_cast<zip_uint64_t>(i), 0));
    // Comes last, when names_ is complete: other threads can find the bundle from here on, and
    // nothing changes names_ afterwards.
    const std::lock_guard lock(All().mutex);
    All().bundles.push_back(this);
}

std::shared_ptr<AssetBundle> AssetBundle::LoadFromFile(const std::filesystem::path& file) {
    return std::shared_ptr<AssetBundle>(new AssetBundle(file));
}

AssetBundle::~AssetBundle() {
    {
        // The bundle leaves the list before its archive closes. The inner block frees the mutex
        // first, so that closing doesn't hold up other threads.
        const std::lock_guard lock(All().mutex);
        std::erase(All().bundles, this);
    }
    zip_discard(archive_);
}

std::string AssetBundle::Read(const std::string& assetName) const {
    // libzip doesn't allow two threads to use one archive at the same time, not even for reading.
    const std::lock_guard lock(reading_);
    const zip_int64_t index = zip_name_locate(archive_, assetName.c_str(), 0);
    if (index < 0) throw Error(file_.string() + ": " + assetName + ": " + zip_strerror(archive_));
    std::string contents;
    if (ReadEntry(archive_, static_cast<zip_uint64_t>(index), contents)) return contents;
    std::error_code ignored;
    if (isReplaceable) std::filesystem::remove(file_, ignored);
    throw Error(file_.string() + ": " + assetName + " is damaged");
}

std::shared_ptr<Asset> AssetBundle::LoadAsset(std::string_view assetName) const {
    const std::string* common = nullptr;
    // A "_" file is only remembered, because a file of the asset's own may still follow. With
    // "scenes/_.xml" and "scenes/A.xml", "A" gets its own file and "B" gets the common one with B
    // filled in.
    for (const std::string& name : names_) {
        const std::string stem = std::filesystem::path(name).stem();
        if (stem == "_" && !assetName.empty())
            common = &name;
        else if (assetName.empty() || name == assetName || stem == assetName)
            return Asset::Read(name, Read(name));
    }
    return common ? Asset::ReadCommon(*common, std::string(assetName), Read(*common)) : nullptr;
}

std::vector<std::shared_ptr<Asset>> AssetBundle::LoadAllAssets() const {
    std::vector<std::shared_ptr<Asset>> assets;
    for (const std::string& name : names_) assets.push_back(Asset::Read(name, Read(name)));
    return assets;
}

void AssetBundle::Keep() {
    std::shared_ptr<const AssetBundle> replaced;  // released after the lock: closing an archive takes long
    // Declared after `replaced`, so the mutex is free again when that pointer lets go: the
    // destructor it may run locks the same mutex.
    const std::lock_guard lock(All().mutex);
    const auto same = std::ranges::find(All().kept, file_, [](const auto& kept) { return kept->file_; });
    if (same == All().kept.end())
        All().kept.push_back(shared_from_this());
    else
        replaced = std::exchange(*same, shared_from_this());
}

std::shared_ptr<const AssetBundle> AssetBundle::Holding(std::string_view assetName) {
    const std::lock_guard lock(All().mutex);
    // Walks backwards so that the last opened bundle wins. A listed bundle may already be waiting
    // in its destructor, or may not have its first shared_ptr yet; lock() then gives null and the
    // search goes on.
    for (std::size_t i = All().bundles.size(); i-- > 0;)
        if (Has(*All().bundles[i], assetName))
            if (auto bundle = All().bundles[i]->weak_from_this().lock()) return bundle;
    return nullptr;
}

std::vector<std::string> AssetBundle::AllNames(std::string_view beginning) {
    std::vector<std::string> names;
    {
        const std::lock_guard lock(All().mutex);
        for (const AssetBundle* bundle : All().bundles)
            for (const std::string& name : bundle->names_)
                if (name.starts_with(beginning)) names.push_back(name);
    }
    // Several bundles may hold the same name; unique() drops only neighbours, so sorting must come
    // first.
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

void AssetBundle::Reset() {
    // Declared before the lock, so the bundles are released after it; their destructor needs the
    // mutex.
    std::vector<std::shared_ptr<const AssetBundle>> kept;
    const std::lock_guard lock(All().mutex);
    kept.swap(All().kept);
}

}  // namespace Corvane
