#include "Engine/Drawing/Batcher.h"

#include <algorithm>
#include <cmath>

namespace Corvane {
namespace {

constexpr int farthestLook = 4000;  // areas compared before a piece simply starts a new call

bool SameCall(const Device::Call& a, const Device::Call& b) {
    if (a.kind != b.kind || a.texture != b.texture || a.clip != b.clip) return false;
    return a.material == b.material || (a.material && b.material && *a.material == *b.material);
}

PackedColor Faded(PackedColor color, float alpha) {
    const auto faded = static_cast<PackedColor>(static_cast<float>(color >> 24) * alpha + 0.5f);
    return (color & 0xffffff) | faded << 24;
}

template <class Vertex>
void CopyVertices(const std::byte* from, std::byte* to, int count, const Placement& placement, float alpha) {
    const auto* source = reinterpret_cast<const Vertex*>(from);
    auto* target = reinterpret_cast<Vertex*>(to);
    [[maybe_unused]] float scale = 1;
    if constexpr (requires { source->scale; }) scale = placement.Scale();
    for (int i = 0; i < count; i++) {
        target[i] = source[i];
        target[i].point = placement.Point(source[i].point);
        if (alpha < 1) target[i].color = Faded(source[i].color, alpha);
        if constexpr (requires { source->scale; }) target[i].scale *= scale;
    }
}

}  // namespace

Rect Placement::Bounds(const Rect& area) const {
    const Vec2 middle = Point(area.Center());
    const float width = std::abs(x.x * area.width) + std::abs(y.x * area.height);
    const float height = std::abs(x.y * area.width) + std::abs(y.y * area.height);
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

float Placement::Scale() const {
    return std::sqrt(std::abs(x.x * y.y - x.y * y.x));
}

void Batcher::Begin() {
    used_ = 0;
    items_.clear();
}

Batcher::Batch& Batcher::Find(const Device::Call& wanted, const Rect& area) {
    int looks = 0;
    for (std::size_t i = used_; i-- > 0 && looks < farthestLook;) {
        Batch& batch = batches_[i];
        if (SameCall(batch.call, wanted)) return batch;
        looks += static_cast<int>(batch.areas.size());
        if (std::any_of(batch.areas.begin(), batch.areas.end(), [&](const Rect& one) { return one.Overlaps(area); }))
            break;
    }
    if (used_ == batches_.size()) batches_.emplace_back();
    Batch& batch = batches_[used_++];
    batch.call = wanted;
    batch.areas.clear();
    batch.first = batch.last = -1;
    return batch;
}

void Batcher::Add(const Painting& painting, const Placement& placement, float alpha, const PixelRect& clip,
                  const Material* material) {
    for (const Painting::Piece& piece : painting.Pieces()) {
        const Rect area = placement.Bounds(piece.bounds);
        Batch& batch = Find({piece.kind, piece.texture.get(), material, clip, 0, 0}, area);
        batch.areas.push_back(area);
        batch.call.quads += piece.quads;
        const int index = static_cast<int>(items_.size());
        (batch.last < 0 ? batch.first : items_[static_cast<std::size_t>(batch.last)].next) = index;
        batch.last = index;
        items_.push_back({&painting, &piece, placement, alpha, -1});
    }
}

void Batcher::Copy(const Item& item, std::byte* to) {
    const std::byte* from = item.painting->Vertices(*item.piece);
    const int count = item.piece->quads * 4;
    switch (item.piece->kind) {
        case VertexKind::Picture:
            return CopyVertices<PictureVertex>(from, to, count, item.placement, item.alpha);
        case VertexKind::Glyph:
            return CopyVertices<GlyphVertex>(from, to, count, item.placement, item.alpha);
        case VertexKind::Plate:
            return CopyVertices<PlateVertex>(from, to, count, item.placement, item.alpha);
        case VertexKind::Wide:
            return CopyVertices<WideVertex>(from, to, count, item.placement, item.alpha);
    }
}

void Batcher::Draw(const Texture& target, Vec2 space) {
    std::size_t size = 0;
    calls_.clear();
    for (std::size_t i = 0; i < used_; i++) {
        Device::Call call = batches_[i].call;
        call.start = size;
        size += static_cast<std::size_t>(call.quads) * 4 * VertexSize(call.kind);
        calls_.push_back(call);
    }
    if (vertices_.size() < size) vertices_.resize(size);
    for (std::size_t i = 0; i < used_; i++) {
        std::byte* to = vertices_.data() + calls_[i].start;
        for (int at = batches_[i].first; at >= 0;) {
            const Item& item = items_[static_cast<std::size_t>(at)];
            Copy(item, to);
            to += static_cast<std::size_t>(item.piece->quads) * 4 * VertexSize(item.piece->kind);
            at = item.next;
        }
    }
    Device::Draw(target, space, std::span(vertices_.data(), size), calls_);
}

}  // namespace Corvane
