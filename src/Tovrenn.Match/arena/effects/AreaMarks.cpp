/*
 * Draws warning marks on the ground for hits that are about to land. Add stores a start and an
 * impact time, and Paint derives the fading and the closing of each mark from the clock, so no
 * state has to be advanced between frames. Faded marks are skipped and stay in the list until
 * Disabled clears it.
 */
#include "Tovrenn.Match/arena/effects/AreaMarks.h"

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void AreaMarks::Add(Vec3 place, float radius, double impactTime) {
    constexpr std::size_t inACrowdedBattle = 32;
    marks_.reserve(inACrowdedBattle);
    if (radius > 0) marks_.push_back({{place.x, 0, place.z}, radius, Clock::Time(), impactTime});
    Repaint();
}

void AreaMarks::Paint(Painter& painter) {
    constexpr float drawnRadius = 2, closesBy = 0.7f;
    constexpr double fading = 0.12;  // duration of the fade in seconds
    painter.Reserve(2 * marks_.capacity());
    if (!ring || !closing) return;
    const double now = Clock::Time();
    for (const Mark& mark : marks_) {
        // The smallest term wins: 0.06 seconds after the start alpha is 0.5, then 1 until the
        // impact, and 0.12 seconds after that 0.
        const auto alpha =
            static_cast<float>(std::min({(now - mark.start) / fading, 1.0, 1 - (now - mark.impact) / fading}));
        if (alpha <= 0) continue;
        // The comparison also keeps the divisor above zero, as start is never later than now.
        const float progress =
            now < mark.impact ? static_cast<float>((now - mark.start) / (mark.impact - mark.start)) : 1;
        const Axes axes = Axes::OfGround(Object()) * (mark.radius / drawnRadius);
        const Color color = Color().WithAlpha(alpha);
        PaintSprite(painter, *ring, mark.place, axes, color);
        // Shrinks from full size to 0.3 of it at the impact.
        PaintSprite(painter, *closing, mark.place, axes * (1 - closesBy * progress), color);
    }
}

ELEMENT(AreaMarks)
    .Like("Renderer")
    .Value("ring", [](AreaMarks& marks, const std::string& name) { marks.ring = Pictures::Find(name); })
    .Value("closing", [](AreaMarks& marks, const std::string& name) { marks.closing = Pictures::Find(name); });

}  // namespace Korrund
