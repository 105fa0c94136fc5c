#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"

namespace Korrund {

// How many boosters of experience the player has, and the two ways to get more.
class PopupXpBooster : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Collector> xpAmount;
    Corvane::Ref<Corvane::Label> watchAdAmount;
    Corvane::Ref<Corvane::Button> shopButton, watchAdButton;
    Corvane::Maybe<Corvane::StateSelector> adRewardState;  // "ready" or "capped"
    PARTS(xpAmount, watchAdAmount, shopButton, watchAdButton, adRewardState)

    Corvane::Signal<> onOpenShop, onWatchAd;

    void SetXpBoostAmount(int amount);  // the first is there at once, later ones are counted to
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
