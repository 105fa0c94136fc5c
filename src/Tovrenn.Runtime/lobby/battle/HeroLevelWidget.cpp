/*
 * Shows a hero's level, experience and booster. SetHeroLevelData starts a flight for gained
 * experience, and the last flight to land shows the newest data and calls the waiting callbacks.
 */
#include "Tovrenn.Runtime/lobby/battle/HeroLevelWidget.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

ELEMENT(HeroLevelWidget);

void HeroLevelWidget::SetHeroLevelData(const HeroLevelData& data, std::function<void()> shown) {
    const bool isSameHero = data_ && data_->heroId == data.heroId;
    const int rise = isSameHero ? data.xp - data_->xp : 0;
    data_ = data;
    // From 120 to 150 experience, 30 fly in; an unchanged update during that flight waits too.
    if (rise > 0 || (isSameHero && flights_ > 0)) {
        if (shown) callbacks_.push_back(std::move(shown));
    } else {
        ShowData();
        if (shown) shown();
    }
    if (rise <= 0) return;
    flights_++;
    heroXp->Fly(rise, [widget = Ref<HeroLevelWidget>(this)] {
        if (widget) widget->OnCollected();
    });
}

void HeroLevelWidget::ShowData() {
    heroLevel->SetText(std::to_string(data_->level + 1));
    heroXp->Object().Get<LimitedCollector>()->SetLimit(data_->xpLimit);
    heroXp->JumpTo(data_->xp);
    booster->SetTimes(data_->xpBoostEndTime, data_->xpBoostResetTime);
}

void HeroLevelWidget::OnCollected() {
    if (--flights_ > 0) return;
    ShowData();
    // Emptied before the calls, so that a callback may queue a new one.
    for (const auto& shown : std::exchange(callbacks_, {})) shown();
}

}  // namespace Korrund
