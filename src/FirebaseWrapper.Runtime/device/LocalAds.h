#pragma once

#include <functional>
#include <memory>
#include <string>

#include "FirebaseWrapper.Runtime/AdNetwork.h"

namespace Corvane {

// A simulated advertising network: each of its videos is a short countdown over the whole screen.
class LocalAds : public AdNetwork {
public:
    void Init(const std::string& appId) override;
    void SetUserId(const std::string& userId) override;

    bool IsRewardedVideoAvailable() const override { return started_ && !showing_; }
    void ShowRewardedVideo(const std::string& placementId, const Params& serverParams) override;

    bool IsInterstitialReady() const override { return loaded_; }
    void LoadInterstitial() override;
    void ShowInterstitial(const std::string& placementId) override;

private:
    void Later(float seconds, std::function<void(LocalAds&)> step);
    void Started();
    void Loaded();
    void RewardedVideoEnded(bool watched, const Params& serverParams);
    void Report(const std::string& video);
    void InterstitialEnded();

    bool started_ = false, showing_ = false, loading_ = false, loaded_ = false;
    Subscriptions reports_;
    // lets delayed callbacks check whether this object still exists
    std::shared_ptr<LocalAds*> self_ = std::make_shared<LocalAds*>(this);
};

}  // namespace Corvane
