#pragma once

#include <memory>

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "base/Signal.h"

namespace Korrund {

// The session of a player who is logged in to the servers. It keeps the player document in step with theirs, and
// carries the managers of all features on its object.
class PlayerSession : public Component, public ISession {
public:
    static constexpr const char* DocumentPath = "/game/player";

    // Throws an Error that names the fatal code when the session can't be completed.
    static ISession& Create(SceneObject& object);

    void Disabled();
    void AppPaused(bool paused);
    void AppQuits();

    IRewardManager* rewardManager() override { return rewardManager_; }
    ICardManager* cardManager() override { return cardManager_; }
    IQuestManager* questManager() override { return questManager_; }
    IShopManager* shopManager() override { return shopManager_; }
    IPlayerManager* playerManager() override { return playerManager_; }
    IMailManager* mailManager() override { return mailManager_; }
    ILeaderboardManager* leaderboardManager() override { return leaderboardManager_; }
    IClanManager* clanManager() override { return clanManager_; }
    PlayerPrefsManager* prefsManager() override { return prefsManager_.get(); }
    IBattlelogManager* battlelogManager() override { return battlelogManager_; }
    IEventManager* eventManager() override { return eventManager_; }
    IWeb3Manager* web3Manager() override { return web3Manager_; }
    const PlayerDoc& playerDoc() const override { return *document_; }
    std::string loginUrl() const override { return loginUrl_; }

    void UpdateConversionValue(int value);
    void UpdateInvestmentScore(int value);

private:
    void LinkDocument();
    void AddManagers();
    void StartAdvertising(const std::string& userId);

    std::shared_ptr<PlayerDoc> document_;
    std::string loginUrl_;
    Subscriptions observers_;

    IRewardManager* rewardManager_ = nullptr;
    ICardManager* cardManager_ = nullptr;
    IQuestManager* questManager_ = nullptr;
    IShopManager* shopManager_ = nullptr;
    IPlayerManager* playerManager_ = nullptr;
    IMailManager* mailManager_ = nullptr;
    ILeaderboardManager* leaderboardManager_ = nullptr;
    IClanManager* clanManager_ = nullptr;
    std::shared_ptr<PlayerPrefsManager> prefsManager_;
    IBattlelogManager* battlelogManager_ = nullptr;
    IEventManager* eventManager_ = nullptr;
    IWeb3Manager* web3Manager_ = nullptr;
};

}  // namespace Korrund
