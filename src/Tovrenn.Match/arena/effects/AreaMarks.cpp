#include "Tovrenn.Match/arena/effects/AreaMarks.h"

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void AreaMarks::Add(Corvane::Vec3 place, float radius, double impactTime) {
    constexpr std::size_t inACrowdedBattle = 32;
    marks_.reserve(inACrowdedBattle);
    if (radius > 0) marks_.push_back({{place.x, 0, place.z}, radius, Corvane::Clock::Time(), impactTime});
    Repaint();
}

void AreaMarks::Paint(Corvane::Painter& painter) {
    constexpr float drawnRadius = 2, closesBy = 0.7f;
    constexpr double fading = 0.12;  // duration of the fade in seconds
    painter.Reserve(2 * marks_.capacity());
    if (!ring || !closing) return;
    const double now = Corvane::Clock::Time();
    for (const Mark& mark : marks_) {
        const auto alpha =
            static_cast<float>(std::min({(now - mark.start) / fading, 1.0, 1 - (now - mark.impact) / fading}));
        if (alpha <= 0) continue;
        const float progress =
            now < mark.impact ? static_cast<float>((now - mark.start) / (mark.impact - mark.start)) : 1;
        const Corvane::Axes axes = Corvane::Axes::OfGround(Object()) * (mark.radius / drawnRadius);
        const Corvane::Color color = Corvane::Color().WithAlpha(alpha);
        PaintSprite(painter, *ring, mark.place, axes, color);
        PaintSprite(painter, *closing, mark.place, axes * (1 - closesBy * progress), color);
    }
}

ELEMENT(AreaMarks)
    .Like("Renderer")
    .Value("ring", [](AreaMarks& marks, const std::string& name) { marks.ring = Corvane::Pictures::Find(name); })
    .Value("closing", [](AreaMarks& marks, const std::string& name) { marks.closing = Corvane::Pictures::Find(name); });

}  // namespace Korrund
