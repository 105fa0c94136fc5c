#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "FirebaseWrapper.Runtime/AdNetwork.h"
#include "base/Fields.h"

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

    struct WatchedVideo {
        std::string user;
        RawJson report;  // for the servers
        FIELDS(WatchedVideo, user, report)
    };

private:
    void Later(float seconds, std::function<void(LocalAds&)> step);
    void Started();
    void Loaded();
    void RewardedVideoEnded(bool watched, const Params& serverParams);
    void Report();
    void KeepReports() const;
    void InterstitialEnded();

    bool started_ = false, showing_ = false, loading_ = false, loaded_ = false;
    std::string user_;
    std::vector<WatchedVideo> unreported_;  // also kept on the device
    bool reporting_ = false;                // the first one of this user
    Subscription report_;
    // lets delayed callbacks check whether this object still exists
    std::shared_ptr<LocalAds*> self_ = std::make_shared<LocalAds*>(this);
};

}  // namespace Corvane
