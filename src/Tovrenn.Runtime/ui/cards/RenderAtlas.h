#pragma once

#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "base/Error.h"

namespace Korrund {

// Keeps pictures that were drawn while the game runs, all of one size, on few textures: a page of cards is then drawn
// in one call. Slots are only added.
class RenderAtlas {
public:
    struct AtlasMismatchException : Corvane::Error {
        using Error::Error;
    };
    static constexpr int NewSlot = -1;

    RenderAtlas(int slotWidth, int slotHeight, int atlasWidth, int atlasHeight);  // throws when no slot fits

    // `texture` must be as large as a slot. Sprites that were handed out for that slot before show it, too.
    Corvane::SpritePtr WriteTextureToAtlas(const Corvane::Texture& texture, int position, float pixelsPerUnit);
    int LastWrittenPostion() const { return lastWritten_; }

private:
    int slotWidth_, slotHeight_, atlasWidth_, atlasHeight_;
    int columns_ = 0, countPerAtlas_ = 0;
    int entryCount_ = 0, lastWritten_ = 0;
    std::vector<Corvane::TexturePtr> atlases_;
};

}  // namespace Korrund
