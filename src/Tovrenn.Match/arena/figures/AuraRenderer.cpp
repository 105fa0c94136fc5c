/*
 * Finds the range of an aura through the bearer's entity and paints it on the ground as a ring
 * with circling sprigs. LateUpdate supplies the radius and asks for a repaint each frame, and
 * Paint draws nothing while the radius is 0.
 */
#include "Tovrenn.Match/arena/figures/AuraRenderer.h"

#include <cmath>

#include "Engine/Engine.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

AuraRenderer::AuraRenderer(const FigureRenderer& bearer) : bearer_(bearer) {
    constexpr int onTheGround = -3;
    SetSortingOrder(onTheGround);
    SetMaterial(FigureMaterial());
}

void AuraRenderer::LateUpdate() {
    // The range is looked up only while the radius is 0. Disabled resets it, so a view that is
    // used again reads the range of its new entity.
    if (const MatchEntity* entity = radius_ == 0 ? bearer_.View().GetEntity() : nullptr) {
        const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity->data.staticId);
        if (const GMatchAura* aura = object ? GetAura(*object) : nullptr) ShowRange(aura->useRange);
    }
    Repaint();
}

void AuraRenderer::Paint(Painter& painter) {
    if (radius_ == 0) return;
    const FigureLook& look = bearer_.Look();
    constexpr float drawnRadius = 165, degreesASecond = 12;
    constexpr float wholeField = 20 * pixelsPerCell;  // from this radius on its edge lies outside of the field
    // The ring grows from 60 to 100 percent of its radius with presence: at 0.5, a radius of 165
    // is drawn as 132.
    const float presence = bearer_.Presence(), radius = radius_ * (0.6f + 0.4f * presence);
    PaintPinned(painter, *look.kit->aura, Pin().Scaled(radius / drawnRadius), Untinted(presence));
    if (radius_ > wholeField) return;

    // Counted from the full radius, so the number doesn't change while the ring grows: 240 pixels
    // give 20 sprigs, 18 degrees apart, and 60 pixels give the minimum of 8.
    const int sprigs = std::max(8, static_cast<int>(std::lround(radius_ / 12)));
    const Pin step = Pin().Turned(360 / static_cast<float>(sprigs));
    Vec2 out = Pin().Turned(static_cast<float>(std::fmod(Clock::Time() * degreesASecond, 360))).x;
    for (int i = 0; i < sprigs; i++, out = step.Point(out)) {
        Pin pin{{out.x * radius, out.y * radius * groundSquash}};
        if (!look.sprigStands) {
            // This is the tangent of the squashed circle. Dividing by its length keeps the sprig's
            // size the same all around the ring.
            const Vec2 along{out.y, -out.x * groundSquash};
            pin.x = along / along.Length();
            pin.y = {-pin.x.y, pin.x.x};
        }
        PaintPinned(painter, *look.sprig, pin, Untinted(presence));
    }
}

}  // namespace Korrund
