/*
 * Creates the managers of a session and leads the native library's notices and the servers' pushes
 * to them. These arrive in free functions without an object, which find the current managers
 * through a weak pointer that outlives the sessions. While no managers exist, they are dropped.
 * Created builds the managers, publishes them through that pointer and then loads the player's
 * data into the common cache.
 */
#include "Tovrenn.Runtime/lobby/managers/LobbyManager.h"

#include "Engine/Input/Input.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyCards.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyLeaderboards.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyMails.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyPlayer.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyRewards.h"
#include "Tovrenn.Runtime/lobby/managers/MetaCache.h"

namespace Korrund {

// The order of the members matters: they are initialized from top to bottom, and the later ones
// take references to the earlier ones. Destruction runs in reverse, so the listener goes first and
// the cache outlives the managers that use it.
struct LobbyManager::Managers {
    const PlayerDoc& document;
    MetaCache cache{};
    LobbyMails mails{};
    LobbyRewards rewards{document, cache, mails};
    LobbyCards cards{document, cache};
    LobbyPlayer player{document, cache, rewards};
    LobbyLeaderboards leaderboards{document};
    Subscription profileListener{};
};

namespace {

// Empty while no player is logged in.
std::weak_ptr<LobbyManager::Managers>& ManagersOfTheSession() {
    // Weak, so that it doesn't keep the managers alive after their LobbyManager has released them.
    return KeptForTheRun<std::weak_ptr<LobbyManager::Managers>>();
}

void OnMetaCallback(std::string_view type, std::string_view param) {
    // The locked pointer keeps the managers alive until the call returns, even if the session ends
    // during it.
    if (const auto managers = ManagersOfTheSession().lock()) managers->cache.OnNotice(type, param);
}

// Makes a handler without parameters out of a method and fixed arguments:
// TellRewards<&LobbyRewards::OnUnlocked, true> calls rewards.OnUnlocked(true).
template <auto Method, auto... arguments>
void TellRewards() {
    if (const auto managers = ManagersOfTheSession().lock()) (managers->rewards.*Method)(arguments...);
}

// Passed on as text: even if it can't be parsed, the waiting callback must be called.
const RPCAttribute itemsResult(Pushes::ItemsResult.name, [](const std::string& json) {
    if (const auto managers = ManagersOfTheSession().lock()) managers->rewards.OnItemsResult(json);
});
const RPCAttribute unlockSucceeded(Pushes::UnlockRewardSucceed, TellRewards<&LobbyRewards::OnUnlocked, true>);
const RPCAttribute unlockFailed(Pushes::UnlockRewardFailed, TellRewards<&LobbyRewards::OnUnlocked, false>);
const RPCAttribute paymentFailed(Pushes::PayRewardConsumeFailed, TellRewards<&LobbyRewards::OnRewardFailed>);
const RPCAttribute openingFailed(Pushes::ConsumeRewardFailed, TellRewards<&LobbyRewards::OnRewardFailed>);
const RPCAttribute openingSucceeded(Pushes::ConsumeRewardSucceed, [] {});  // the items follow in a push of their own

}  // namespace

void LobbyManager::SetupDll() {
    // The function is a template argument, so it can't carry an object. That's why OnMetaCallback
    // looks up the managers itself.
    NATIVE(SetMetaCallbackFunction)(NativeCallback<&OnMetaCallback>);
}

void LobbyManager::Created() {
    PlayerSessionManager::Created();
    Input::SetMultiTouch(false);
    // Assigned from right to left: managers_ becomes the owner, then the weak pointer refers to
    // the same object. From here on, notices and pushes reach the new managers.
    ManagersOfTheSession() = managers_ = std::make_shared<Managers>(playerSession->playerDoc());
    managers_->profileListener =
        DllUtil::AddListenerToData("/game/player/profile", [this](auto...) { managers_->cache.ReloadPlayerData(); });
    // The first load doesn't wait for a change of the profile.
    managers_->cache.ReloadPlayerData();
}

// managers_ is null until Created has run, so this and the other getters must not be called
// earlier. The references are valid as long as managers_ holds the same object.
IRewardManager& LobbyManager::Rewards() const {
    return managers_->rewards;
}
ICardManager& LobbyManager::Cards() const {
    return managers_->cards;
}
IPlayerManager& LobbyManager::Player() const {
    return managers_->player;
}
IMailManager& LobbyManager::Mails() const {
    return managers_->mails;
}
ILeaderboardManager& LobbyManager::Leaderboards() const {
    return managers_->leaderboards;
}

}  // namespace Korrund
