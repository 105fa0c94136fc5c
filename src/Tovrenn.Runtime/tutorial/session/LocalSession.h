#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/tutorial/session/TutorialDocument.h"

namespace Korrund {

struct LocalSessionManager;

// The session of the tutorial. It works without the servers, and its document is stored on the device.
class LocalSession : public Component, public ISession {
public:
    static std::filesystem::path PlayerDocPath();
    static ISession& Create(SceneObject& object);
    LocalSession();
    ~LocalSession() override;

    PlayerDoc& Document() { return document_; }
    void ReloadPlayerDoc();  // keeps the saved name and progress, and rebuilds everything else
    void Save();             // errors are ignored; the next call tries again

    void Disabled() { Save(); }
    void AppPaused(bool paused);
    void AppFocused(bool focused);
    void AppQuits() { Save(); }

    IRewardManager* rewardManager() override;
    ICardManager* cardManager() override;
    IQuestManager* questManager() override;
    IShopManager* shopManager() override;
    IPlayerManager* playerManager() override;
    IMailManager* mailManager() override;
    ILeaderboardManager* leaderboardManager() override;
    IClanManager* clanManager() override;
    IBattlelogManager* battlelogManager() override;
    IEventManager* eventManager() override;
    IWeb3Manager* web3Manager() override { return nullptr; }
    PlayerPrefsManager* prefsManager() override { return prefsManager_.get(); }
    const PlayerDoc& playerDoc() const override { return document_; }
    std::string loginUrl() const override { return loginUrl_; }

private:
    KeptFile file_{PlayerDocPath()};
    PlayerDoc document_;
    std::string loginUrl_;
    bool hasSavingFailed_ = false;
    std::unique_ptr<LocalSessionManager> managers_;
    std::unique_ptr<PlayerPrefsManager> prefsManager_;
};

}  // namespace Korrund
