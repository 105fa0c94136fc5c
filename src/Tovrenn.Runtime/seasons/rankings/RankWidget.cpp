/*
 * Passes the events of the medal gauge and the button on to the widget's own signals, and sets the
 * gauge's range, the medals shown and the division's picture.
 */
#include "Tovrenn.Runtime/seasons/rankings/RankWidget.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

void RankWidget::Created() {
    Bar().onFull = [this] { onFull(); };
    Bar().onEmpty = [this] { onEmpty(); };
    Bar().onChange = [this](int shown) { onChange(shown); };
    click_ = button->onClick.Connect([this] { onClick(); });
}

void RankWidget::SetDivisionIcon(SpritePtr picture) {
    divisionIcon->SetEnabled(picture != nullptr);
    divisionIcon->SetSprite(std::move(picture));
}

void RankWidget::SetMedalBounds(int minMedals, int maxMedals) {
    maxMedals_ = maxMedals;
    Bar().SetOffset(minMedals);
    Bar().SetLimit(maxMedals < 1 ? LimitedCollector::Unlimited : maxMedals);
}

void RankWidget::SetMedals(int value) {
    // Depends on maxMedals_, so SetMedalBounds has to come first: 0 medals stay hidden while the
    // upper limit is below 1.
    medals->Object().SetActive(value != 0 || maxMedals_ > 0);
    medals->Set(value);
}

ELEMENT(RankWidget);

}  // namespace Korrund
