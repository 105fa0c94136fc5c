/*
 * Records the path of an object as timed marks and draws it as separate pictures or as one ribbon.
 * Update drops the marks whose age has reached 1. Paint first adds new ones through Follow, then
 * draws what is left. Ages run by the game clock, so a trail stops fading while the time scale is
 * 0.
 */
#include "Engine/Drawing/TrailRenderer.h"

#include <algorithm>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void TrailRenderer::Clear() {
    marks_.clear();
    hasBegun_ = false;
    Repaint();
}

void TrailRenderer::Update() {
    std::erase_if(marks_, [this](const Mark& mark) { return AgeOf(mark) >= 1; });
    Repaint();
}

float TrailRenderer::AgeOf(const Mark& mark) const {
    // Without a positive lifetime every mark counts as expired. With 0.2 seconds, a mark that is
    // 0.05 s old has the age 0.25.
    return seconds > 0 ? static_cast<float>(Clock::Time() - mark.time) / seconds : 1;
}

void TrailRenderer::Follow() {
    const Mark now{Object().Place().Position(), Clock::Time()};
    // The first call after Clear only sets the starting point, so no line leads there from the old
    // place.
    if (!std::exchange(hasBegun_, true)) {
        marks_.push_back(last_ = now);
        return;
    }
    const Mark from = last_;
    const Vec3 way = now.position - from.position;
    // Marks are measured from the last mark, not from the last frame, so a remainder carries over:
    // with spacing 1, a way of 2.5 gives marks at 1 and 2, and 0.5 counts towards the next.
    // Without spacing the loop runs once and marks the present place.
    const float length = way.Length(), step = spacing > 0 ? spacing : length;
    // A step of 0 would never end the loop below.
    if (length < 1e-4f) return;
    for (float gone = step; gone <= length; gone += step)
        marks_.push_back(
            last_ = {from.position + way * (gone / length), from.time + (now.time - from.time) * gone / length});
}

// Adds the mark here, because the object has reached its place in this frame only now.
void TrailRenderer::Paint(Painter& painter) {
    constexpr std::size_t longTrail = 48;
    marks_.reserve(longTrail);
    painter.Reserve(longTrail);
    // Comes before the check for a picture, so the path is recorded without one too.
    Follow();
    if (!sprite) return;
    if (spacing <= 0) return PaintRibbon(painter);
    const Axes camera = Axes::OfCamera(Object());
    // Follow spreads the time since the last mark over the new ones, so some may be expired
    // already.
    for (const Mark& mark : marks_)
        if (const float age = AgeOf(mark); age < 1)
            PaintSprite(painter, *sprite, mark.position, camera * (size + (endSize - size) * age),
                        Color().WithAlpha(1 - age));
}

void TrailRenderer::PaintRibbon(Painter& painter) const {
    const Axes camera = Axes::OfCamera(Object());
    const Rect& uv = sprite->uv;
    const Vec2 foot{uv.Center().x, uv.y}, top{foot.x, uv.Top()};
    Vec3 lastAcross;
    Color lastColor;
    for (std::size_t i = 0; i < marks_.size(); i++) {
        // At both ends the mark stands in for its missing neighbour.
        const Vec3 before = marks_[i ? i - 1 : 0].position, at = marks_[i].position;
        const Vec3 next = marks_[std::min(i + 1, marks_.size() - 1)].position;
        const float age = std::min(AgeOf(marks_[i]), 1.0f);
        const float width = (size + (endSize - size) * age) * sprite->size.y / sprite->pixelsPerUnit;
        const Vec3 across = camera.Towards(next - before).y * (width / 2);
        const Color shade = Color().WithAlpha(1 - age);
        // Each quad starts with the edge that the previous one ended with, so the ribbon has no
        // gaps. The first mark only supplies an edge.
        if (i > 0)
            painter.SpaceQuad(sprite->texture, {{{before - lastAcross, foot, lastColor},
                                                 {before + lastAcross, top, lastColor},
                                                 {at + across, top, shade},
                                                 {at - across, foot, shade}}});
        lastAcross = across;
        lastColor = shade;
    }
}

ELEMENT(TrailRenderer)
    .Like("Renderer")
    .Value("picture", [](TrailRenderer& trail, const std::string& name) { trail.sprite = Pictures::Find(name); })
    .Value("seconds", &TrailRenderer::seconds)
    .Value("spacing", &TrailRenderer::spacing)
    .Value("size", &TrailRenderer::size)
    .Value("endSize", &TrailRenderer::endSize);

}  // namespace Corvane
