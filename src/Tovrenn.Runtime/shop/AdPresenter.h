#pragma once

#include <optional>

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Blocks the game while an advertisement runs, and until its reward has arrived.
class PopupAdView : public AnimatorView {
public:
    PopupAdView() { allowBackButton = false; }
};
VIEW(PopupAdView);

// Plays one video for a reward. The advertising service informs the servers that it was watched, and they push the
// reward. Screens use ShowRewardedVideo in Screens.h.
class AdPresenter : public ScreenPresenter<PopupAdView> {
public:
    static constexpr double MaxWaitForReward = 20;  // seconds after the video has closed

    AdPresenter(const ScreenContext& context, std::string placementId, int rewardSlot);

    std::optional<AdRewardedResponse> AdRewardResult;
    std::string AdError;  // message for the player; empty when there is none

private:
    void OnViewOpened() override;
    void OnViewClosed() override;
    Routine WaitForReward();
    void RecordError(const std::string& error) const;

    const std::string placementId_;
    const int rewardSlot_;
    bool isWaiting_ = false, isVideoOpen_ = false, shouldBeRewarded_ = false;
    double closedAt_ = 0;  // real time at which the video was closed
};

}  // namespace Korrund
