#include "FirebaseWrapper.Runtime/device/LocalAds.h"

#include "Engine/Loom.h"
#include "FirebaseWrapper.Runtime/device/AdScreen.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/Send.h"

namespace Corvane {
namespace {

constexpr float loadSeconds = 0.5f;
constexpr int rewardedSeconds = 5, interstitialSeconds = 3;

}  // namespace

void LocalAds::Later(float seconds, void (LocalAds::*step)()) {
    Loom::QueueOnMainThread(
        [weak = std::weak_ptr(self_), step] {
            if (const auto self = weak.lock()) ((*self)->*step)();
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
        if (!serverParams.Empty()) Korrund::Send(Korrund::Requests::AdVideoWatched, {ToJson(serverParams)});
        onRewardedVideoRewarded();
    }
    showing_ = false;
    onRewardedVideoClosed();
    onRewardedVideoAvailable(true);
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
