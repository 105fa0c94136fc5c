#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "base/Signal.h"
#include "base/Value.h"

namespace Corvane {

class AdNetwork;

// Advertisements: videos with a reward, and interstitials between matches. A placement is a place in the game that
// shows one. Listen to the events while an advertisement is shown.
class AdsManager {
public:
    using IdMap = std::map<std::string, std::string, std::less<>>;

    // Only the first call starts the network; later ones just call back. `idMap` maps our placements to the network's
    // names where they differ.
    static void Init(const std::string& appId, IdMap idMap = {}, std::function<void()> onInitialized = {});
    static void SetUserID(const std::string& userId);

    static bool IsRewardVideoAvailable(const std::string& placementId);
    static void ShowRewardedVideoAd(const std::string& placementId, const Params& serverParams);

    static void LoadInterstitial(std::function<void(bool loaded)> result = {});
    static void ShowInterstitialAd(const std::string& placementId);  // loads one first if none is ready

    static std::string GetMappedID(const std::string& placementId);

    static Signal<bool>& onRewardedVideoAvailabilityChangedEvent();
    static Signal<>& onRewardedVideoAdOpenedEvent();
    static Signal<>& onRewardedVideoAdClosedEvent();
    static Signal<>& onRewardedVideoAdRewardedEvent();
    static Signal<>& onIntertitialAdOpenedEvent();
    static Signal<>& onIntertitialAdClosedEvent();
    static Signal<>& onIntertitialAdLoadFailedEvent();
    static Signal<>& onIntertitialAdShowFailedEvent();

    static void SetNetwork(std::unique_ptr<AdNetwork> network);  // for tests, before the first use
    static void Reset();                                         // for tests
};

}  // namespace Corvane
