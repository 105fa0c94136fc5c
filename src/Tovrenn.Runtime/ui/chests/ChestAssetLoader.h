#pragma once

#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"
#include "Tovrenn.Runtime/ui/chests/ChestWidget.h"

namespace Korrund {

// Shows the chest of an asset id, as large as itself; 10 wide to 9 high fits it best.
class ChestAssetLoader : public InstanceAssetLoader {
public:
    ChestAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceChestById) {}

    bool disableCulling = false;

    // The callback gets null when there is no such chest.
    void LoadAsset(const std::string& assetId, std::function<void(ChestWidget*)> callback = {});

protected:
    void InitializeAsset(const Corvane::Ref<Corvane::SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
