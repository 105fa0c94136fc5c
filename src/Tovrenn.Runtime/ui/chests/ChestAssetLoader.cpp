/*
 * Narrows the general asset loader to chests. LoadAsset hands the loaded object on as a
 * ChestWidget, and InitializeAsset prepares each instance to fill this object.
 */
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

using Pooled = Ref<SimplePoolableObject>;

void ChestAssetLoader::LoadAsset(const std::string& assetId, std::function<void(ChestWidget*)> callback) {
    InstanceAssetLoader::LoadAsset(assetId, [callback = std::move(callback)](const Pooled& asset) {
        // The cast also turns a null asset into null, so the callback must check its argument.
        if (callback) callback(dynamic_cast<ChestWidget*>(asset.Get()));
    });
}

void ChestAssetLoader::InitializeAsset(const Pooled& asset) {
    InstanceAssetLoader::InitializeAsset(asset);
    asset->Object().Place().Fill();
    auto* widget = dynamic_cast<ChestWidget*>(asset.Get());
    // An asset of another type is an error in the content, so it fails here by name.
    if (!widget) throw Error(asset->Object().Name() + " is no ChestWidget");
    if (disableCulling) widget->DisableCulling();
}

ELEMENT(ChestAssetLoader)
    .Value("disableCulling", &ChestAssetLoader::disableCulling)
    .Value("chest", &ChestAssetLoader::defaultAsset);

}  // namespace Korrund
