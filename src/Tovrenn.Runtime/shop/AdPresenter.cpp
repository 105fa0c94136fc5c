/*
 * Runs video and interstitial advertisements as popups and brings the pushed rewards to whoever
 * waits for them. A video's life is told by signals of AdsManager, which set flags in AdPresenter;
 * the routine WaitForReward polls these flags and ends the popup with a result, an error text or
 * neither. The reward itself comes separately as a push through OnAdRewarded. It goes to the open
 * presenter, or into the shared AdRewards list when none is connected or the placement differs,
 * and other screens collect it there with GetUnhandledAdReward.
 */
#include "Tovrenn.Runtime/shop/AdPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {
namespace {

// State shared by the push handler and the presenters. It has to outlive each popup, since a
// reward may arrive after its popup has closed.
struct AdRewards {
    Signal<const AdRewardedResponse&> onAdRewarded;
    std::vector<AdRewardedResponse> unhandled;  // rewards that arrived when their own video was no longer on the screen
    Signal<> onUnhandled;
    Subscription silence;  // lasts as long as the video, also when its presenter is gone

    void Keep(const AdRewardedResponse& answer) {
        unhandled.push_back(answer);
        // Signals after the answer is in the list, so a listener can fetch it at once with
        // GetUnhandledAdReward.
        onUnhandled();
    }
};

void OnAdRewarded(const AdRewardedResponse& answer) {
    // The item is logged only for a granted reward that names one; the event below is logged for
    // refusals too.
    if (answer.Succeeded() && answer.data.IsItem() && IsSet(answer.data.reward_item))
        AnalyticsManager::LogEvent("reward",
                                   {{AnalyticsManager::ParameterItemId, std::to_string(answer.data.reward_item)},
                                    {AnalyticsManager::ParameterQuantity, answer.data.reward_amount},
                                    {"source", "ads"}});
    AnalyticsManager::LogEvent("reward_video_serverrpc", {{"placement_id", answer.placement_id},
                                                          {"succeed", answer.Succeeded() ? "True" : "False"}});
    AdRewards& rewards = KeptForTheRun<AdRewards>();
    // A connected AdPresenter means that a video popup is open, and it decides whether the answer
    // is its own. Without one the answer would be lost, so it is kept.
    rewards.onAdRewarded.Empty() ? rewards.Keep(answer) : rewards.onAdRewarded(answer);
}
const RPCAttribute adRewarded(Pushes::AdRewarded, OnAdRewarded);

void Report(std::string_view event, const std::string& placement) {
    AnalyticsManager::LogEvent(event, "placement_id", placement);
}

// Pauses the music and resumes it at the next `closed` signal. The subscription is stored outside
// the presenter, because the music would stay paused if the popup went away before the
// advertisement closed.
void SilenceMusicUntil(Signal<>& closed, const ScreenContext& context) {
    const auto& music = context.Music();
    if (!music) return;
    music->PauseMusic();
    KeptForTheRun<AdRewards>().silence = closed.Connect([music] { music->ResumeMusic(); });
}

class InterstitialPresenter : public ScreenPresenter<PopupAdView> {
public:
    InterstitialPresenter(const ScreenContext& context, std::string placementId)
        : ScreenPresenter(context), placementId_(std::move(placementId)) {}

private:
    void OnViewOpened() override {
        // The handlers are connected before the advertisement is requested, so that no signal can
        // come too early for them.
        untilClosed += AdsManager::onIntertitialAdOpenedEvent().Connect([this] {
            SilenceMusicUntil(AdsManager::onIntertitialAdClosedEvent(), Context());
            Report("interstitial_open", placementId_);
        });
        untilClosed += AdsManager::onIntertitialAdClosedEvent().Connect([this] { EndWith("interstitial_closed"); });
        // A failure to show has to end the popup as well, because its view doesn't allow the back
        // button.
        untilClosed += AdsManager::onIntertitialAdShowFailedEvent().Connect([this] { EndWith("interstitial_error"); });
        AdsManager::ShowInterstitialAd(placementId_);
    }
    void EndWith(std::string_view event) {
        Report(event, placementId_);
        Stop();
    }

    const std::string placementId_;
};

}  // namespace

AdPresenter::AdPresenter(const ScreenContext& context, std::string placementId, int rewardSlot)
    : ScreenPresenter(context), placementId_(std::move(placementId)), rewardSlot_(rewardSlot) {}

