/*
 * Resolves bundle names and hands out one shared loading operation for each bundle in use.
 * LoadBundle turns the caller's name into the final one, and LoadFinalBundle then joins a living
 * operation or makes a new one that reads a file or downloads. The constructor of an operation
 * calls back into GetBundleInfo and LoadFinalBundle for its dependencies, and its disposal calls
 * Unregister. The map of operations holds weak pointers, so the users alone keep an operation
 * alive.
 */
#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadManager.h"

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "base/Error.h"

namespace Corvane {

AssetBundleLoadManager::AssetBundleLoadManager(std::shared_ptr<HttpAssetBundleDownloader> downloadManager,
                                               std::optional<AssetBundleManifest> manifest,
                                               std::filesystem::path localUri, std::string variant,
                                               const std::vector<std::string>& localBundles,
                                               const std::vector<BundleMeta>& metas)
    : downloadManager_(std::move(downloadManager)),
      manifest_(std::move(manifest)),
      localUri_(std::move(localUri)),
      variant_(std::move(variant)),
      localBundles_(localBundles.begin(), localBundles.end()) {
    // When a name occurs twice in the metadata, the first entry stays.
    for (const BundleMeta& meta : metas) metas_.try_emplace(meta.bundleName, meta);
}

bool AssetBundleLoadManager::HasBundle(const std::string& nativeName) {
    const std::string finalName = GetFinalBundleName(nativeName);
    return !manifest_ || manifest_->Find(finalName) || localBundles_.contains(finalName);
}

std::string AssetBundleLoadManager::GetFinalBundleName(const std::string& nativeName) {
    if (!manifest_) return nativeName;
    // The manifest never changes after construction, so remembered names can't go stale, including
    // those for which nothing was found.
    const auto known = finalNames_.find(nativeName);
    return known != finalNames_.end() ? known->second
                                      : finalNames_.emplace(nativeName, FindFinalName(nativeName)).first->second;
}

std::string AssetBundleLoadManager::FindFinalName(const std::string& nativeName) const {
    // Tries the exact name first, then the variant: with variant "hd", "gui/icons" finds
    // "gui/icons.hd" if there is no plain "gui/icons".
    const std::string inVariant = nativeName + "." + variant_;
    for (const std::string& name : {nativeName, inVariant})
        if (manifest_->Find(name)) return name;
    // Next comes a match at the end of a name, so "icons" can find "gui/icons". The first in the
    // manifest's order wins.
    for (const auto& bundle : manifest_->bundles)
        if (bundle.name.ends_with(nativeName) || bundle.name.ends_with(inVariant)) return bundle.name;
    // A bundle called "_" stands for all names of its folder that have no bundle of their own.
    const std::string common = nativeName.substr(0, nativeName.rfind('/') + 1) + "_";
    // "gui/shop" gives "gui/_". Without a slash, npos + 1 wraps to 0 and the name is just "_". If
    // that is missing too, the caller's name comes back unchanged.
    return manifest_->Find(common) ? common : nativeName;
}

// Filled on the first request and reused afterwards. The reference stays valid while other entries
// are added, because a std::map doesn't move its elements; operations rely on this when they walk
// through deps while loading them.
const AssetBundleLoadManager::BundleInfo& AssetBundleLoadManager::GetBundleInfo(const std::string& finalName) {
    const auto [entry, isNew] = infos_.try_emplace(finalName);
    BundleInfo& info = entry->second;
    if (!isNew) return info;
    info.isIncluded = localBundles_.contains(finalName);
    if (const auto meta = metas_.find(finalName); meta != metas_.end()) {
        info.crc = meta->second.crc;
        info.size = meta->second.size;
    }
    const AssetBundleManifest::Bundle* bundle = manifest_ ? manifest_->Find(finalName) : nullptr;
    // The manifest lists dependencies with a variant. Cutting at the first dot turns
    // "gui/icons.hd" into "gui/icons", which is then resolved again for the variant in use.
    if (bundle)
        for (const std::string& dependency : bundle->dependencies)
            info.deps.push_back(GetFinalBundleName(dependency.substr(0, dependency.find('.'))));
    return info;
}

std::string AssetBundleLoadManager::GetBundleHash(const std::string& finalName) const {
    const AssetBundleManifest::Bundle* bundle = manifest_ ? manifest_->Find(finalName) : nullptr;
    return bundle ? bundle->hash : std::string(32, '0');
}

std::shared_ptr<AssetBundleLoadingOperation> AssetBundleLoadManager::LoadBundle(const std::string& nativeName,
                                                                                float priority) {
    return LoadFinalBundle(GetFinalBundleName(nativeName), priority);
}

std::shared_ptr<AssetBundleLoadingOperation> AssetBundleLoadManager::LoadFinalBundle(const std::string& finalName,
                                                                                     float priority) {
    // An operation that has expired or failed isn't joined; a new one takes its place, so a later
    // request can try again.
    if (const auto found = operations_.find(finalName); found != operations_.end())
        if (auto running = found->second.lock(); running && !running->IsFaulted()) {
            running->SetPriority(priority);
            // Balances the Dispose that this caller owes. A new operation already starts with a
            // usage of 1 for its first caller.
            running->IncreaseUsage();
            return running;
        }
    // A bundle that the manifest doesn't list is on no server either: it fails at once instead of after many requests.
    const bool isLocal = GetBundleInfo(finalName).isIncluded || (manifest_ && !manifest_->Find(finalName));
    std::shared_ptr<AssetBundleLoadingOperation> operation;
    if (isLocal)
        operation = std::make_shared<AssetBundleFileLoadingOperation>(shared_from_this(), finalName, priority);
    else
        operation = std::make_shared<AssetBundleHttpLoadingOperation>(shared_from_this(), finalName, priority);
    // Entered only after the constructor has requested the dependencies, so the manifest must not
    // contain a circle of them: the inner request wouldn't find the outer operation.
    operations_[finalName] = operation;
    return operation;
}

void AssetBundleLoadManager::Unregister(const AssetBundleLoadingOperation& operation) {
    const auto found = operations_.find(operation.assetBundleName);
    // A failed operation may have been replaced by a newer one for the same bundle, whose entry
    // has to stay.
    if (found != operations_.end() && found->second.lock().get() == &operation) operations_.erase(found);
}

}  // namespace Corvane
