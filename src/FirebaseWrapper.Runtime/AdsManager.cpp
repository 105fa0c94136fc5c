/*
 * Stands between the game and one AdNetwork: calls go to the network with their placement
 * translated, and its events are sent on through signals that stay the same when the network is
 * replaced. All state is in one AdsState. Callers that wait for the start or for a loaded
 * interstitial are kept in lists there until the network's event answers them.
 */
#include "FirebaseWrapper.Runtime/AdsManager.h"

#include <vector>

#include "FirebaseWrapper.Runtime/AdNetwork.h"
#include "FirebaseWrapper.Runtime/device/LocalAds.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

struct AdsState {
    Signal<bool> onVideoAvailabilityChanged;
    Signal<> onVideoOpened, onVideoClosed, onVideoRewarded;
    Signal<> onInterstitialOpened, onInterstitialClosed, onInterstitialLoadFailed, onInterstitialShowFailed;

    std::unique_ptr<AdNetwork> network;
    // The connections to `network`. Their handlers use it, so they are ended before it is replaced
    // or destroyed.
    Subscriptions events;
    AdsManager::IdMap idMap;
    bool initialized = false, videoAvailable = false;
    std::vector<std::function<void()>> waitingForInit;
    std::vector<std::function<void(bool)>> waitingForInterstitial;
    std::string wantedInterstitial;  // placement that waits for an interstitial to load

    void Follow(std::unique_ptr<AdNetwork> network);
    void AnswerLoad(bool loaded) {
        // The list is emptied before the calls, so a callback that asks for another load joins a
        // new list instead of changing the one being walked.
        for (const auto& result : std::exchange(waitingForInterstitial, {})) Guarded(result, loaded);
    }
    void SetVideoAvailable(bool available) {
        videoAvailable = available;
        onVideoAvailabilityChanged(available);
    }
};

void AdsState::Follow(std::unique_ptr<AdNetwork> newNetwork) {
    events.End();
    network = std::move(newNetwork);
    events += network->onInitialized.Connect([this] {
        for (const auto& callback : std::exchange(waitingForInit, {})) Guarded(callback);
        // Takes over the state at the start without sending onVideoAvailabilityChanged.
        videoAvailable = network->IsRewardedVideoAvailable();
    });
    events += network->onRewardedVideoAvailable.Connect([this](bool available) { SetVideoAvailable(available); });
    events += network->onRewardedVideoOpened.Connect([this] { onVideoOpened(); });
    events += network->onRewardedVideoRewarded.Connect([this] { onVideoRewarded(); });
    events += network->onRewardedVideoClosed.Connect([this] { onVideoClosed(); });
    events += network->onInterstitialOpened.Connect([this] { onInterstitialOpened(); });
    events += network->onInterstitialClosed.Connect([this] { onInterstitialClosed(); });
    events += network->onInterstitialShowFailed.Connect([this] { onInterstitialShowFailed(); });
    events += network->onInterstitialReady.Connect([this] {
        // Callers of LoadInterstitial() are answered before the advertisement opens. The wanted
        // placement is cleared as it is read, so one request shows one advertisement.
        AnswerLoad(true);
        if (const std::string placement = std::exchange(wantedInterstitial, {}); !placement.empty())
            network->ShowInterstitial(placement);
    });
    events += network->onInterstitialLoadFailed.Connect([this] {
        AnswerLoad(false);
        // A failed load is also a failed show, but only if ShowInterstitialAd() was waiting for
        // it.
        if (!std::exchange(wantedInterstitial, {}).empty()) onInterstitialShowFailed();
        onInterstitialLoadFailed();
    });
}

AdsState& Ads() {
    static AdsState state;
    return state;
}

// Falls back to LocalAds at the first use, so a network given to SetNetwork() before that keeps it
// from being created.
AdNetwork& Network() {
    if (!Ads().network) Ads().Follow(std::make_unique<LocalAds>());
    return *Ads().network;
}

}  // namespace

