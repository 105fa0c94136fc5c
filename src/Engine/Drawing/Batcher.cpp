/*
 * Sorts painted pieces into few draw calls and sends their transformed vertices to the device.
 * Begin() starts a frame, Add() takes the elements in drawing order, and Draw() does the copying
 * and drawing. Add() only notes which batch a piece belongs to: the items of a batch form a list
 * linked by indices into `items_`. Draw() walks these lists batch by batch, so the vertices of a
 * call lie together however mixed the pieces came in.
 */
#include "Engine/Drawing/Batcher.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Corvane {
namespace {

// After that many comparisons, a batch counts as covering its whole bounding box. The world has few materials and very
// many pieces, an interface many materials and few pieces.
constexpr std::size_t mostLooks = 4000, mostLooksInWorld = 24;

// Vertices go to the device in pieces that stay in the processor's cache: those of a large battle are megabytes.
constexpr std::size_t bytesAtOnce = 64 * 1024;

// Index of the texture among those of the call, or the index that it would get; -1 when the call has no room for it.
int PageIn(const Device::Call& call, const Texture* texture) {
    for (int page = 0; page < call.pages; page++)
        if (call.textures[static_cast<std::size_t>(page)] == texture) return page;
    // Only world calls take further textures, and only if their material allows it. A result equal
    // to `pages` means that the texture is new to the call, and Add() then enters it.
    const bool takesMore = call.kind == VertexKind::World && (!call.material || call.material->TakesPages());
    return takesMore && call.pages < Device::MostPages ? call.pages : -1;
}

bool Joins(const Device::Call& call, const Device::Call& wanted) {
    if (call.kind != wanted.kind || call.clip != wanted.clip || call.toPixels != wanted.toPixels) return false;
    const Material *a = call.material, *b = wanted.material;
    // Different material objects with equal contents can share a call, whereas `toPixels` above is
    // compared by address.
    return (a == b || (a && b && *a == *b)) && PageIn(call, wanted.textures[0]) >= 0;
}

// Alpha sits in the upper eight bits and is rounded: 255 at one half gives 127.5 + 0.5 = 128. The
// color bits stay as they are. `alpha` must lie between 0 and 1, or the result leaves its eight
// bits.
PackedColor Faded(PackedColor color, float alpha) {
    const auto faded = static_cast<PackedColor>(static_cast<float>(color >> 24) * alpha + 0.5f);
    return (color & 0xffffff) | faded << 24;
}

template <class Vertex>
void CopyVertices(const std::byte* from, std::byte* to, int count, const ScreenPlace& placement, float alpha) {
    const auto* source = reinterpret_cast<const Vertex*>(from);
    auto* target = reinterpret_cast<Vertex*>(to);
    [[maybe_unused]] float scale = 1;
    // Decided at compile time: only vertex types with a `scale` member have it adapted to the size
    // on the screen.
    if constexpr (requires { source->scale; }) scale = placement.Scale();
    for (int i = 0; i < count; i++) {
        target[i] = source[i];
        target[i].point = placement.Point(source[i].point);
        if (alpha < 1) target[i].color = Faded(source[i].color, alpha);
        if constexpr (requires { source->scale; }) target[i].scale *= scale;
    }
}

// Values and texture index are written into each vertex, because pieces that differ in them can
// share one call.
void CopyWorldVertices(const std::byte* from, std::byte* to, int count, const Batcher::Element& element, int page) {
    const auto* source = reinterpret_cast<const WorldVertex*>(from);
    auto* target = reinterpret_cast<Device::WorldVertex*>(to);
    const Matrix toWorld = *element.toWorld;
    const Color color = element.color;
    for (int i = 0; i < count; i++) {
        target[i].point = toWorld.Point(source[i].point);
        target[i].uv = source[i].uv;
        target[i].color = source[i].color * color;
        target[i].values = *element.values;
        target[i].page = static_cast<float>(page);
    }
}

// Draw() uses this size both for the start of each call and for the bytes copied, so the two
// always agree.
std::size_t SizeOnDevice(VertexKind kind, int quads) {
    return static_cast<std::size_t>(quads) * 4 * Device::VertexSize(kind);
}

}  // namespace

