/*
 * Collects quads as raw vertex bytes in one buffer, divided into pieces that share a kind and a
 * texture. Both ways to add a quad extend the last piece while these match and otherwise start a
 * new one, so the order of drawing is kept. Bounds of flat quads and the box of quads with depth
 * grow separately. After a caller has moved the points that Widen returned, MeasureAgain has to
 * renew the bounds.
 */
#include "Engine/Drawing/Painting.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace Corvane {

PackedColor Pack(Color color) {
    // Clamping first keeps each part within its own byte once shifted; adding 0.5 rounds, so 0.5
    // becomes 128.
    const auto byte = [](float part) { return static_cast<PackedColor>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

std::size_t VertexSize(VertexKind kind) {
    switch (kind) {
        case VertexKind::Picture:
            return sizeof(PictureVertex);
        case VertexKind::Glyph:
            return sizeof(GlyphVertex);
        case VertexKind::Plate:
            return sizeof(PlateVertex);
        case VertexKind::Wide:
            return sizeof(WideVertex);
        case VertexKind::World:
            return sizeof(WorldVertex);
    }
    return 0;
}

Rect Union(const Rect& a, const Rect& b) {
    // An area without width or height is dropped with its position, so a fresh {} can start a
    // union without pulling it towards (0, 0).
    if (a.width <= 0 || a.height <= 0) return b;
    if (b.width <= 0 || b.height <= 0) return a;
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

void Painting::Clear() {
    pieces_.clear();
    vertices_.clear();
    showsTarget_ = false;
    bounds_ = {};
    box_.reset();
}

void Painting::Reserve(std::size_t worldQuads) {
    constexpr std::size_t mostPieces = 8;
    // Pieces are few where quads share textures. Beyond 8 the vector simply grows.
    pieces_.reserve(std::min(worldQuads, mostPieces));
    vertices_.reserve(worldQuads * 4 * sizeof(WorldVertex));
}

std::byte* Painting::AddQuad(VertexKind kind, const TexturePtr& texture, const Rect& bounds) {
    if (pieces_.empty() || pieces_.back().kind != kind || pieces_.back().texture != texture) StartPiece(kind, texture);
    Piece& piece = pieces_.back();
    piece.quads++;
    piece.bounds = Union(piece.bounds, bounds);
    bounds_ = Union(bounds_, bounds);
    // The caller fills the four vertices through the returned pointer, and must do so before the
    // next quad: growing the buffer may move it.
    const std::size_t start = vertices_.size();
    vertices_.resize(start + 4 * VertexSize(kind));
    return vertices_.data() + start;
}

void Painting::AddQuad(const TexturePtr& texture, const std::array<WorldVertex, 4>& corners) {
    if (pieces_.empty() || pieces_.back().kind != VertexKind::World || pieces_.back().texture != texture)
        StartPiece(VertexKind::World, texture);
    pieces_.back().quads++;
    // Starts from a real corner: a lone quad from x 5 to 6 must not give a box from 0 to 6.
    Box box = box_.value_or(Box{corners[0].point, corners[0].point});
    for (const WorldVertex& corner : corners) {
        const Vec3 p = corner.point;
        box.low = {std::min(box.low.x, p.x), std::min(box.low.y, p.y), std::min(box.low.z, p.z)};
        box.high = {std::max(box.high.x, p.x), std::max(box.high.y, p.y), std::max(box.high.z, p.z)};
    }
    box_ = box;
    const auto bytes = std::as_bytes(std::span(corners));
    vertices_.insert(vertices_.end(), bytes.begin(), bytes.end());
}

void Painting::StartPiece(VertexKind kind, const TexturePtr& texture) {
    pieces_.push_back({kind, texture, vertices_.size(), 0, {}});
    // Stays set until Clear, so that TargetVersion can skip its loop for paintings without such
    // textures.
    showsTarget_ |= texture && (texture->GetKind() == Texture::Kind::Target || texture->isAwaited);
}

std::uint32_t Painting::TargetVersion() const {
    // Only a change of the sum matters, so a texture used by two pieces may count twice.
    std::uint32_t version = 0;
    if (showsTarget_)
        for (const Piece& piece : pieces_)
            if (piece.texture) version += piece.texture->Version();
    return version;
}

std::span<WideVertex> Painting::Widen() {
    std::size_t count = 0;
    for (const Piece& piece : pieces_) {
        // Gives up before anything is changed. A second call also ends here, since the pieces are
        // Wide by then.
        if (piece.kind != VertexKind::Picture) return {};
        count += static_cast<std::size_t>(piece.quads) * 4;
    }
    std::vector<std::byte> wide(count * sizeof(WideVertex));
    auto* to = reinterpret_cast<WideVertex*>(wide.data());
    for (std::size_t i = 0; i < count; i++) {
        WideVertex vertex{};
        std::memcpy(static_cast<PictureVertex*>(&vertex), vertices_.data() + i * sizeof(PictureVertex),
                    sizeof(PictureVertex));
        to[i] = vertex;
    }
    for (Piece& piece : pieces_) {
        piece.kind = VertexKind::Wide;
        // Keeps the index of the vertex and changes only the bytes per vertex. The division leaves
        // no remainder, as pictures alone lie before it.
        piece.start = piece.start / sizeof(PictureVertex) * sizeof(WideVertex);
    }
    vertices_ = std::move(wide);
    return {reinterpret_cast<WideVertex*>(vertices_.data()), count};
}

void Painting::MeasureAgain() {
    bounds_ = {};
    for (Piece& piece : pieces_) {
        const std::size_t size = VertexSize(piece.kind);
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (int i = 0; i < piece.quads * 4; i++) {
            // Works for each flat kind because all begin with a PictureVertex; only the step
            // between vertices differs.
            const auto& vertex =
                *reinterpret_cast<const PictureVertex*>(Vertices(piece) + static_cast<unsigned>(i) * size);
            low = {std::min(low.x, vertex.point.x), std::min(low.y, vertex.point.y)};
            high = {std::max(high.x, vertex.point.x), std::max(high.y, vertex.point.y)};
        }
        piece.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
        bounds_ = Union(bounds_, piece.bounds);
    }
}

}  // namespace Corvane
