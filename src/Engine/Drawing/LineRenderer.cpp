/*
 * Builds a flat band of quads along a row of points. Paint() measures the line, finds the sideways
 * direction at each point and walks from cut to cut, while `along` counts how many pictures have
 * passed. PaintBetween() divides each segment wherever a picture ends. Neighbouring segments share
 * a cut, so the band has no gaps.
 */
#include "Engine/Drawing/LineRenderer.h"

#include <algorithm>

#include "Engine/Camera.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Corvane {

void LineRenderer::SetPoints(std::span<const Vec3> points) {
    points_.assign(points.begin(), points.end());
    Repaint();
}

void LineRenderer::SetPoint(std::size_t index, Vec3 point) {
    // All new places up to the index get this point, so a gap holds no zeros.
    if (index >= points_.size()) points_.resize(index + 1, point);
    points_[index] = point;
    Repaint();
}

void LineRenderer::SetWidth(float width) {
    width_ = width;
    Repaint();
}

void LineRenderer::SetSprite(SpritePtr sprite) {
    sprite_ = std::move(sprite);
    Repaint();
}

void LineRenderer::SetTileLength(float length) {
    tileLength_ = length;
    Repaint();
}

void LineRenderer::SetTextureOffset(float offset) {
    offset_ = offset;
    Repaint();
}

void LineRenderer::SetOnGround(bool onGround) {
    onGround_ = onGround;
    Repaint();
}

// A picture that shares its texture with others can't repeat by itself: each time has a quad of its own.
void LineRenderer::PaintBetween(Painter& painter, Cut from, const Cut& to) const {
    static const TexturePtr none;
    const Rect uv = sprite_ ? sprite_->uv : Rect{0, 0, 1, 1};
    // With `along` from 0.25 to 2.5 the quads cover 0.25 to 1, 1 to 2 and 2 to 2.5. Points that
    // coincide have equal values of `along`, so they draw nothing and never reach the division.
    while (from.along < to.along) {
        const float tile = std::floor(from.along), end = std::min(tile + 1, to.along);
        const float part = (end - from.along) / (to.along - from.along);
        const Cut next{from.middle + (to.middle - from.middle) * part, from.side + (to.side - from.side) * part, end};
        const float left = uv.x + (from.along - tile) * uv.width, right = uv.x + (end - tile) * uv.width;
        painter.SpaceQuad(sprite_ ? sprite_->texture : none, {{{from.middle - from.side, {left, uv.y}, {}},
                                                               {from.middle + from.side, {left, uv.Top()}, {}},
                                                               {next.middle + next.side, {right, uv.Top()}, {}},
                                                               {next.middle - next.side, {right, uv.y}, {}}}});
        from = next;
    }
}

void LineRenderer::Paint(Painter& painter) {
    float length = 0;
    for (std::size_t i = 1; i < points_.size(); i++) length += (points_[i] - points_[i - 1]).Length();
    // Also stops lines with fewer than two points, for which size() - 2 below would wrap around,
    // and lengths that are not a number.
    if (!(length > 0) || !std::isfinite(length)) return;
    const Camera* camera = Camera::Seeing(Object());
    const Vec3 into = onGround_ ? Vec3{0, -1, 0} : camera ? camera->Object().Place().World().z : Vec3{0, 0, 1};
    const auto sideOf = [&](std::size_t segment) {
        return Normalized(Cross(into, points_[segment + 1] - points_[segment]));
    };
    // At a bend both segments end on the line that halves it, so that the band keeps its width.
    const auto sideAt = [&](std::size_t point) {
        // The first and last point have one segment only, which then counts as both.
        const Vec3 before = sideOf(point > 0 ? point - 1 : 0), after = sideOf(std::min(point, points_.size() - 2));
        const Vec3 between = Normalized(before + after);
        // The cut grows with the bend: at a right angle the dot product is 0.71, so half the width
        // is multiplied by 1.41. The limit of 0.5 keeps sharp bends from making long spikes, at
        // most doubling it.
        return between * (width_ / 2 / std::max({Dot(between, before), Dot(between, after), 0.5f}));
    };
    constexpr float mostTiles = 1000;
    // Limits the number of quads: a line of 5000 units with a tile length of 2 uses 5 instead.
    const float tile = tileLength_ > 0 ? std::max(tileLength_, length / mostTiles) : length;
    // Only the fraction of the offset matters, since the picture repeats: -0.25 becomes 0.75.
    Cut from{points_[0], sideAt(0), offset_ - std::floor(offset_)};
    for (std::size_t i = 1; i < points_.size(); i++) {
        const Cut to{points_[i], sideAt(i), from.along + (points_[i] - points_[i - 1]).Length() / tile};
        PaintBetween(painter, from, to);
        from = to;
    }
}

ELEMENT(LineRenderer)
    .Like("Renderer")
    .Value("picture", [](LineRenderer& line, const std::string& name) { line.SetSprite(Pictures::Find(name)); })
    .Value("lineWidth", &LineRenderer::SetWidth)
    .Value("tileLength", &LineRenderer::SetTileLength)
    .Value("onGround", &LineRenderer::SetOnGround);

}  // namespace Corvane
