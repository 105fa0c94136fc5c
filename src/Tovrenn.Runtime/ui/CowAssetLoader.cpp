/*
 * Extends the placement of the base class: the instance is stretched over this object, and its
 * culling can be switched off.
 */
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"

#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

class CowWidget : public SimplePoolableUIMeshObject {};

ELEMENT(CowWidget);
ELEMENT(CowAssetLoader).Value("disableCulling", &CowAssetLoader::disableCulling);

void CowAssetLoader::InitializeAsset(const Ref<SimplePoolableObject>& asset) {
    InstanceAssetLoader::InitializeAsset(asset);
    asset->Object().Place().Fill();
    // Only a CowWidget has this option applied; for another type the cast gives null.
    if (auto* model = dynamic_cast<CowWidget*>(asset.Get()); model && disableCulling) model->DisableCulling();
}

}  // namespace Korrund
