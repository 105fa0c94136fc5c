/*
 * Prepares asset bundles at the start of the game. The first Update reads the shipped lists,
 * creates the downloader and the loader, and starts loading the shared bundle; later ones wait for
 * that load. On success the pictures are opened, the asset manager becomes the result and the
 * download cache is cleaned. The list of distant bundles links the steps: it is filled from the
 * priority file and later decides which cached files stay.
 */
#include "Tovrenn.Runtime/core/BundleInitialisation.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <sstream>

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleManager.h"
#include "Corvane.Runtime/foundation/bundles/BundlePictures.h"
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"
#include "Engine/Platform.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/Native.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Korrund {
namespace {

namespace fs = std::filesystem;

// If the build has no address of a mirror, the native library simulates one.
std::string PrimaryMirror() {
    const std::string url = BuildSettings::AssetBundleUrl;
    return url.empty() ? std::string(NATIVE(LocalServices)()) + "cdn/AssetBundles/" : url;
}
std::string SecondaryMirror() {
    const std::string url = BuildSettings::AlternateAssetBundleUrl;
    return url.empty() ? std::string(NATIVE(LocalServices)()) + "storage/AssetBundles/" : url;
}

constexpr const char* sharedBundle = "ui/shared";  // contains templates, animators and the index of pictures

// The folder with the content that was shipped with the game.
fs::path PackagedFolder() {
    // A variable that is set but empty counts as not set.
    const char* other = std::getenv("MIREVALE_CONTENT");
    return other && *other ? fs::path(other) : ProgramFolder() / "content";
}

std::string GetPlatformName() {
    // Names the platform's folder, both on disk and on the mirrors. iOS is the one platform whose
    // folder differs from its enum name.
    const RuntimePlatform platform = Platform::Facts().platform;
    return platform == RuntimePlatform::IPhonePlayer ? "iOS" : std::string(EnumName(platform));
}

// The folder with the bundles that were shipped with the game.
fs::path LocalFolder() {
    return PackagedFolder() / "AssetBundles" / GetPlatformName();
}

std::string ReadPackaged(const fs::path& file) {
    std::optional<std::string> text = ReadFile(file);
    // A missing packaged list is an error, not an empty list: the loader can't be set up without
    // it.
    if (!text) throw Error(file.string() + ": can't be read");
    return std::move(*text);
}

std::vector<std::string> Lines(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text);
    for (std::string line; std::getline(stream, line);) {
        // On a blank line nothing is found, and npos + 1 wraps to 0, so the whole line is erased.
        // The "\r" is for files with Windows line ends, as getline splits at "\n" only.
        line.erase(line.find_last_not_of(" \t\r") + 1);
        line.erase(0, line.find_first_not_of(" \t"));
        if (!line.empty()) lines.push_back(std::move(line));
    }
    return lines;
}

std::optional<AssetBundleManifest> ReadManifest(const fs::path& file) {
    if (!fs::exists(file)) return std::nullopt;
    const auto asset = AssetBundle::LoadFromFile(file)->LoadAsset("AssetBundleManifest");
    // The cast gives null both for a missing asset and for one of another type; either way there
    // is no manifest.
    const auto* text = dynamic_cast<const TextAsset*>(asset.get());
    return text ? std::optional(FromJson<AssetBundleManifest>(text->text)) : std::nullopt;
}

}  // namespace

std::string BundleInitialisation::GetDownloadUrl(const std::string& baseUrl) {
    const std::size_t host = baseUrl.find("://");
    // Without a scheme the base can't be used, so the secondary mirror takes its place.
    if (host == std::string::npos) return GetDownloadUrl(SecondaryMirror());
    std::string url = baseUrl.substr(0, baseUrl.find_first_of("?#"));
    const std::size_t path = url.find('/', host + 3);
    url = path == std::string::npos ? url + "/" : url.substr(0, url.rfind('/') + 1);
    return url + GetPlatformName() + "/" + bundleVersion;
}

std::shared_ptr<AssetBundle> BundleInitialisation::OpenShared() {
    return AssetBundle::LoadFromFile(LocalFolder() / (std::string(sharedBundle) + ".bundle"));
}

void BundleInitialisation::Update() {
    // The missing loader marks the first call; ReadLists sets it, so the lists are read once.
    if (!bundleLoader) ReadLists();
    if (UpdateDependantOperations()) return;
    // A failed or cancelled load skips the result and leaves the cache alone, but the operation
    // still ends below.
    if (!IsFaulted() && !IsCancelled()) {
        // Has to wait for the shared bundle, which contains the index of pictures.
        OpenBundlePictures(bundleLoader);
        SetResult(std::make_shared<AssetBundleManager>(bundleLoader));
        CleanCache();
        SetProgress(1);
    }
    SetDone();
}

void BundleInitialisation::ReadLists() {
    const fs::path local = LocalFolder();
    bundleDownloader = std::make_shared<HttpAssetBundleDownloader>(
        std::vector{GetDownloadUrl(PrimaryMirror()), GetDownloadUrl(SecondaryMirror())});
    const std::vector<std::string> included = Lines(ReadPackaged(local / "includedBundles.txt"));
    const auto metas = FromJson<BundleMetaWrapper>(ReadPackaged(local / "metas.json")).metas;
    bundleLoader = std::make_shared<AssetBundleLoadManager>(
        bundleDownloader, ReadManifest(local / (GetPlatformName() + ".bundle")), local, "", included, metas);
    // Keeps the order of the priority file. If it lists a, b, c and b is included, a and c remain,
    // under their final names. The comparison uses the plain name, so it must come before the
    // conversion.
    for (const std::string& name : Lines(ReadPackaged(PackagedFolder() / "bundlePriority.txt")))
        if (std::ranges::find(included, name) == included.end())
            distantBundles.push_back(bundleLoader->GetFinalBundleName(name));
    // Update waits for this load before it sets the result.
    AddDependantOperation(bundleLoader->LoadBundle(sharedBundle, 2));
}

// Deletes what an earlier build has downloaded and incomplete downloads, and keeps the rest.
void BundleInitialisation::CleanCache() const {
    // The cache path depends on the name and the checksum, so an older version of a bundle isn't
    // in this set.
    std::set<fs::path> current;
    for (const std::string& name : distantBundles)
        current.insert(bundleDownloader->GetCachePathForBundle(name, bundleLoader->GetBundleInfo(name).crc));
    // Cleaning is optional: if the cache folder can't be opened, the loop has no entries and
    // startup goes on.
    std::error_code ignored;
    std::vector<fs::path> others;
    for (const auto& entry : fs::recursive_directory_iterator(bundleDownloader->cachePath, ignored))
        if (entry.is_regular_file(ignored) && !current.contains(entry.path())) others.push_back(entry.path());
    // Deleted after the walk, because changing a folder during its iteration gives unspecified
    // results.
    for (const fs::path& file : others) fs::remove(file, ignored);
}

}  // namespace Korrund
