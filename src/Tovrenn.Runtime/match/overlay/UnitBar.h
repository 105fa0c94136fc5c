#pragma once

#include <optional>

#include "Engine/Drawing/Graphic.h"
#include "Tovrenn.Runtime/match/overlay/OverlayPictures.h"

namespace Korrund {

// The graphic of a UnitInfo. A single object paints everything, because there may be hundreds of them.
class UnitBar : public Graphic {
public:
    // Empty fields aren't shown. Fractions go from 0 to 1.
    struct Look {
        float width = 0, height = 0;
        bool isFramed = false;  // a golden frame, and the health's number on the bar instead of above it
        Color side;
        std::optional<float> health;
        std::optional<unsigned> healthNumber, level;
        float divider = 0;  // distance of the tick marks as a fraction of the bar; 0: no marks
        bool blinks = false, isSilenced = false, alertsRange = false;
        std::optional<float> spawnCooldown, bulletCooldown, dropBuffCooldown;
        bool operator==(const Look&) const = default;
    };

    UnitBar() { raycastTarget = false; }

    const Look& Shown() const { return look_; }
    void Show(const Look& look);
    Rect Area() const;  // area of health, its number, level and lines; empty when nothing is shown
    void Paint(Painter& painter) override;

private:
    Rect Badge(float middle) const;  // of a level without a health bar, or in the frame of one
    float Edge() const;              // thickness of what surrounds the bar
    void PaintHealth(Painter& painter, const Rect& bar) const;
    void PaintLevel(Painter& painter, const Rect& bar) const;

    const OverlayPictures pictures_;
    Look look_;
};

}  // namespace Korrund
