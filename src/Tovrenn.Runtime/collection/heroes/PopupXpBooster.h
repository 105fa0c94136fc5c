#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"

namespace Korrund {

// Shows the player's experience boosters and two ways to get more.
class PopupXpBooster : public AnimatorView {
public:
    Ref<Collector> xpAmount;
    Ref<Label> watchAdAmount;
    Ref<Button> shopButton, watchAdButton;
    Maybe<StateSelector> adRewardState;  // "ready" or "capped"
    PARTS(xpAmount, watchAdAmount, shopButton, watchAdButton, adRewardState)

    Signal<> onOpenShop, onWatchAd;

    void SetXpBoostAmount(int amount);  // the first amount is shown at once, later ones count up
    void SetXpBoostAdRewardAmount(int amount);
    void SetXpBoostAdRewardEnabled(bool enabled) { watchAdButton->Object().SetActive(enabled); }
    void SetXpBoostAdRewardCapped(bool capped);

protected:
    void OnCreated() override;

private:
    std::optional<int> lastXpBoost_;
    Subscriptions clicks_;
};
VIEW(PopupXpBooster);

}  // namespace Korrund
