/*
 * Takes a single asset, all assets or a scene out of a bundle. The constructors request the bundle
 * from the load manager and add its operation as a dependency, so Update goes on only when the
 * bundle has been dealt with. Assets are read by a worker that Update polls, whereas scenes are
 * loaded directly in Update. When a scene operation is disposed, its bundles are handed over to
 * the scene, which may outlive it.
 */
#include "Corvane.Runtime/foundation/bundles/AssetBundleOperations.h"

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "Engine/Loom.h"

namespace Corvane {
namespace {

// The name to look for: a bundle called "_" has no first asset, so the requested name is used.
std::string AssetNameIn(const AssetBundleLoadingOperation& bundle, const std::string& asked, std::string assetName) {
    // If "gui/shop" was resolved to "gui/_", the asset to look for is "shop". A name that the
    // caller gave is kept.
    const bool isCommon = assetName.empty() && bundle.assetBundleName.ends_with("/_");
    return isCommon ? asked.substr(asked.rfind('/') + 1) : std::move(assetName);
}

}  // namespace

// assetName_ depends on the final bundle name in loading_, so loading_ has to be initialised
// first.
AssetBundleLoadAssetFromBundleOperation::AssetBundleLoadAssetFromBundleOperation(AssetBundleLoadManager& manager,
                                                                                 const std::string& bundleName,
                                                                                 std::string assetName, float priority)
    : loading_(manager.LoadBundle(bundleName, priority)),
      assetName_(AssetNameIn(*loading_, bundleName, std::move(assetName))) {
    AddDependantOperation(loading_);
    SetPriority(priority);
}

void AssetBundleLoadAssetFromBundleOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        // Begins the work once; later calls only check on it. The worker holds its own copies of
        // the bundle pointer and the name, so it doesn't depend on the operation's members.
        if (!request_)
            request_ = Loom::Run([bundle = loading_->Result(), name = assetName_] { return bundle->LoadAsset(name); });
        if (!request_->IsCompleted()) return;
        SetResult(request_->Result());
    }
    SetProgress(1);
    SetDone();
}

AssetBundleLoadAllAssetNativeOperation::AssetBundleLoadAllAssetNativeOperation(AssetBundleLoadManager& manager,
                                                                               const std::string& bundleName,
                                                                               float priority)
    : loading_(manager.LoadBundle(bundleName, priority)) {
    AddDependantOperation(loading_);
    SetPriority(priority);
}

void AssetBundleLoadAllAssetNativeOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        // The same pattern as for a single asset: the stored request keeps later calls from
        // starting the work again.
        if (!request_) request_ = Loom::Run([bundle = loading_->Result()] { return bundle->LoadAllAssets(); });
        if (!request_->IsCompleted()) return;
        SetResult(request_->Result());
    }
    SetProgress(1);
    SetDone();
}

AssetBundleLoadLevelNativeOperation::AssetBundleLoadLevelNativeOperation(AssetBundleLoadManager& manager,
                                                                         const std::string& bundleName,
                                                                         std::string levelName, bool additive,
                                                                         bool async, int priority)
    : levelName_(std::move(levelName)), additive_(additive), async_(async) {
    // The bundle isn't kept in a member of its own, since OnDisposing gets it back from the list
    // of dependencies.
    AddDependantOperation(manager.LoadBundle(bundleName, static_cast<float>(priority)));
    SetPriority(static_cast<float>(priority));
}

void AssetBundleLoadLevelNativeOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        // Waits one frame, in which the loading screen can still be drawn: objects can only be built on the main
        // thread.
        if (async_ && !std::exchange(begun_, true)) return;
        SetResult(&Scenes::Load(levelName_, additive_ ? LoadMode::Add : LoadMode::Replace));
        SetProgress(1);
    }
    SetDone();
}

void AssetBundleLoadLevelNativeOperation::OnDisposing() {
    if (const Ref<Scene> scene = Result()) {
        // Objects of the scene still use the bundles, so these are disposed only when the scene is
        // gone. Taking them out of the operation passes on the duty to dispose them once. Without
        // a scene they stay with the operation.
        scene->WhenGone([bundles = TakeDependantOperations()] {
            for (const auto& bundle : bundles) bundle->Dispose();
        });
        // Unloading follows the registration of the callback, so that the end of the scene can't
        // be missed. A scene that replaced the others stays loaded when its operation is disposed.
        if (additive_) Scenes::Unload(*scene);
    }
    LoadingOperationOf::OnDisposing();
}

}  // namespace Corvane
