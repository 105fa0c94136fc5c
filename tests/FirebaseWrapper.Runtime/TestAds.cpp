/*
 * Tests how AdsManager passes requests to an ad network and reports the results. The first test
 * supplies a network that notes requests and answers only when the test calls its signals; the
 * second sets none and lets time pass with Run. Events are gathered as words in one string, so a
 * single comparison covers their number and order.
 */
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AdNetwork.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "ServicesTest.h"
#include "tests/Finger.h"

namespace Corvane {
namespace {

// Writes the requests that matter to asked, in order. Nothing sets ready, so an interstitial
// counts as loaded only through onInterstitialReady.
struct ScriptedNetwork : AdNetwork {
    bool ready = false;
    std::string asked;

    void Init(const std::string& appId) override { asked += "init " + appId + " "; }
    void SetUserId(const std::string&) override {}
    // True from the start, so that a false answer from AdsManager can only come from its own
    // knowledge that the network hasn't started.
    bool IsRewardedVideoAvailable() const override { return true; }
    void ShowRewardedVideo(const std::string&, const Params&) override {}
    bool IsInterstitialReady() const override { return ready; }
    void LoadInterstitial() override { asked += "load "; }
    void ShowInterstitial(const std::string& placementId) override { asked += "show " + placementId + " "; }
};

class Ads : public ServicesTest {
protected:
    std::string events;
    // Declared after events, so the connections go before the string that their handlers write to.
    Subscriptions listening;

    template <class... Args>
    void Listen(Signal<Args...>& signal, std::string name) {
        listening += signal.Connect([this, name](Args...) { events += name + " "; });
    }
};

TEST_F(Ads, AnInterstitialIsShownAsSoonAsItIsLoaded) {
    auto made = std::make_unique<ScriptedNetwork>();
    // Ownership moves to AdsManager in the next line; the reference lets the test go on steering
    // the network.
    ScriptedNetwork& network = *made;
    AdsManager::SetNetwork(std::move(made));
    Listen(AdsManager::onIntertitialAdShowFailedEvent(), "show-failed");
    Listen(AdsManager::onIntertitialAdLoadFailedEvent(), "load-failed");
    AdsManager::Init("key", {{"lobby", "L1"}});
    // A second Init before the network has started adds no second "init" to asked, but its
    // callback still runs at the start.
    AdsManager::Init("other", {}, [this] { events += "ready "; });
    EXPECT_FALSE(AdsManager::IsRewardVideoAvailable("any")) << "the network hasn't started";
    network.onInitialized();
    EXPECT_TRUE(AdsManager::IsRewardVideoAvailable("any"));

    const auto answer = [this](bool loaded) { events += loaded ? "loaded " : "not-loaded "; };
    AdsManager::LoadInterstitial();
    AdsManager::LoadInterstitial(answer);
    AdsManager::LoadInterstitial(answer);
    // Nothing is loaded yet, so this asks for the fourth load and the ad waits. The first ready
    // signal shows it and answers both callbacks; the second does nothing more.
    AdsManager::ShowInterstitialAd("lobby");
    network.onInterstitialReady();
    network.onInterstitialReady();
    EXPECT_EQ(network.asked, "init key load load load load show L1 ");
    EXPECT_EQ(events, "ready loaded loaded ");

    events.clear();
    AdsManager::ShowInterstitialAd("event");
    network.onInterstitialLoadFailed();  // networks may report the same failure twice
    network.onInterstitialLoadFailed();
    // The request to show fails once, while each report of a failed load brings its own event.
    EXPECT_EQ(events, "show-failed load-failed load-failed ");
}

TEST_F(Ads, AVideoBringsItsRewardOnlyWhenItIsWatched) {
    Listen(AdsManager::onRewardedVideoAdOpenedEvent(), "opened");
    Listen(AdsManager::onRewardedVideoAdRewardedEvent(), "rewarded");
    Listen(AdsManager::onRewardedVideoAdClosedEvent(), "closed");
    AdsManager::Init("key");
    Run(0.2);
    ASSERT_TRUE(AdsManager::IsRewardVideoAvailable("free_card"));
    AdsManager::ShowRewardedVideoAd("free_card", {});
    EXPECT_FALSE(AdsManager::IsRewardVideoAvailable("free_card"));
    Run(6);
    EXPECT_EQ(events, "opened rewarded closed ");

    events.clear();
    AdsManager::ShowRewardedVideoAd("free_card", {});
    Run(0.2);
    // The running ad is the newest root of the persistent scene. Its skip button is tapped where
    // it stands, long before the video would end.
    const SceneObject* skip = Scenes::Persistent().Roots().back()->FindBelow("skipAd");
    ASSERT_TRUE(skip);
    const Vec3 middle = skip->Place().Position();
    Finger().Tap({middle.x, middle.y});
    Run(6);
    // No "rewarded" this time, and the next video is on offer again.
    EXPECT_EQ(events, "opened closed ");
    EXPECT_TRUE(AdsManager::IsRewardVideoAvailable("free_card"));
}

}  // namespace
}  // namespace Corvane
