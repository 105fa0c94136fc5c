#pragma once

#include <functional>
#include <string>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Runtime/ui/PictureLoader.h"

namespace Korrund {

// Beside an Image: shows the picture of an avatar from a wallet, by its AvatarStringUtil text. Most widgets want an
// Avatar instead, which shows any.
//
// A picture is downloaded once for a device, and kept in the folder "nft_avatars" at 400 by 400 pixels.
class NftAvatarAssetLoader : public PictureLoader {
public:
    // Null when the text names none, or it can't be had; perhaps at once, else in a later frame. Whoever asks again
    // tries again.
    static void GetAvatarSprite(const std::string& id, std::function<void(const Corvane::SpritePtr&)> callback);

protected:
    std::shared_ptr<Operation> Load(const std::string& asset) override;
};

}  // namespace Korrund
