#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/chests/ChestSlotWidget.h"

namespace Korrund {

// A slot whose chest opens when its timer has run out and its gauge is full of stars. The template StarChestSlot.
class StarChestWidget : public ChestSlotWidget {
public:
    Corvane::Ref<FlyingCounter> stars;  // beside a LimitedCollector
    PARTS_FROM(ChestSlotWidget, stars)

    Corvane::Signal<int> onChange;  // as the stars are counted

    int MaxStars() const { return maxStars_; }
    void SetMaxStars(int maxStars);
    void SetStars(int count);  // more than before fly in from the middle of the screen; else they are there at once

private:
    ChestSlotState StateWhenUnlocked() const override;
    Corvane::LimitedCollector& Gauge() const { return *stars->Object().Get<Corvane::LimitedCollector>(); }

    int maxStars_ = 0;
};

}  // namespace Korrund
