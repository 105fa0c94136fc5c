/*
 * Shows the booster amounts and passes the two buttons on as signals, leaving shop and ad to the
 * listener.
 */
#include "Tovrenn.Runtime/collection/heroes/PopupXpBooster.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Text/FromTheLeft.h"
#include "base/Format.h"

namespace Korrund {

void PopupXpBooster::OnCreated() {
    clicks_ += shopButton->onClick.Connect([this] { onOpenShop(); });
    clicks_ += watchAdButton->onClick.Connect([this] { onWatchAd(); });
}

void PopupXpBooster::SetXpBoostAmount(int amount) {
    // The exchange stores the new amount and returns the old one. After 3, an amount of 5 collects
    // 2; the first call finds nothing and shows its value directly.
    if (const std::optional<int> last = std::exchange(lastXpBoost_, amount))
        xpAmount->Collect(amount - *last);
    else
        xpAmount->ShowValue(amount);
}

void PopupXpBooster::SetXpBoostAdRewardAmount(int amount) {
    watchAdAmount->SetText(FromTheLeft(Format("+{0}", amount)));
}

void PopupXpBooster::SetXpBoostAdRewardCapped(bool capped) {
    // The state selector is optional.
    if (adRewardState) adRewardState->SetState(capped ? "capped" : "ready");
}

FAKE_PRESENTER(PopupXpBooster, [](PopupXpBooster& view) {
    view.SetXpBoostAmount(3);
    view.SetXpBoostAdRewardAmount(1);
})

}  // namespace Korrund
