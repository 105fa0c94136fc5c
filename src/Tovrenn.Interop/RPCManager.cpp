#include "Tovrenn.Interop/RPCManager.h"

#include <algorithm>
#include <deque>
#include <map>

#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "base/Json.h"

namespace Korrund {
namespace {

struct RpcState {
    std::map<std::string, std::deque<std::shared_ptr<RPCRequest>>, std::less<>> requests;  // oldest first
    Corvane::Signal<const RPCRequest&> onWait;
    Corvane::Signal<const std::string&> onNotFound;

    RpcState() { NATIVE(SetReciveJsonRPCFunction)(NativeCallback<&RPCManager::OnReciveJsonRPC>); }
};

std::unique_ptr<RpcState>& RpcStateHolder() {
    static std::unique_ptr<RpcState> state;
    return state;
}

RpcState& Rpc() {
    auto& state = RpcStateHolder();
    if (!state) state = std::make_unique<RpcState>();
    return *state;
}

// An answer is named as its request, with "Result" behind. One to these is known also when nobody waits for it any
// more, after a new login say; others then count as pushes. A new request needs no place here.
constexpr std::string_view answeredRequests[] = {"SetPlayerName",
                                                 "RequestFriendDuel",
                                                 "RejectFriendDuel",
                                                 "AcceptFriendDuel",
                                                 "InviteFriend",
                                                 "EreaseFriend",
                                                 "CreateFriendsInviteId",
                                                 "ConsumeQuest",
                                                 "ShopBuyFixed",
                                                 "ShopBuyOffer",
                                                 "ConvertGemsToResource",
                                                 "GetGemsForNumResource",
                                                 "MatchRPC",
                                                 "CreateClan",
                                                 "GetHTokensForNumResource",
                                                 "LeaveClan",
                                                 "AddMsgClan",
                                                 "ReactMsgClan",
                                                 "EditClan",
                                                 "JoinClan",
                                                 "FindClan",
                                                 "FindClans",
                                                 "ClanAction",
                                                 "EditProfile",
                                                 "GetMsgsClan",
                                                 "BasicProfile",
                                                 "EditMsgClan",
                                                 "RequestClanDuel",
                                                 "AcceptClanDuel",
                                                 "RequestClanDuel2v2",
                                                 "AcceptClanDuel2v2",
                                                 "RequestClanEvent",
                                                 "EditEmoteDeck",
                                                 "BuyWarPass",
                                                 "SkipWarPassStep",
                                                 "ConsumeWarPassStep",
                                                 "ConsumeWarPassChest",
                                                 "GetWarChestReward",
                                                 "SkipQuest",
                                                 "EditTowerSkin",
                                                 "EditRewardQueue",
                                                 "EditHeroSkin",
                                                 "ConsumeGoldMine",
                                                 "ConsumeDailyReward",
                                                 "DeleteMe",
                                                 "IncMasteryLevel",
                                                 "ConsumeEventReward",
                                                 "ConsumeEventChest",
                                                 "RedeemCode",
                                                 "ConsumeDailyBonus",
                                                 "GetAdsCardOfferIdx",
                                                 "ConsumeSeason",
                                                 "Web3Sign",
                                                 "Web3Auth",
                                                 "Web3BurnItem",
                                                 "Web3MintVNTR",
                                                 "Web3SetAvatar"};

// The request that a result answers; empty when it answers none.
std::string_view RequestOf(std::string_view result) {
    if (result == "DelMailResult") return "DeleteMail";
    if (result == "ProfileResult") return "RequestProfile";
    if (result == "RequestMatchResult") return "RequestTraining";
    constexpr std::string_view ending = "Result";
    if (!result.ends_with(ending)) return {};
    result.remove_suffix(ending.size());
    const bool isKnown = Rpc().requests.contains(result) || std::ranges::count(answeredRequests, result) > 0;
    return isKnown ? result : std::string_view();
}

void CancelAll(const std::deque<std::shared_ptr<RPCRequest>>& requests) {
    for (const auto& request : requests) request->Cancel();
}

}  // namespace

void RPCRequest::Complete() {
    if (trace) trace->Completed();
    trace = nullptr;
    IsCompleted = true;
}

void RPCRequest::Cancel() {
    if (trace) trace->Cancel();
    trace = nullptr;
    IsCompleted = true;
}

bool RPCManager::SendRPC(const std::string& rpcName, const std::string& jsonData, Callback callback, bool allowMultiple,
                         const std::string& requestId) {
    if (!callback) return SendJsonRPC(rpcName, jsonData);

    auto& queue = Rpc().requests[rpcName];
    if (!queue.empty() && !allowMultiple) {
        const std::shared_ptr<RPCRequest> pending = queue.front();
        Rpc().onWait(*pending);
        return false;
    }
    const auto request = std::make_shared<RPCRequest>();
    request->rpc = rpcName;
    request->data = jsonData;
    request->callback = std::move(callback);
    request->requestId = requestId;
    request->RequestTime = TrackedRequest::RealTime();
    request->trace = TrackedRequest::TrackRequest(rpcName);
    queue.push_back(request);
    if (SendJsonRPC(rpcName, jsonData)) return true;
    request->Cancel();
    std::erase(queue, request);
    return false;
}

bool RPCManager::SendRPC(const std::string& rpcName, const Corvane::Params& data, Callback callback, bool allowMultiple,
                         const std::string& requestId) {
    return SendRPC(rpcName, ToJson(data), std::move(callback), allowMultiple, requestId);
}

bool RPCManager::SendJsonRPC(const std::string& rpcName, const std::string& jsonData) {
    Init();
    return NATIVE(SendJsonRPC)(rpcName.c_str(), jsonData.c_str());
}

bool RPCManager::LocalJsonRPC(const std::string& rpcName, const std::string& jsonData) {
    return NATIVE(LocalJsonRPC)(rpcName.c_str(), jsonData.c_str());
}

std::string RPCManager::EscapeString(std::string_view input) {
    std::string text;
    Corvane::WriteJsonText(text, input);
    return text.substr(1, text.size() - 2);
}

void RPCManager::ClearQueueForRPC(const std::string& rpcName) {
    const auto queue = Rpc().requests.find(rpcName);
    if (queue != Rpc().requests.end()) CancelAll(std::exchange(queue->second, {}));
}

void RPCManager::ClearAllQueues() {
    for (const auto& [name, queue] : std::exchange(Rpc().requests, {})) CancelAll(queue);
}

Corvane::Signal<const RPCRequest&>& RPCManager::onRPCWait() {
    return Rpc().onWait;
}

Corvane::Signal<const std::string&>& RPCManager::onNotFoundRpcResult() {
    return Rpc().onNotFound;
}

void RPCManager::Init() {
    Rpc();
}

bool RPCManager::OnReciveJsonRPC(const std::string& rpcName, const std::string& jsonData) {
    if (const std::string_view answered = RequestOf(rpcName); !answered.empty()) {
        const auto queue = Rpc().requests.find(answered);
        if (queue == Rpc().requests.end()) return false;
        if (queue->second.empty()) return true;
        const std::shared_ptr<RPCRequest> request = queue->second.front();
        queue->second.pop_front();
        request->Complete();
        request->callback(jsonData);
        return true;
    }
    if (TryCallRPCResultFunction(rpcName, jsonData)) return true;
    Rpc().onNotFound(rpcName);
    return false;
}

bool RPCManager::TryCallRPCResultFunction(const std::string& rpc, const std::string& json) {
    const RPCAttribute* handler = RPCAttribute::Find(rpc);
    if (handler) handler->Call(json);
    return handler != nullptr;
}

void RPCManager::Reset() {
    RpcStateHolder() = nullptr;
}

}  // namespace Korrund
