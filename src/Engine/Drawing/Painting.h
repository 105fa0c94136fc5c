#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "Engine/Drawing/Texture.h"

namespace Corvane {

using PackedColor = std::uint32_t;  // a byte each, red lowest; not premultiplied
PackedColor Pack(Color color);

// Every kind of flat vertex starts like this; its shader finds the rest behind it. Four make a quad, in this order:
// lower left, upper left, upper right, lower right.
struct PictureVertex {
    Vec2 point, uv;
    PackedColor color;
};

struct GlyphVertex : PictureVertex {
    float scale;   // factor from the field's value to units, then to pixels
    float offset;  // added to the field's value, so that 0.5 lies on the drawn edge
};

struct PlateVertex : PictureVertex {  // uv: from the middle of the plate, in units
    float scale;                      // from units to pixels
    float fadeX, fadeY, fadeStart;    // direction and start of the gradient from `top` (0) to `bottom` (1)
    float halfWidth, halfHeight, radius, footRadius;
    float rim, lip, ring, gloss;
    float outline, shadowDown, shadowBlur, shadowGrow;
    PackedColor top, bottom, rimColor, lipColor, ringColor, outlineColor, shadowColor;
};

// A picture's vertex with the further texture coordinates that mesh effects write.
struct WideVertex : PictureVertex {
    struct {
        float x = 0, y = 0, z = 0, w = 0;
    } uv1, uv2, uv3;
};

// A vertex of a renderer's picture. It has depth, and its colour may be any four numbers.
struct WorldVertex {
    Vec3 point;
    Vec2 uv;
    Color color;
};

enum class VertexKind : std::uint8_t { Picture, Glyph, Plate, Wide, World };
std::size_t VertexSize(VertexKind kind);

// What an element painted: runs of quads that one shader draws from one texture.
class Painting {
public:
    struct Piece {
        VertexKind kind{};
        TexturePtr texture;     // null: plain colour
        std::size_t start = 0;  // in `vertices`
        int quads = 0;
        Rect bounds;  // of flat vertices
    };
    struct Box {
        Vec3 low, high;
    };

    void Clear();
    void Reserve(std::size_t worldQuads);
    // Four new vertices behind the others of the same kind and texture.
    template <class Vertex>
    Vertex* AddQuad(VertexKind kind, const TexturePtr& texture, const Rect& bounds) {
        return reinterpret_cast<Vertex*>(AddQuad(kind, texture, bounds));
    }

    void AddQuad(const TexturePtr& texture, const std::array<WorldVertex, 4>& corners);

    const std::vector<Piece>& Pieces() const { return pieces_; }
    const std::byte* Vertices(const Piece& piece) const { return vertices_.data() + piece.start; }
    const Rect& Bounds() const { return bounds_; }               // bounds of the flat vertices
    const std::optional<Box>& WorldBox() const { return box_; }  // bounding box of the vertices with depth
    // Changes when a texture that this painting uses was drawn into.
    std::uint32_t TargetVersion() const;

    // The vertices of the pictures, which effects may change until the painting is drawn.
    std::span<WideVertex> Widen();
    void MeasureAgain();

private:
    std::byte* AddQuad(VertexKind kind, const TexturePtr& texture, const Rect& bounds);
    void StartPiece(VertexKind kind, const TexturePtr& texture);

    std::vector<Piece> pieces_;
    bool showsTarget_ = false;
    std::vector<std::byte> vertices_;
    Rect bounds_;
    std::optional<Box> box_;
};

Rect Union(const Rect& a, const Rect& b);  // an empty one adds nothing

}  // namespace Corvane
