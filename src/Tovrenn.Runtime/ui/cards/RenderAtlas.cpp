/*
 * Packs equally sized pictures into a growing list of textures and returns a sprite for each one
 * written. A position counts through the slots of the first texture row by row, then through the
 * next texture. The sprite refers to the shared texture and only its uv rectangle selects the
 * slot.
 */
#include "Tovrenn.Runtime/ui/cards/RenderAtlas.h"

#include "Engine/Drawing/Window.h"
#include "base/Format.h"

namespace Korrund {

namespace {
constexpr int slotGap = 2;  // in pixels; keeps the edges of neighbours from showing through
}

RenderAtlas::RenderAtlas(int slotWidth, int slotHeight, int atlasWidth, int atlasHeight)
    : slotWidth_(slotWidth), slotHeight_(slotHeight), atlasWidth_(atlasWidth), atlasHeight_(atlasHeight) {
    if (slotWidth < 1 || slotHeight < 1 || atlasWidth < slotWidth || atlasHeight < slotHeight)
        throw Error("RenderAtlas: the texture is too small for a slot");
    // The last column needs no gap after it, hence the added gap: slots of 100 in a width of 406
    // give 408 / 102 = 4 columns.
    columns_ = (atlasWidth + slotGap) / (slotWidth + slotGap);
    countPerAtlas_ = columns_ * ((atlasHeight + slotGap) / (slotHeight + slotGap));
}

SpritePtr RenderAtlas::WriteTextureToAtlas(const Texture& texture, int position, float pixelsPerUnit) {
    if (texture.Width() != slotWidth_ || texture.Height() != slotHeight_)
        throw AtlasMismatchException(
            Format("Source {0}x{1}, on slot {2}x{3}", texture.Width(), texture.Height(), slotWidth_, slotHeight_));
    // Only a negative position advances the counter; an explicit one rewrites that slot.
    if (position < 0) position = entryCount_++;
    const auto page = static_cast<std::size_t>(position / countPerAtlas_);
    while (atlases_.size() <= page) {
        const std::string name = "Card_Atlas_" + std::to_string(atlases_.size());
        atlases_.push_back(std::make_shared<Texture>(Texture::Kind::Color, atlasWidth_, atlasHeight_, name));
        atlases_.back()->isAwaited = true;  // widgets redraw themselves when a slot is written again
    }
    // With 4 columns and slots of 100x100, index 5 lies in column 1 of row 1, at (102, 102).
    const int index = position % countPerAtlas_;
    const int x = index % columns_ * (slotWidth_ + slotGap), y = index / columns_ * (slotHeight_ + slotGap);
    // Without a window no pixels are copied, but the caller still gets a complete sprite.
    if (Window::IsOpen()) atlases_[page]->Write(x, y, slotWidth_, slotHeight_, texture.Read());
    lastWritten_ = position;

    auto sprite = std::make_shared<Sprite>();
    const Vec2 all = atlases_[page]->Size();
    sprite->name = atlases_[page]->Name();
    sprite->texture = atlases_[page];
    sprite->size = texture.Size();
    sprite->uv = {static_cast<float>(x) / all.x, static_cast<float>(y) / all.y, sprite->size.x / all.x,
                  sprite->size.y / all.y};
    sprite->pixelsPerUnit = pixelsPerUnit;
    return sprite;
}

}  // namespace Korrund