Rect ScreenPlace::Bounds(const Rect& area) const {
    const Vec2 middle = Point(area.Center());
    // Each side adds its share along both screen axes. After a quarter turn, x = (0, 1) and y =
    // (-1, 0), an area of 100 by 20 gets width 0 + 20 and height 100 + 0. The absolute values take
    // care of mirroring.
    const float width = std::abs(x.x * area.width) + std::abs(y.x * area.height);
    const float height = std::abs(x.y * area.width) + std::abs(y.y * area.height);
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

float ScreenPlace::Scale() const {
    // The determinant is the factor for areas, so its root is a mean factor for lengths: 2 across
    // and 8 up give 4.
    return std::sqrt(std::abs(x.x * y.y - x.y * y.x));
}

void Batcher::Begin() {
    used_ = 0;
    elements_.clear();
    items_.clear();
}

bool Batcher::Batch::Covers(const Rect& area, std::size_t looks) const {
    if (!bounds.Overlaps(area)) return false;
    // With more areas than `looks`, overlapping the bounding box is enough. This may cost an extra
    // call but can't spoil the order.
    return areas.size() > looks ||
           std::any_of(areas.rbegin(), areas.rend(), [&](const Rect& one) { return one.Overlaps(area); });
}

// The last batch that the element can join, unless something drawn since then overlaps it.
Batcher::Batch& Batcher::Find(const Device::Call& wanted, const Rect& area) {
    // Searches backward from the newest batch. Joining an earlier batch means being drawn before
    // all later ones, so an overlap with one of these would put the piece beneath what it should
    // cover.
    const auto last = std::make_reverse_iterator(batches_.begin() + static_cast<std::ptrdiff_t>(used_));
    const auto found = std::find_if(last, batches_.rend(), [&](const Batch& one) { return Joins(one.call, wanted); });
    const std::size_t looks = wanted.kind == VertexKind::World ? mostLooksInWorld : mostLooks;
    if (found != batches_.rend() &&
        std::none_of(last, found, [&](const Batch& one) { return one.Covers(area, looks); }))
        return *found;
    if (used_ == batches_.size()) batches_.emplace_back();
    // A reused batch still holds the contents of an earlier frame, so each member is set anew. The
    // returned reference is good until the next Find(), which may enlarge the vector.
    Batch& batch = batches_[used_++];
    batch.call = wanted;
    batch.areas.clear();
    batch.bounds = {};
    batch.first = batch.last = -1;
    return batch;
}

void Batcher::Add(const Element& element) {
    for (const Painting::Piece& piece : element.painting->Pieces()) {
        const bool inWorld = piece.kind == VertexKind::World;
        const Rect area = inWorld ? element.shown : element.place->Bounds(piece.bounds);
        const Texture* texture = piece.texture.get();
        // A piece without a texture of its own takes the main texture of the element's material.
        if (!texture && element.material) texture = element.material->GetTexture("_MainTex").get();
        Batch& batch = Find({.kind = piece.kind,
                             .textures = {texture},
                             .material = element.material,
                             .toPixels = inWorld ? element.toPixels : nullptr,
                             .clip = element.clip},
                            area);
        const int page = PageIn(batch.call, texture);
        if (page == batch.call.pages) batch.call.textures[static_cast<std::size_t>(batch.call.pages++)] = texture;
        batch.areas.push_back(area);
        batch.bounds = Union(batch.bounds, area);
        batch.call.quads += piece.quads;
        // Appends to the batch's list: the first piece becomes `first`, a later one the `next` of
        // its predecessor. If pieces 0, 1, 2 go to batches A, B, A, then A holds 0 and 2, B holds
        // 1.
        const int index = static_cast<int>(items_.size());
        (batch.last < 0 ? batch.first : items_[static_cast<std::size_t>(batch.last)].next) = index;
        batch.last = index;
        // The element is stored only after the loop, so the present size of `elements_` is its
        // future index.
        items_.push_back({&piece, static_cast<int>(elements_.size()), page, -1});
    }
    elements_.push_back(element);
}

void Batcher::Copy(const Item& item, std::byte* to) const {
    const Element& element = elements_[static_cast<std::size_t>(item.element)];
    const std::byte* from = element.painting->Vertices(*item.piece);
    const int count = item.piece->quads * 4;
    // Zeroed vertices all fall on one point and cover no pixel, while the bytes still fill the
    // space counted for the call.
    if (element.isLeftOut) {
        std::fill_n(to, SizeOnDevice(item.piece->kind, item.piece->quads), std::byte());
        return;
    }
    switch (item.piece->kind) {
        case VertexKind::Picture:
            return CopyVertices<PictureVertex>(from, to, count, *element.place, element.alpha);
        case VertexKind::Glyph:
            return CopyVertices<GlyphVertex>(from, to, count, *element.place, element.alpha);
        case VertexKind::Plate:
            return CopyVertices<PlateVertex>(from, to, count, *element.place, element.alpha);
        case VertexKind::Wide:
            return CopyVertices<WideVertex>(from, to, count, *element.place, element.alpha);
        case VertexKind::World:
            return CopyWorldVertices(from, to, count, element, item.page);
    }
}

void Batcher::Draw(const Texture& target, Vec2 space) {
    std::size_t size = 0;
    calls_.clear();
    // The start of each call, in bytes, follows from the sizes before it: calls of 400 and 600
    // bytes start at 0 and 400. The sum is needed before the first upload, to make room on the
    // device.
    for (std::size_t i = 0; i < used_; i++) {
        Device::Call call = batches_[i].call;
        call.start = size;
        size += SizeOnDevice(call.kind, call.quads);
        calls_.push_back(call);
    }
    if (calls_.empty()) return;
    Device::MakeRoom(size);
    std::size_t sent = 0, filled = 0;
    // Sends what has gathered and counts it, so the next upload continues right behind. One call
    // may be spread over several uploads, since these follow the same order as the starts above.
    const auto send = [&] {
        Device::Upload(sent, std::span(vertices_.data(), filled));
        sent += std::exchange(filled, 0);
    };
    for (std::size_t i = 0; i < used_; i++)
        for (int at = batches_[i].first; at >= 0;) {
            const Item& item = items_[static_cast<std::size_t>(at)];
            const std::size_t bytes = SizeOnDevice(item.piece->kind, item.piece->quads);
            // The buffer is sent before it grows, as its contents are then no longer needed. It
            // starts empty, gets `bytesAtOnce` with the first piece and grows beyond that only for
            // a single larger piece.
            if (filled + bytes > vertices_.size()) {
                send();
                vertices_.resize(std::max({vertices_.size(), bytes, bytesAtOnce}));
            }
            Copy(item, vertices_.data() + filled);
            filled += bytes;
            at = item.next;
        }
    // The last, partly filled buffer has to be on the device before the calls are drawn.
    send();
    Device::Draw(target, space, calls_);
}

}  // namespace Corvane
