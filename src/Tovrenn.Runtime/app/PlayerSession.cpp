/*
 * Builds a player's session on a scene object and saves its preferences when the game pauses,
 * quits or the session is disabled. Create runs the steps in a fixed order: link the document,
 * read the login address, add the managers, start advertising. An Error thrown while linking or
 * adding managers passes through Create to its caller. Two values of the document are passed on to
 * analytics, at the start and whenever their observers report a change.
 */
#include "Tovrenn.Runtime/app/PlayerSession.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/SceneObject.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/rating/RattingManager.h"
#include "Tovrenn.Runtime/account/reminders/LocalNotifications.h"
#include "Tovrenn.Runtime/clans/manager/ClanManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PerformanceTracker.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyManager.h"
#include "Tovrenn.Runtime/match/replay/BattlelogManager.h"
#include "Tovrenn.Runtime/progression/QuestManager.h"
#include "Tovrenn.Runtime/seasons/events/EventManager.h"
#include "Tovrenn.Runtime/shop/ShopManager.h"
#include "Tovrenn.Runtime/ui/LanguageManager.h"
#include "Tovrenn.Runtime/web3/Web3Manager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {

ISession& PlayerSession::Create(SceneObject& object) {
    PlayerSession& session = object.Add<PlayerSession>();
    // Must come first: the lines below read the player's id from the document, and this call
    // throws if there is none.
    session.LinkDocument();
    const std::string userId = PluginManager::GetUserId();
    PlayerProfilesCache::SetPlayerId(session.document_->dbid);
    session.loginUrl_ = SettingsManager::GetValue("gameclient", "loginurl", "");
    session.AddManagers();
    session.StartAdvertising(userId);
    return session;
}

void PlayerSession::LinkDocument() {
    document_ = std::make_shared<PlayerDoc>();
    // The link ties the document to its path, and Disabled undoes it with the same path.
    if (!JsonDoc::LinkObjectToDoc(DocumentPath, document_)) {
        LOG_ERROR("Failed to link Json Doc");
        throw Error("FAILED_LINK_PLAYERDOC");
    }
    if (document_->dbid.empty()) throw Error("Disconnect");  // no player is logged in
    observers_ += JsonDoc::Observe("/game/player/conversionrate", this, &PlayerSession::UpdateConversionValue);
    observers_ += JsonDoc::Observe("/game/player/investscore", this, &PlayerSession::UpdateInvestmentScore);
    // The observers are there for later changes, so the values already in the document are passed
    // on here.
    UpdateConversionValue(document_->conversionrate);
    UpdateInvestmentScore(document_->investscore);
}

// Each manager may use only those created before it. The order: lobby, clans, wallet, shop, quests, local
// notifications, the question for a rating, the performance tracker, preferences, battle log, events.
void PlayerSession::AddManagers() {
    // The lobby manager supplies five of the managers. The session keeps plain pointers to them
    // and to the components below, so they are valid only as long as those objects live.
    const LobbyManager& lobby = Object().Add<LobbyManager>();
    rewardManager_ = &lobby.Rewards();
    cardManager_ = &lobby.Cards();
    playerManager_ = &lobby.Player();
    mailManager_ = &lobby.Mails();
    leaderboardManager_ = &lobby.Leaderboards();
    clanManager_ = &Object().Add<ClanManager>();
    web3Manager_ = &Object().Add<Web3Manager>();
    shopManager_ = &Object().Add<ShopManager>();
    questManager_ = &Object().Add<QuestManager>();
    // It receives the session while this is still being filled: the preferences, battle log and
    // event managers are null at this point and must not be used yet.
    Object().Add<LocalNotifications>(*this);
    Object().Add<RattingManager>();
    const PluginManager* application = PluginManager::Instance();
    // The tracker needs the view manager, which exists only after the game initialisation; without
    // it the session goes on untracked.
    if (application && application->gameInitialization)
        Object().Add<PerformanceTracker>().Setup(*application->gameInitialization->viewManager);
    const MetaPlayerData* player = playerManager_->GetPlayerData();
    // The preferences are built from the player's data, so the session can't be completed without
    // it. The code is the same as for a missing login.
    if (!player) throw Error("Disconnect");
    // Until this line prefsManager() returns null. It needs the player data and the rewards, so
    // the lobby manager must have been added before.
    prefsManager_ = std::make_shared<PlayerPrefsManager>(*player, rewardManager_->GetRewards(), 0);
    // The frame rate and the language filter are applied as soon as the preferences can be read:
    // 30 frames with the limit, 60 without.
    Clock::SetTargetFrameRate(prefsManager_->LimitFPS() ? 30 : 60);
    LanguageManager::EnableLanguageFiltering(prefsManager_->LanguageFiltering());
    battlelogManager_ = &Object().Add<BattlelogManager>();
    eventManager_ = &Object().Add<EventManager>();
}

// Starts advertising only once in each run of the game.
void PlayerSession::StartAdvertising(const std::string& userId) {
    if (System::IsRunningGPGOnPC()) return;
    Corvane::Guarded([&] {
        // The library is initialised before it is told the user.
        AdsManager::Init(ServiceInitialisation::Build().AdsAppKey);
        AdsManager::SetUserID(userId);
    });
}

void PlayerSession::UpdateConversionValue(int value) {
    // The property is sent as text, so 12 becomes "12".
    AnalyticsManager::SetUserProperty("conversion_value", std::to_string(value));
}

void PlayerSession::UpdateInvestmentScore(int value) {
    AnalyticsManager::SetUserProperty("investment_score", std::to_string(value));
}

// The system may kill a paused game without notice, so the state is saved now.
void PlayerSession::AppPaused(bool paused) {
    if (paused) prefsManager_->Save();
}

void PlayerSession::AppQuits() {
    prefsManager_->Save();
}

void PlayerSession::Disabled() {
    // The observers end before the document is unlinked, so that unlinking can't call back into a
    // session that is closing. `document_` itself is kept, and playerDoc() stays valid.
    observers_.End();
    JsonDoc::Unlink(DocumentPath);
    // The preferences are null if AddManagers threw before it created them; there is nothing to
    // save then.
    if (prefsManager_) prefsManager_->Save();
}

}  // namespace Korrund
