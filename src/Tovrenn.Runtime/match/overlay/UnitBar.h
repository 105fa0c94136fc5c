#pragma once

#include <optional>

#include "Engine/Drawing/Graphic.h"
#include "Tovrenn.Runtime/match/overlay/OverlayPictures.h"

namespace Korrund {

// How a UnitInfo looks: one graphic that paints all of it, since there may be hundreds.
class UnitBar : public Corvane::Graphic {
public:
    // What is empty isn't shown. Parts go from 0 to 1.
    struct Look {
        float width = 0;
        Corvane::Color side;
        std::optional<float> health;
        std::optional<unsigned> healthNumber, level;
        float divider = 0;  // the part of the bar from one tick mark to the next; 0: none
        bool blinks = false, isSilenced = false, alertsRange = false;
        std::optional<float> spawnCooldown, bulletCooldown, dropBuffCooldown;
        bool operator==(const Look&) const = default;
    };

    UnitBar() { raycastTarget = false; }

    const Look& Shown() const { return look_; }
    void Show(const Look& look);
    Corvane::Rect Area() const;  // of health, level and lines; empty when none is shown
    void Paint(Corvane::Painter& painter) override;

private:
    float BarHeight() const { return look_.width >= 80 ? 13.0f : 9.0f; }
    void PaintHealth(Corvane::Painter& painter, const Corvane::Rect& bar) const;

    const OverlayPictures pictures_;
    Look look_;
};

}  // namespace Korrund
