#pragma once

#include <memory>

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/ISession.h"

namespace Korrund {

// The session of a player who is logged in to the servers: keeps the player document in step with theirs.
class PlayerSession : public Corvane::Component, public ISession {
public:
    static constexpr const char* DocumentPath = "/game/player";

    // Throws an Error that names the fatal code when the document can't be linked.
    static ISession& Create(Corvane::SceneObject& object);

    void Disabled();

    IRewardManager* rewardManager() override { return nullptr; }
    ICardManager* cardManager() override { return nullptr; }
    IQuestManager* questManager() override { return nullptr; }
    IShopManager* shopManager() override { return nullptr; }
    IPlayerManager* playerManager() override { return nullptr; }
    IMailManager* mailManager() override { return nullptr; }
    ILeaderboardManager* leaderboardManager() override { return nullptr; }
    IClanManager* clanManager() override { return nullptr; }
    PlayerPrefsManager* prefsManager() override { return nullptr; }
    IBattlelogManager* battlelogManager() override { return nullptr; }
    IEventManager* eventManager() override { return nullptr; }
    IWeb3Manager* web3Manager() override { return nullptr; }
    const PlayerDoc& playerDoc() const override { return *document_; }
    std::string loginUrl() const override;

private:
    std::shared_ptr<PlayerDoc> document_;
};

}  // namespace Korrund
