#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Runtime/ui/AssetLoader.h"

namespace Korrund {

// Stands beside an Image and shows one of the game's pictures by its name, without an empty frame before.
//
//     view->portrait->LoadAsset("avatar/av_owl");
class PictureLoader : public AssetLoader<SpritePtr> {
public:
    void Created();

protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
    void InitializeAsset(const SpritePtr& picture) override { Show(picture); }
    void DisposeAsset(const SpritePtr&) override { Show(nullptr); }

private:
    void Show(const SpritePtr& picture);
};

}  // namespace Korrund
