/*
 * Draws a beam between two objects as a chain of corners. Paint has FindCorners lay out the chain,
 * which is straight, a moving wave or a random zigzag, and then strokes the same corners three
 * times from wide to narrow, so that each stroke leaves a rim of the one before.
 */
#include "Tovrenn.Match/arena/effects/BeamRenderer.h"

#include <numbers>
#include <random>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/Random.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Korrund {

void BeamRenderer::FindCorners() {
    constexpr double changeEvery = 0.05;
    constexpr float waveCorners = 6;
    const double now = Clock::Time();
    // The generator restarts from the stored seed in each call, so a random zigzag keeps its
    // offsets for 0.05 seconds.
    if (now >= nextChange_) seed_ = Random::Number(), nextChange_ = now + changeEvery;
    std::minstd_rand dice(seed_);

    const Vec3 from = Object().Place().Position(), way = to->Place().Position() - from;
    const Axes along = Axes::OfCamera(Object()).Towards(way);
    // Counts segments: a length of 4.7 with a step of 0.47 gives 10, thus nine corners between the
    // ends. The minimum of 3 keeps a short beam from looking straight.
    const int count = zigzag > 0 ? std::max(3, static_cast<int>(std::lround(Dot(way, along.x) / step))) : 1;
    corners_.assign(1, from);
    for (int i = 1; i < count; i++) {
        // With a flow, six corners make one wave, and the clock moves it towards the far end if
        // the flow is positive. Otherwise corners alternate between the sides, and an odd or even
        // seed decides which side comes first.
        const float aside = flow != 0
                                ? static_cast<float>(std::sin((i / waveCorners - now * flow) * 2 * std::numbers::pi))
                                : ((i + seed_) % 2 ? 1 : -1) * std::uniform_real_distribution(0.6f, 1.3f)(dice);
        corners_.push_back(from + way * (static_cast<float>(i) / static_cast<float>(count)) +
                           along.y * (zigzag * aside));
    }
    corners_.push_back(from + way);
}

void BeamRenderer::Stroke(Painter& painter, float strokeWidth, Color color) const {
    const Axes camera = Axes::OfCamera(Object());
    const Rect& uv = dot->uv;
    const Vec2 foot{uv.Center().x, uv.y}, top{foot.x, uv.Top()};
    for (std::size_t i = 0; i < corners_.size(); i++) {
        const Vec3 at = corners_[i];
        // A dot as high as the stroke is wide rounds the joint; the quad below joins it to the
        // corner before, using the dot's middle column as its cross-section.
        PaintSprite(painter, *dot, at, camera * (strokeWidth * dot->pixelsPerUnit / dot->size.y), color);
        if (i == 0) continue;
        const Vec3 before = corners_[i - 1], across = camera.Towards(at - before).y * (strokeWidth / 2);
        painter.SpaceQuad(dot->texture, {{{before - across, foot, color},
                                          {before + across, top, color},
                                          {at + across, top, color},
                                          {at - across, foot, color}}});
    }
}

void BeamRenderer::Paint(Painter& painter) {
    constexpr Color ink = Color::FromHex(0x0a1f2cff);
    constexpr float inkEdges = 0.13f, bodyWidth = 0.18f, coreWidth = 0.085f;
    if (!to || !dot) return;
    constexpr float longBeam = 9;  // length of a long beam in world units
    constexpr std::size_t quadsOfACorner = 6;
    // Room for 19 corners at the default step, each with a dot and a segment in three strokes,
    // hence six quads.
    corners_.reserve(zigzag > 0 ? static_cast<std::size_t>(longBeam / step) : 2);
    painter.Reserve(corners_.capacity() * quadsOfACorner);
    FindCorners();
    const float scale = width + (hotWidth - width) * heat;
    // The ink's extra width isn't scaled, so the outline is 0.065 wide on either side of a hot
    // beam too.
    Stroke(painter, bodyWidth * scale + inkEdges, ink);
    Stroke(painter, bodyWidth * scale, body);
    Stroke(painter, coreWidth * scale, core);
}

// "thick" sets both widths, so it overwrites a "thickWhenHot" that was applied before it.
ELEMENT(BeamRenderer)
    .Like("Renderer")
    .Value("to", &BeamRenderer::to)
    .Value("dot", [](BeamRenderer& beam, const std::string& name) { beam.dot = Pictures::Find(name); })
    .Value("body", &BeamRenderer::body)
    .Value("core", &BeamRenderer::core)
    .Value("thick", [](BeamRenderer& beam, float times) { beam.width = beam.hotWidth = times; })
    .Value("thickWhenHot", &BeamRenderer::hotWidth)
    .Value("zigzag", &BeamRenderer::zigzag)
    .Value("step", &BeamRenderer::step)
    .Value("flow", &BeamRenderer::flow);

}  // namespace Korrund
