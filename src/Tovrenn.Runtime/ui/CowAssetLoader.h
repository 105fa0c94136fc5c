#pragma once

#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {

// Shows the gold mine of an asset id, as large as itself.
class CowAssetLoader : public InstanceAssetLoader {
public:
    CowAssetLoader() : InstanceAssetLoader(ContentInstancier::InstanceCowById) {}

    bool disableCulling = false;

protected:
    void InitializeAsset(const Corvane::Ref<Corvane::SimplePoolableObject>& asset) override;
};

}  // namespace Korrund
