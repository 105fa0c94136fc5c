#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

namespace Korrund {

// A league's emblem with a gauge of medals: the template RankBar. New medals fly in, lost ones are counted down.
class RankWidget : public Component {
public:
    Signal<> onFull, onEmpty, onClick;
    Signal<int> onChange;  // sent for each displayed value

    Ref<Button> button;
    Ref<FlyingCounter> medals;
    Ref<Image> leagueIcon, divisionIcon;
    PARTS(button, medals, leagueIcon, divisionIcon)

    void SetDivisionIcon(SpritePtr picture);
    void SetMedalBounds(int minMedals, int maxMedals);  // maxMedals < 1: there is no upper limit
    void SetMedals(int value);

    void Created();

private:
    LimitedCollector& Bar() const { return *medals->Object().Get<LimitedCollector>(); }

    int maxMedals_ = 0;
    Subscription click_;
};

}  // namespace Korrund