void AdsManager::Init(const std::string& appId, IdMap idMap, std::function<void()> onInitialized) {
    AdsState& state = Ads();
    // `initialized` says that Init() has been through here, not that the network has sent
    // onInitialized. The map and app id of later calls are ignored.
    if (state.initialized) {
        if (onInitialized) onInitialized();
        return;
    }
    state.idMap = std::move(idMap);
    // Queued before the network starts, in case it sends onInitialized from within Init().
    if (onInitialized) state.waitingForInit.push_back(std::move(onInitialized));
    Network().Init(appId);
    state.initialized = true;
}

void AdsManager::SetUserID(const std::string& userId) {
    Network().SetUserId(userId);
}

bool AdsManager::IsRewardVideoAvailable(const std::string&) {
    // Answers from the last state the network reported, without creating a network.
    return Ads().videoAvailable;  // the same for all placements
}

void AdsManager::ShowRewardedVideoAd(const std::string& placementId, const Params& serverParams) {
    Network().ShowRewardedVideo(GetMappedID(placementId), serverParams);
}

// `result` is called at once if an interstitial is ready, otherwise by AnswerLoad() when the
// network reports success or failure. One report answers all who wait.
void AdsManager::LoadInterstitial(std::function<void(bool loaded)> result) {
    if (Network().IsInterstitialReady()) {
        if (result) result(true);
        return;
    }
    if (result) Ads().waitingForInterstitial.push_back(std::move(result));
    Network().LoadInterstitial();
}

void AdsManager::ShowInterstitialAd(const std::string& placementId) {
    const std::string mapped = GetMappedID(placementId);
    if (Network().IsInterstitialReady()) return Network().ShowInterstitial(mapped);
    // Holds one placement: if "a" and then "b" are asked for while loading, only "b" is shown. It
    // is stored already mapped, as the ready handler passes it straight to the network.
    Ads().wantedInterstitial = mapped;
    Network().LoadInterstitial();
}

std::string AdsManager::GetMappedID(const std::string& placementId) {
    const auto mapped = Ads().idMap.find(placementId);
    // Placements without an entry keep their name: with the map {"shop": "S1"}, "shop" gives "S1"
    // and "menu" stays "menu".
    return mapped == Ads().idMap.end() ? placementId : mapped->second;
}

Signal<bool>& AdsManager::onRewardedVideoAvailabilityChangedEvent() {
    return Ads().onVideoAvailabilityChanged;
}
Signal<>& AdsManager::onRewardedVideoAdOpenedEvent() {
    return Ads().onVideoOpened;
}
Signal<>& AdsManager::onRewardedVideoAdClosedEvent() {
    return Ads().onVideoClosed;
}
Signal<>& AdsManager::onRewardedVideoAdRewardedEvent() {
    return Ads().onVideoRewarded;
}
Signal<>& AdsManager::onIntertitialAdOpenedEvent() {
    return Ads().onInterstitialOpened;
}
Signal<>& AdsManager::onIntertitialAdClosedEvent() {
    return Ads().onInterstitialClosed;
}
Signal<>& AdsManager::onIntertitialAdLoadFailedEvent() {
    return Ads().onInterstitialLoadFailed;
}
Signal<>& AdsManager::onIntertitialAdShowFailedEvent() {
    return Ads().onInterstitialShowFailed;
}

// Replaces only the network and its connections; the id map, the waiting callers and `initialized`
// stay.
void AdsManager::SetNetwork(std::unique_ptr<AdNetwork> network) {
    Ads().Follow(std::move(network));
}

// Listeners connected to the public signals stay connected. The next use of the network creates a
// LocalAds again unless another is set.
void AdsManager::Reset() {
    AdsState& state = Ads();
    state.events.End();
    state.network = nullptr;
    state.idMap.clear();
    state.initialized = state.videoAvailable = false;
    state.waitingForInit.clear();
    state.waitingForInterstitial.clear();
    state.wantedInterstitial.clear();
}

}  // namespace Corvane
