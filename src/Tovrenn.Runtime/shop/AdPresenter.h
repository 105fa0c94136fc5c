#pragma once

#include <optional>

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Keeps the player from the game while an advertisement runs, and while its reward is on its way.
class PopupAdView : public Corvane::AnimatorView {
public:
    PopupAdView() { allowBackButton = false; }
};
VIEW(PopupAdView);

// One video for a reward. The advertising service tells the servers that it was watched, and they push what it has
// brought. Screens open it through ShowRewardedVideo in Screens.h.
class AdPresenter : public ScreenPresenter<PopupAdView> {
public:
    static constexpr double MaxWaitForReward = 20;  // seconds after the video has closed

    AdPresenter(const ScreenContext& context, std::string placementId, int rewardSlot);

    std::optional<AdRewardedResponse> AdRewardResult;
    std::string AdError;  // for the player; empty when there is nothing to tell him

private:
    void OnViewOpened() override;
    void OnViewClosed() override;
    Corvane::Routine WaitForReward();
    void RecordError(const std::string& error) const;

    const std::string placementId_;
    const int rewardSlot_;
    bool isWaiting_ = false, isVideoOpen_ = false, shouldBeRewarded_ = false;
    double closedAt_ = 0;  // real time
};

}  // namespace Korrund
