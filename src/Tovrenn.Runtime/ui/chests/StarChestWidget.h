#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/chests/ChestSlotWidget.h"

namespace Korrund {

// A slot whose chest can be opened when its timer has ended and its gauge is full of stars. The template StarChestSlot.
class StarChestWidget : public ChestSlotWidget {
public:
    Ref<FlyingCounter> stars;  // on the same object as a LimitedCollector
    PARTS_FROM(ChestSlotWidget, stars)

    Signal<int> onChange;  // sent for each value while the stars are counted

    int MaxStars() const { return maxStars_; }
    void SetMaxStars(int maxStars);
    void SetStars(int count);  // an increase flies in from the middle of the screen; other changes are shown at once

private:
    ChestSlotState StateWhenUnlocked() const override;
    LimitedCollector& Gauge() const { return *stars->Object().Get<LimitedCollector>(); }

    int maxStars_ = 0;
};

}  // namespace Korrund
