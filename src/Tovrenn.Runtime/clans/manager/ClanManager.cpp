// Reads and observes the clan's records. The requests to the servers are in ClanRequests.cpp.

#include "Tovrenn.Runtime/clans/manager/ClanManager.h"

#include <utility>

#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Links the push handlers, which are free functions without a session, to the ClanManager that is
// connected at the time.
struct ChatPushes {
    Signal<const ChatReactionUpdate&> reaction;
    Signal<const ChatMessageUpdate&> edit;
};

// Only passes the update on; the chat is changed by the handler that Created() connects.
void OnReactionPushed(const ChatReactionUpdate& update) {
    KeptForTheRun<ChatPushes>().reaction(update);
}
// A constant at namespace scope, so it is set up with the program's other globals and not with
// each session.
const RPCAttribute reactionPushed(Pushes::UpdateChatReaction, OnReactionPushed);

void OnEditPushed(const ChatMessageUpdate& update) {
    KeptForTheRun<ChatPushes>().edit(update);
}
const RPCAttribute editPushed(Pushes::UpdateChatMessage, OnEditPushed);

}  // namespace

void ClanManager::Created() {
    using enum EModificationType;
    PlayerSessionManager::Created();
    ChatPushes& pushes = KeptForTheRun<ChatPushes>();
    // The signals outlive this manager while the handlers hold `this`, so the connections must end
    // in Destroyed().
    untilDestroyed_ += pushes.reaction.Connect([this](const auto& update) { chat_.UpdateChatReaction(update); });
    untilDestroyed_ += pushes.edit.Connect([this](const auto& update) { chat_.UpdateChatMessage(update); });
    // A rebuild drops the history loaded so far and keeps what the document holds; the history can
    // be loaded again.
    untilDestroyed_ += Platform::OnLowMemory().Connect([this] { chat_.InitChat(); });
    chat_.InitChat();

    const std::string clan = "/game/player/clan", data = clan + "/data";
    // New entries and changes take different paths: an added message joins the list, while a
    // changed one replaces the message with the same id.
    untilDestroyed_ += JsonDoc::Observe(data + "/chats/*", &chat_, &ClanChatLog::OnNewMessage, Added);
    untilDestroyed_ += JsonDoc::Observe(data + "/chats/**", &chat_, &ClanChatLog::OnMessageChanged, Modified);
    untilDestroyed_ += JsonDoc::Observe(data + "/members/**", &chat_, &ClanChatLog::OnMemberModified, Modified);
    // A removed member also leaves his match request, which closes if he was the last one in it.
    untilDestroyed_ += JsonDoc::Observe(data + "/members/**", &chat_, &ClanChatLog::RemoveFromMatchRequest, Removed);
    // The clan's data as a whole has changed, for example with another clan, so single updates
    // aren't enough.
    untilDestroyed_ += JsonDoc::Observe(data, &chat_, &ClanChatLog::InitChat);
    // Observed both as a whole record and as the id alone, since either may change when the player
    // joins or leaves.
    untilDestroyed_ += JsonDoc::Observe(clan, this, &ClanManager::ReportClanId);
    untilDestroyed_ += JsonDoc::Observe(clan + "/id", this, &ClanManager::ReportClanId);
    untilDestroyed_ += JsonDoc::Observe("/game/player/events/data/**", this, &ClanManager::OnEventDataChanged);
    // The observers report changes, so the id at the start is reported here.
    ReportClanId();
}

void ClanManager::Destroyed() {
    // First the sources, then the waits: an event that came in after StopWaiting() could start a
    // new wait for profiles.
    untilDestroyed_.End();
    chat_.StopWaiting();
}

void ClanManager::ReportClanId() {
    // The id is empty without a clan, which also replaces the id of the clan he left.
    AnalyticsManager::SetUserProperty("clan_id", ClanId());
}

void ClanManager::OnEventDataChanged(const EventData& event) {
    chat_.UpdateEventCoopRequests(event.guid);
}

const ClanStatusData* ClanManager::GetClan() const {
    const std::optional<ClanStatusData>& clan = playerSession->playerDoc().clan;
    // Points into the player's document, so it shouldn't be kept past a change to it.
    return clan ? &*clan : nullptr;
}

const ClanData* ClanManager::Data() const {
    // The clan's status can exist without its data, so a clan id alone doesn't mean that there are
    // members or a chat to read.
    return GetClan() && GetClan()->data ? &*GetClan()->data : nullptr;
}

std::string ClanManager::ClanId() const {
    return GetClan() ? GetClan()->id : std::string();
}

const ClanMemberData* ClanManager::GetMemberProfil(std::string_view playerId) const {
    return Data() && !playerId.empty() ? Data()->GetMemberData(playerId) : nullptr;
}

int ClanManager::GetContribution() const {
    if (ClanId().empty() || !Data() || !Data()->clan) return 0;
    // Uses the servers' time, so a wrong clock on the device doesn't change the result.
    return Data()->clan->GetContribution(playerSession->playerDoc().dbid, PluginManager::ServerTime());
}

std::optional<IClanManager::SupplyDropData> ClanManager::GetSupplyDropData() const {
    const ClanMemberData* me = GetMemberProfil(playerSession->playerDoc().dbid);
    // A member record exists only if Data() does, so this check for `me` also covers the uses of
    // Data() below.
    if (!me || !Data()->clan || !Data()->clan->supply) return std::nullopt;
    const ClanSupplyData& supply = *Data()->clan->supply;
    return SupplyDropData{.startTime = supply.GetStartTime(),
                          .endTime = supply.GetStartTime().AddSeconds(StaticDataManager::GetClanChestDuration()),
                          .playerCanParticipate = PluginManager::ServerTime() >= ChestUnlockedAt(*me),
                          .guid = supply.id};
}

// Gives the thresholds that the player has reached: with 0, 400 and 800 and a player with 500
// medals, the options are "0" and "400". With ignorePlayer all three are listed. Without player
// data the list is empty in both cases.
std::vector<std::string> ClanManager::GetMedalsOptions(bool ignorePlayer) const {
    std::vector<std::string> options;
    if (const MetaPlayerData* player = playerSession->playerManager()->GetPlayerData())
        for (const int medals : MedalThresholds())
            if (ignorePlayer || std::cmp_less_equal(medals, player->medals)) options.push_back(std::to_string(medals));
    return options;
}

// The callback runs once the profiles of the players in a message are in the cache, so not always
// at the moment it arrives.
Subscription ClanManager::ListenNewMessage(MessageListener callback) {
    return chat_.onNewMessage.Connect(std::move(callback));
}

Subscription ClanManager::ListenMessageUpdate(MessageListener callback) {
    return chat_.onMessageUpdated.Connect(std::move(callback));
}

// Runs after a rebuild, after loaded history and on RefreshChat(), each time with the whole list.
Subscription ClanManager::ListenChatRefreshed(ChatListener callback) {
    return chat_.onChatRefreshed.Connect(std::move(callback));
}

}  // namespace Korrund
