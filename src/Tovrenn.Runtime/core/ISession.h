#pragma once

#include <memory>
#include <string>

namespace Korrund {

class IBattlelogManager;
class ICardManager;
class IClanManager;
class IEventManager;
class ILeaderboardManager;
class IMailManager;
class IPlayerManager;
class IQuestManager;
class IRewardManager;
class IShopManager;
class IWeb3Manager;
class PlayerPrefsManager;
struct PlayerDoc;

// Everything that belongs to the logged-in player. Screens use the game through this interface, whether a server or the
// first-time tutorial stands behind it. In the tutorial web3Manager is null, because it has no wallets.
class ISession {
public:
    virtual ~ISession() = default;

    virtual IRewardManager* rewardManager() = 0;
    virtual ICardManager* cardManager() = 0;
    virtual IQuestManager* questManager() = 0;
    virtual IShopManager* shopManager() = 0;
    virtual IPlayerManager* playerManager() = 0;
    virtual IMailManager* mailManager() = 0;
    virtual ILeaderboardManager* leaderboardManager() = 0;
    virtual IClanManager* clanManager() = 0;
    virtual PlayerPrefsManager* prefsManager() = 0;
    virtual IBattlelogManager* battlelogManager() = 0;
    virtual IEventManager* eventManager() = 0;
    virtual IWeb3Manager* web3Manager() = 0;
    virtual const PlayerDoc& playerDoc() const = 0;
    virtual std::string loginUrl() const = 0;
};

}  // namespace Korrund
