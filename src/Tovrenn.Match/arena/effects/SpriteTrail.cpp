/*
 * Draws a trail from stored snapshots of a sprite's picture and matrix. SetSource starts an empty
 * trail, Update drops old copies and adds new ones, and Paint fades them by age.
 */
#include "Tovrenn.Match/arena/effects/SpriteTrail.h"

#include "Engine/Drawing/SpaceSprites.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void SpriteTrail::SetSource(Ref<SpriteRenderer> source) {
    source_ = std::move(source);
    copies_.clear();
    // The defaults give 4 + 2 = 6 places, enough for the five copies that can be visible at once.
    if (interval > 0) copies_.reserve(static_cast<std::size_t>(seconds / interval) + 2);
    if (source_) lastPlace_ = source_->Object().Place().Position();
}

void SpriteTrail::Update() {
    constexpr float leastWay = 0.15f;
    const double now = Clock::Time();
    // Runs before the source is checked, so a trail still fades out when its source is gone.
    std::erase_if(copies_, [&](const Copy& copy) { return now - copy.time >= seconds; });
    Repaint();
    if (!source_ || !source_->GetSprite() || (!copies_.empty() && now - copies_.back().time < interval)) return;
    Matrix place = source_->ToWorld();
    // A sprite that stands still, or has barely moved, leaves no copies on top of itself.
    if ((place.origin - lastPlace_).Length() < leastWay) return;
    lastPlace_ = place.origin;
    if (source_->FlipX()) place.x = place.x * -1;
    copies_.push_back({source_->GetSprite(), place, now});
}

void SpriteTrail::Paint(Painter& painter) {
    painter.Reserve(copies_.capacity());
    for (const Copy& copy : copies_) {
        const float age = static_cast<float>(Clock::Time() - copy.time) / seconds;
        PaintSprite(painter, *copy.sprite, copy.place.origin, {copy.place.x, copy.place.y}, Color().WithAlpha(1 - age));
    }
}

ELEMENT(SpriteTrail).Like("Renderer").Value("interval", &SpriteTrail::interval).Value("seconds", &SpriteTrail::seconds);

}  // namespace Korrund
