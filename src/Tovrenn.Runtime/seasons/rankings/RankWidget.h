#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"

namespace Korrund {

// A league's emblem with a gauge of medals: the template RankBar. New medals fly in, lost ones are counted down.
class RankWidget : public Corvane::Component {
public:
    Corvane::Signal<> onFull, onEmpty, onClick;
    Corvane::Signal<int> onChange;  // sent for each displayed value

    Corvane::Ref<Corvane::Button> button;
    Corvane::Ref<FlyingCounter> medals;
    Corvane::Ref<Corvane::Image> leagueIcon, divisionIcon;
    PARTS(button, medals, leagueIcon, divisionIcon)

    void SetDivisionIcon(Corvane::SpritePtr picture);
    void SetMedalBounds(int minMedals, int maxMedals);  // maxMedals < 1: there is no upper limit
    void SetMedals(int value);

    void Created();

private:
    Corvane::LimitedCollector& Bar() const { return *medals->Object().Get<Corvane::LimitedCollector>(); }

    int maxMedals_ = 0;
    Corvane::Subscription click_;
};

}  // namespace Korrund
