/*
 * Turns requests for assets and scenes into operations on bundles. Paths are lowered in case
 * before they reach the load manager, whose look-ups are case-sensitive, while the names of assets
 * and scenes are passed on as given. Each load makes a new operation, but the bundle beneath it is
 * shared through the load manager.
 */
#include "Corvane.Runtime/foundation/bundles/AssetBundleManager.h"

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadManager.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleOperations.h"
#include "base/Text.h"

namespace Corvane {

// Without a manifest the load manager says yes to every name, so true is no promise that loading
// will succeed.
bool AssetBundleManager::Has(const std::string& assetPath) {
    return loadManager_->HasBundle(LowerCase(assetPath));
}

std::shared_ptr<AssetOperation> AssetBundleManager::LoadAssetAsync(const std::string& assetPath,
                                                                   const std::string& assetName, float priority) {
    return std::make_shared<AssetBundleLoadAssetFromBundleOperation>(*loadManager_, LowerCase(assetPath), assetName,
                                                                     priority);
}

std::shared_ptr<AssetsOperation> AssetBundleManager::LoadAllAssetAsync(const std::string& assetPath, float priority) {
    return std::make_shared<AssetBundleLoadAllAssetNativeOperation>(*loadManager_, LowerCase(assetPath), priority);
}

std::shared_ptr<SceneOperation> AssetBundleManager::LoadScene(const std::string& scenePath,
                                                              const std::string& sceneName, bool additive,
                                                              int priority) {
    // The false makes the operation load the scene in the same Update that finds the bundle ready.
    return std::make_shared<AssetBundleLoadLevelNativeOperation>(*loadManager_, LowerCase(scenePath), sceneName,
                                                                 additive, false, priority);
}

std::shared_ptr<SceneOperation> AssetBundleManager::LoadSceneAsync(const std::string& scenePath,
                                                                   const std::string& sceneName, bool additive,
                                                                   int priority) {
    // The true lets one more Update pass before the scene is loaded.
    return std::make_shared<AssetBundleLoadLevelNativeOperation>(*loadManager_, LowerCase(scenePath), sceneName,
                                                                 additive, true, priority);
}

}  // namespace Corvane
