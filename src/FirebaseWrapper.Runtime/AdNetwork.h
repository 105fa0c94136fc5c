#pragma once

#include <string>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

// An advertising network, as AdsManager uses it. Its events are sent on the main thread.
class AdNetwork {
public:
    virtual ~AdNetwork() = default;

    virtual void Init(const std::string& appId) = 0;
    virtual void SetUserId(const std::string& userId) = 0;

    // A video that the player watches for a reward. The network reports it to the game's servers, with these
    // parameters, and they grant the reward.
    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual void ShowRewardedVideo(const std::string& placementId, const Params& serverParams) = 0;

    // An advertisement between two matches. It is loaded first.
    virtual bool IsInterstitialReady() const = 0;
    virtual void LoadInterstitial() = 0;
    virtual void ShowInterstitial(const std::string& placementId) = 0;

    Signal<> onInitialized;
    Signal<bool> onRewardedVideoAvailable;
    Signal<> onRewardedVideoOpened, onRewardedVideoRewarded, onRewardedVideoClosed;
    Signal<> onInterstitialReady, onInterstitialLoadFailed;
    Signal<> onInterstitialOpened, onInterstitialShowFailed, onInterstitialClosed;
};

}  // namespace Corvane
