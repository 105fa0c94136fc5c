#pragma once

#include "Engine/Asset.h"
#include "Engine/Drawing/Texture.h"

namespace Corvane {

// A picture that is a piece of content of its own: .png
class TextureAsset : public Asset {
public:
    explicit TextureAsset(TexturePtr texture) : texture(std::move(texture)) {}
    const TexturePtr texture;
};

}  // namespace Corvane
