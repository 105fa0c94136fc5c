#pragma once

#include "Tovrenn.Runtime/ui/AssetLoader.h"

namespace Korrund {

// Shows the large picture of a card, a hero or a skin as its child, by asset id.
class CardImageLoader : public AssetLoader<Ref<SceneObject>> {
protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
    void InitializeAsset(const Ref<SceneObject>& picture) override;
    void DisposeAsset(const Ref<SceneObject>&) override {}  // the loading operation owns the picture
};

}  // namespace Korrund
