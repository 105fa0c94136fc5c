#pragma once

#include <array>
#include <span>
#include <vector>

#include "Engine/Drawing/Painting.h"
#include "Engine/Drawing/Plate.h"
#include "Engine/Drawing/Sprite.h"

namespace Corvane {

// One glyph from a page of distance fields. Emit all outlines of a text before all its fills, or an outline covers its
// neighbour's fill.
struct GlyphQuad {
    Rect area;  // in the element's own coordinates
    Rect uv;    // in the page
    Color top, bottom;
    float grow = 0;   // the glyph grows by this much on all sides: 0 for a fill, the width for an outline
    float range = 1;  // units from the value 0 to the value 1 of the field at this size (twice the spread)
    float slant = 0;  // how far the upper edge is moved to the right
};

// Records what an element draws, in its own coordinates: x right, y up, (0, 0) at its pivot. Later calls cover earlier
// ones. Nothing is drawn at once: the element keeps the recording until it changes.
class Painter {
public:
    explicit Painter(Painting& painting, bool inWorld = false) : painting_(painting), inWorld_(inWorld) {}

    void Fill(const Rect& area, Color color);
    void Draw(const Plate& plate, const Rect& area, Color tint = {});
    // `uv` is a part of the texture.
    void Picture(const TexturePtr& texture, const Rect& area, const Rect& uv = {0, 0, 1, 1}, Color tint = {});
    // The sprite stretched over the area, borders unchanged.
    void Sliced(const Sprite& sprite, const Rect& area, Color tint = {}, float borderScale = 1, bool centre = true);
    // Corners in this order: lower left, upper left, upper right, lower right. For a triangle, name the last one twice.
    struct Corner {
        Vec2 point, uv;
        Color color;
    };
    void Quad(const TexturePtr& texture, const std::array<Corner, 4>& corners);
    // The same with depth, for renderers only.
    using SpaceCorner = WorldVertex;
    void SpaceQuad(const TexturePtr& texture, const std::array<SpaceCorner, 4>& corners) {
        painting_.AddQuad(texture, corners);
    }
    // Reserves memory, so that later paintings of up to that many quads don't allocate.
    void Reserve(std::size_t quads) { painting_.Reserve(quads); }
    void Text(const TexturePtr& page, std::span<const GlyphQuad> glyphs);

private:
    Painting& painting_;
    bool inWorld_;
};

}  // namespace Corvane
