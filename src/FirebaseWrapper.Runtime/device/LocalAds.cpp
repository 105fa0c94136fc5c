/*
 * Plays the part of an advertising network with timers and AdScreen, and sends the same signals
 * for loading, opening, closing and rewards. Both kinds of video share showing_, so only one can
 * be on the screen. Watched rewarded videos go through a list that is kept in the preferences, and
 * Report() works it off one request at a time.
 */
#include "FirebaseWrapper.Runtime/device/LocalAds.h"

#include <algorithm>

#include "Engine/Loom.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/device/AdScreen.h"
#include "FirebaseWrapper.Runtime/device/LocalId.h"
#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/Send.h"
#include "base/DebugLogger.h"
#include "base/Json.h"

namespace Corvane {
namespace {

constexpr float loadSeconds = 0.5f, pauseAfterReport = 3;
constexpr int rewardedSeconds = 5, interstitialSeconds = 3;
constexpr std::string_view unreportedVideos = "UNREPORTED_VIDEOS";

}  // namespace

RECORD(LocalAds::WatchedVideo)

void LocalAds::Later(float seconds, std::function<void(LocalAds&)> step) {
    Loom::QueueOnMainThread(
        [weak = std::weak_ptr(self_), step = std::move(step)] {
            if (const auto self = weak.lock()) step(**self);
        },
        seconds);
}

void LocalAds::Init(const std::string&) {
    Guarded([this] {
        const std::string kept = Preferences::GetText(unreportedVideos);
        if (!kept.empty()) unreported_ = FromJson<std::vector<WatchedVideo>>(kept);
    });
    Later(0, &LocalAds::Started);
}

void LocalAds::Started() {
    started_ = true;
    onInitialized();
    onRewardedVideoAvailable(true);
}

void LocalAds::SetUserId(const std::string& userId) {
    user_ = userId;
    Report();
}

void LocalAds::ShowRewardedVideo(const std::string&, const Params& serverParams) {
    // A request that comes before Started() or during another video ends at once with the closing
    // signal and no reward, so the caller isn't left waiting.
    if (!IsRewardedVideoAvailable()) return onRewardedVideoClosed();
    showing_ = true;
    onRewardedVideoAvailable(false);
    onRewardedVideoOpened();
    // The parameters are copied into the callback, because the caller's reference may be gone when
    // the countdown ends.
    AdScreen::Show(rewardedSeconds, [weak = std::weak_ptr(self_), serverParams](bool watched) {
        if (const auto self = weak.lock()) (*self)->RewardedVideoEnded(watched, serverParams);
    });
}

void LocalAds::RewardedVideoEnded(bool watched, const Params& serverParams) {
    if (watched) {
        // Without parameters there is nothing to tell the servers, but the reward signal below is
        // still sent.
        if (!serverParams.Empty()) {
            Params report = serverParams;
            unreported_.push_back({user_, RawJson{ToJson(report.Set("event_id", RandomId()))}});
            // Stored before it is sent, so the report survives if the game ends before the answer.
            KeepReports();
            Report();
        }
        onRewardedVideoRewarded();
    }
    // Cleared before the signals, so a handler that asks for the next video finds it available.
    showing_ = false;
    onRewardedVideoClosed();
    onRewardedVideoAvailable(true);
}

// Repeated until the servers have heard it, also at the next start: the connection may be away when the video ends. By
// the event's id they know a report that they have had.
void LocalAds::Report() {
    // Picks this user's oldest report. Those of other users stay in the list until SetUserId()
    // names them again.
    const auto video = std::ranges::find(unreported_, user_, &WatchedVideo::user);
    if (reporting_ || video == unreported_.end()) return;
    reporting_ = true;
    report_ =
        Korrund::Send(Korrund::Requests::AdVideoWatched, video->report,
                      [this, text = video->report.text](const Korrund::Verdict& heard) {
                          const auto goOn = [](LocalAds& ads) {
                              ads.reporting_ = false;
                              ads.Report();
                          };
                          // The report is still in the list, so after the pause the same one is
                          // sent again.
                          if (!heard) return Later(pauseAfterReport, goOn);
                          // Found by its text, not by the iterator above, which is no longer valid
                          // if the list has grown meanwhile. The event_id in each text keeps two
                          // otherwise equal reports apart.
                          std::erase_if(unreported_, [&](const WatchedVideo& one) { return one.report.text == text; });
                          KeepReports();
                          Later(0, goOn);
                      });
}

void LocalAds::KeepReports() const {
    Preferences::SetText(unreportedVideos, ToJson(unreported_));
    Preferences::Save();
}

void LocalAds::LoadInterstitial() {
    // Calls during a load are ignored, so one load has one timer and one ready signal.
    if (!std::exchange(loading_, true)) Later(loadSeconds, &LocalAds::Loaded);
}

void LocalAds::Loaded() {
    loading_ = false;
    loaded_ = true;
    onInterstitialReady();
}

void LocalAds::ShowInterstitial(const std::string&) {
    // One load pays for one showing: the exchange uses it up. If another video is on the screen,
    // the exchange isn't reached and the loaded one remains for later.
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
