#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"

namespace Korrund {

// Shows the player's experience boosters and two ways to get more.
class PopupXpBooster : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Collector> xpAmount;
    Corvane::Ref<Corvane::Label> watchAdAmount;
    Corvane::Ref<Corvane::Button> shopButton, watchAdButton;
    Corvane::Maybe<Corvane::StateSelector> adRewardState;  // "ready" or "capped"
    PARTS(xpAmount, watchAdAmount, shopButton, watchAdButton, adRewardState)

    Corvane::Signal<> onOpenShop, onWatchAd;

    void SetXpBoostAmount(int amount);  // the first amount is shown at once, later ones count up
    void SetXpBoostAdRewardAmount(int amount);
    void SetXpBoostAdRewardEnabled(bool enabled) { watchAdButton->Object().SetActive(enabled); }
    void SetXpBoostAdRewardCapped(bool capped);

protected:
    void OnCreated() override;

private:
    std::optional<int> lastXpBoost_;
    Corvane::Subscriptions clicks_;
};
VIEW(PopupXpBooster);

}  // namespace Korrund
