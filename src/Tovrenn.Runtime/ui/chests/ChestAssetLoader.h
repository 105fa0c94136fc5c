#pragma once

#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"
#include "Tovrenn.Runtime/ui/chests/ChestWidget.h"

namespace Korrund {

// Loads a chest by its asset id and fits it into this object. A ratio of 10:9 fits best.
class ChestAssetLoader : public InstanceAssetLoader {
public:
    ChestAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceChestById) {}

    bool disableCulling = false;

    // The callback gets null for an unknown chest.
    void LoadAsset(const std::string& assetId, std::function<void(ChestWidget*)> callback = {});

protected:
    void InitializeAsset(const Ref<SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
