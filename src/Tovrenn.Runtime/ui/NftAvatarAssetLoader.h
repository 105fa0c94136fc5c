#pragma once

#include <functional>
#include <string>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Runtime/ui/PictureLoader.h"

namespace Korrund {

// Stands beside an Image and shows the picture of a wallet's avatar, by its AvatarStringUtil text. Most widgets should
// use Avatar instead, which shows all kinds of avatars.
//
// Each picture is downloaded once on a device, and stored in the folder "nft_avatars" with 400 by 400 pixels.
class NftAvatarAssetLoader : public PictureLoader {
public:
    // The callback gets null when the text isn't valid or the picture can't be loaded. It is called at once or in a
    // later frame. Each new call tries again.
    static void GetAvatarSprite(const std::string& id, std::function<void(const SpritePtr&)> callback);

protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
};

}  // namespace Korrund
