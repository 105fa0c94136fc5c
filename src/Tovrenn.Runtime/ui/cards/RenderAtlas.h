#pragma once

#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "base/Error.h"

namespace Korrund {

// Stores pictures that are rendered at run time. They have the same size and share few textures, so that a page of
// cards is drawn in one call. Slots are never removed.
class RenderAtlas {
public:
    struct AtlasMismatchException : Error {
        using Error::Error;
    };
    static constexpr int NewSlot = -1;

    RenderAtlas(int slotWidth, int slotHeight, int atlasWidth, int atlasHeight);  // throws if no slot fits

    // `texture` must have the size of a slot. Earlier sprites of the same slot show the new picture, too.
    SpritePtr WriteTextureToAtlas(const Texture& texture, int position, float pixelsPerUnit);
    int LastWrittenPostion() const { return lastWritten_; }

private:
    int slotWidth_, slotHeight_, atlasWidth_, atlasHeight_;
    int columns_ = 0, countPerAtlas_ = 0;
    int entryCount_ = 0, lastWritten_ = 0;
    std::vector<TexturePtr> atlases_;
};

}  // namespace Korrund
