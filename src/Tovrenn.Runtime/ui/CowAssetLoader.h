#pragma once

#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {

// Loads the picture of a gold mine by its asset id and fits it into this object.
class CowAssetLoader : public InstanceAssetLoader {
public:
    CowAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceCowById) {}

    bool disableCulling = false;

protected:
    void InitializeAsset(const Ref<SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