void AdPresenter::OnViewOpened() {
    untilClosed += KeptForTheRun<AdRewards>().onAdRewarded.Connect([this](const AdRewardedResponse& answer) {
        // An answer for another placement belongs to an earlier video, so it is kept for later and
        // this one goes on waiting.
        if (answer.placement_id != placementId_) return KeptForTheRun<AdRewards>().Keep(answer);
        AdRewardResult = answer;
    });
    untilClosed += AdsManager::onRewardedVideoAdOpenedEvent().Connect([this] {
        SilenceMusicUntil(AdsManager::onRewardedVideoAdClosedEvent(), Context());
        Report("reward_video_open", placementId_);
    });
    untilClosed += AdsManager::onRewardedVideoAdRewardedEvent().Connect([this] {
        shouldBeRewarded_ = true;
        Report("reward_video_paid", placementId_);
    });
    untilClosed += AdsManager::onRewardedVideoAdClosedEvent().Connect([this] {
        Report("reward_video_closed", placementId_);
        // Starts the time limit for the reward. It uses real time and is set before the flag that
        // lets WaitForReward go on.
        closedAt_ = Clock::RealTime();
        isVideoOpen_ = false;
    });
    // The flags must be set before the routine starts, because its first loop would end at once if
    // they were still false.
    isVideoOpen_ = isWaiting_ = true;
    shouldBeRewarded_ = false;
    StartRoutine(WaitForReward());
    AdsManager::ShowRewardedVideoAd(placementId_, {{"chest_slot", std::to_string(rewardSlot_)},
                                                   {"url", Session().loginUrl()},
                                                   {"user_id", Session().playerDoc().loginid},
                                                   {"placement_id", placementId_}});
}

void AdPresenter::OnViewClosed() {
    // Still waiting here means that the view was closed from outside and not by WaitForReward.
    // Clearing the flag also makes the routine leave without a second report.
    if (std::exchange(isWaiting_, false)) RecordError("Disconnect");
}

// Waits in two steps: first until the video has closed, then until the reward has arrived or the
// time is up. If the video closes at 100 s and was paid, the second step gives up at 120 s.
Routine AdPresenter::WaitForReward() {
    while (isVideoOpen_ && isWaiting_) co_await NextFrame();
    // Waits at least one frame after the closing, so that a paid signal that comes just behind the
    // closed signal still counts. An unpaid video ends the loop after that frame.
    do co_await NextFrame();
    while (isWaiting_ && shouldBeRewarded_ && !AdRewardResult && Clock::RealTime() - closedAt_ < MaxWaitForReward);
    // When OnViewClosed was faster, it has already recorded the error, and nothing is left to
    // stop.
    if (!std::exchange(isWaiting_, false)) co_return;

    // A video that was cancelled leaves AdError empty, so ShowRewardedVideo shows no message for
    // it.
    if (!shouldBeRewarded_) {
        RecordError("Cancelled");
    } else if (!AdRewardResult) {
        RecordError("Timeout");
        AdError = Localisation::GetLocaleText("gui", "ad_reward_failure_timeout");
    } else if (!AdRewardResult->Succeeded()) {
        RecordError("Failed to reward");
        AdError = Localisation::GetLocaleText("gui", "ad_reward_failure_internal");
    } else {
        Report("reward_video_rewarded", placementId_);
    }
    Stop();
}

void AdPresenter::RecordError(const std::string& error) const {
    CrashReporter::Log("AdError on placement " + placementId_ + ": " + error);
    AnalyticsManager::LogEvent("reward_video_error", {{"placement_id", placementId_}, {"error", error}});
}

bool IsVideoOffered(const std::string& placement) {
    const std::pair<const char*, const char*> settings[] = {{AdPlacements::BattleTokens, "ad_placement_battletoken"},
                                                            {AdPlacements::XpBoost, "ad_placement_xpbooster"},
                                                            {AdPlacements::FreeCard, "ad_placement_freecard"}};
    // The placement's own setting can only forbid the video. A placement that isn't in the table
    // depends on the general setting and the service alone.
    for (const auto& [own, setting] : settings)
        if (placement == own && !RemoteConfigManager::GetValue<bool>(setting)) return false;
    return RemoteConfigManager::GetValue<bool>("feature_reward_video") && AdsManager::IsRewardVideoAvailable(placement);
}

void ShowRewardedVideo(PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                       std::function<void(const AdRewardedResponse&)> rewarded, VideoOptions options) {
    // An empty function replaces a missing callback, so that it can be called below without a
    // check.
    const auto unrewarded = options.unrewarded ? options.unrewarded : [] {};
    if (context.Session().shopManager()->IsAdPlacementCapped(placement)) {
        FloatingAlert::ShowRefusal("ERROR_NO_MORE_ADS");
        return unrewarded();
    }
    // When the popup has closed, exactly one of three ways is taken: a granted reward goes to
    // `rewarded`, an end without a text goes straight to `unrewarded`, and an error text is shown
    // first, with `unrewarded` following when the message has closed.
    slot.Show(std::make_shared<AdPresenter>(context, placement, options.chestSlot),
              [&slot, context, rewarded = std::move(rewarded), unrewarded](AdPresenter& video) {
                  if (video.AdRewardResult && video.AdRewardResult->Succeeded()) return rewarded(*video.AdRewardResult);
                  if (video.AdError.empty()) return unrewarded();
                  slot.Show(std::make_shared<MessagePresenter>(context.Views(), video.AdError), unrewarded);
              });
}

void ShowInterstitial(PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                      std::function<void()> closed) {
    slot.Show(std::make_shared<InterstitialPresenter>(context, placement), std::move(closed));
}

std::vector<AdRewardedResponse> GetUnhandledAdReward() {
    // Takes the list and leaves an empty one, so no reward is handed out twice.
    return std::exchange(KeptForTheRun<AdRewards>().unhandled, {});
}

Signal<>& OnUnhandledAdReward() {
    return KeptForTheRun<AdRewards>().onUnhandled;
}

}  // namespace Korrund
