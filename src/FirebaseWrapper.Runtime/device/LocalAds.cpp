#include "FirebaseWrapper.Runtime/device/LocalAds.h"

#include "Engine/Loom.h"
#include "FirebaseWrapper.Runtime/device/AdScreen.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/Send.h"

namespace Corvane {
namespace {

constexpr float loadSeconds = 0.5f, pauseAfterReport = 3;
constexpr int rewardedSeconds = 5, interstitialSeconds = 3;

}  // namespace

void LocalAds::Later(float seconds, std::function<void(LocalAds&)> step) {
    Loom::QueueOnMainThread(
        [weak = std::weak_ptr(self_), step = std::move(step)] {
            if (const auto self = weak.lock()) step(**self);
        },
        seconds);
}

void LocalAds::Init(const std::string&) {
    Later(0, &LocalAds::Started);
}

void LocalAds::Started() {
    started_ = true;
    onInitialized();
    onRewardedVideoAvailable(true);
}

void LocalAds::SetUserId(const std::string&) {}

void LocalAds::ShowRewardedVideo(const std::string&, const Params& serverParams) {
    if (!IsRewardedVideoAvailable()) return onRewardedVideoClosed();
    showing_ = true;
    onRewardedVideoAvailable(false);
    onRewardedVideoOpened();
    AdScreen::Show(rewardedSeconds, [weak = std::weak_ptr(self_), serverParams](bool watched) {
        if (const auto self = weak.lock()) (*self)->RewardedVideoEnded(watched, serverParams);
    });
}

void LocalAds::RewardedVideoEnded(bool watched, const Params& serverParams) {
    if (watched) {
        if (!serverParams.Empty()) Report(ToJson(serverParams));
        onRewardedVideoRewarded();
    }
    showing_ = false;
    onRewardedVideoClosed();
    onRewardedVideoAvailable(true);
}

// Repeated until the servers have heard it: the connection may be away when the video ends.
void LocalAds::Report(const std::string& video) {
    reports_ += Korrund::Send(Korrund::Requests::AdVideoWatched, {video}, [this, video](const Korrund::Verdict& heard) {
        if (!heard) Later(pauseAfterReport, [video](LocalAds& ads) { ads.Report(video); });
    });
}

void LocalAds::LoadInterstitial() {
    if (!std::exchange(loading_, true)) Later(loadSeconds, &LocalAds::Loaded);
}

void LocalAds::Loaded() {
    loading_ = false;
    loaded_ = true;
    onInterstitialReady();
}

void LocalAds::ShowInterstitial(const std::string&) {
    if (showing_ || !std::exchange(loaded_, false)) return onInterstitialShowFailed();
    showing_ = true;
    onInterstitialOpened();
    AdScreen::Show(interstitialSeconds, [weak = std::weak_ptr(self_)](bool) {
        if (const auto self = weak.lock()) (*self)->InterstitialEnded();
    });
}

void LocalAds::InterstitialEnded() {
    showing_ = false;
    onInterstitialClosed();
}

}  // namespace Corvane
