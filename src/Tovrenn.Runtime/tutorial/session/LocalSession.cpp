/*
 * Builds the tutorial's local session: it loads the player document, creates the managers that
 * work on it and offers them through the session interface. The managers share the one document by
 * reference, so a change made by one is visible to the others. Saving writes the preferences and
 * the document, and also happens when the app is paused or loses focus.
 */
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"

#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/SceneObject.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/tutorial/session/AbsentManagers.h"
#include "Tovrenn.Runtime/tutorial/session/LocalCards.h"
#include "Tovrenn.Runtime/tutorial/session/LocalPlayer.h"
#include "Tovrenn.Runtime/tutorial/session/LocalQuests.h"
#include "Tovrenn.Runtime/tutorial/session/LocalRewards.h"
#include "base/Json.h"

namespace Korrund {

// The order of the members matters: they are constructed as declared, and cards and rewards
// receive references to the ones before them.
struct LocalSessionManager {
    explicit LocalSessionManager(LocalSession& session)
        : player(session.Document()),
          cards(session.Document(), player),
          rewards(session, cards, player),
          quests(session) {}

    LocalPlayer player;
    LocalCards cards;
    LocalRewards rewards;
    LocalQuests quests;
    AbsentShop shop;
    AbsentMail mail;
    AbsentLeaderboard leaderboard;
    AbsentClan clan;
    AbsentBattlelog battlelog;
    AbsentEvent event;
};

std::filesystem::path LocalSession::PlayerDocPath() {
    return "playerdoc.json";
}

// The preferences can be read right after Add, because the constructor has already created them.
// The limit gives 30 frames per second, otherwise 60.
ISession& LocalSession::Create(SceneObject& object) {
    LocalSession& session = object.Add<LocalSession>();
    Clock::SetTargetFrameRate(session.prefsManager_->LimitFPS() ? 30 : 60);
    return session;
}

LocalSession::LocalSession() : loginUrl_(SettingsManager::GetValue("gameclient", "loginurl", "")) {
    // Must come first, since the managers refer to the document and the preferences are then
    // filled from those managers.
    ReloadPlayerDoc();
    managers_ = std::make_unique<LocalSessionManager>(*this);
    prefsManager_ = std::make_unique<PlayerPrefsManager>(
        *managers_->player.GetPlayerData(), managers_->rewards.GetRewards(), managers_->quests.GetTrainingProgress());
}

// Defined here because destroying managers_ needs the complete LocalSessionManager, which only
// this source file knows.
LocalSession::~LocalSession() = default;

// If saving has failed, the progress is kept in memory. Otherwise the player would have to repeat the same training for
// ever.
void LocalSession::ReloadPlayerDoc() {
    // Assigns to the existing object, so the references held by the managers stay valid.
    document_ = RebuildPlayerDoc(hasSavingFailed_ ? document_ : LoadPlayerDoc(file_));
}

// Needs prefsManager_, so it can't be called before the constructor has finished. Only a failed
// write of the document is caught; the flag it sets decides what the next reload starts from, and
// a later successful write clears it.
void LocalSession::Save() {
    prefsManager_->Save();
    try {
        file_.Write(ToJson(document_));
        hasSavingFailed_ = false;
    } catch (const std::exception&) {
        hasSavingFailed_ = true;
    }
}

void LocalSession::AppPaused(bool paused) {
    if (paused) Save();
}

void LocalSession::AppFocused(bool focused) {
    if (!focused) Save();
}

// This and the following getters return pointers into managers_. The session keeps ownership, so
// they are valid only while it exists.
IRewardManager* LocalSession::rewardManager() {
    return &managers_->rewards;
}
ICardManager* LocalSession::cardManager() {
    return &managers_->cards;
}
IQuestManager* LocalSession::questManager() {
    return &managers_->quests;
}
IShopManager* LocalSession::shopManager() {
    return &managers_->shop;
}
IPlayerManager* LocalSession::playerManager() {
    return &managers_->player;
}
IMailManager* LocalSession::mailManager() {
    return &managers_->mail;
}
ILeaderboardManager* LocalSession::leaderboardManager() {
    return &managers_->leaderboard;
}
IClanManager* LocalSession::clanManager() {
    return &managers_->clan;
}
IBattlelogManager* LocalSession::battlelogManager() {
    return &managers_->battlelog;
}
IEventManager* LocalSession::eventManager() {
    return &managers_->event;
}

}  // namespace Korrund
