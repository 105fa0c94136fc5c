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
    Signal<const RPCRequest&> onWait;
    Signal<const std::string&> onNotFound;
    Signal<const RefusedRequest&> onRefused;
    std::optional<RefusedRequest> untoldRefusal;

    RpcState() { NATIVE(SetReciveJsonRPCFunction)(NativeCallback<&RPCManager::OnReciveJsonRPC>); }
};

std::unique_ptr<RpcState>& RpcStateHolder() {
    static std::unique_ptr<RpcState> state;
    return state;
}

RpcState& Pending() {
    auto& state = RpcStateHolder();
    if (!state) state = std::make_unique<RpcState>();
    return *state;
}

// Results of these requests are recognised even when no request waits for them any more, for example after a new login;
// other results then count as pushes. New requests needn't be added.
constexpr std::string_view answeredRequests[] = {"SetPlayerName",
                                                 "DeleteMail",
                                                 "RequestProfile",
                                                 "RequestTraining",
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

// The name of the request that a result belongs to; empty when there is none.
std::string_view RequestOf(std::string_view result) {
    const std::string_view request = RequestNameOf(result);
    const bool isKnown = Pending().requests.contains(request) || std::ranges::count(answeredRequests, request) > 0;
    return isKnown ? request : std::string_view();
}

void CancelAll(const std::deque<std::shared_ptr<RPCRequest>>& requests) {
    for (const auto& request : requests) request->Cancel();
    for (const auto& request : requests)
        if (request->onForgotten) Corvane::Guarded(request->onForgotten);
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
    const auto request = std::make_shared<RPCRequest>();
    request->rpc = rpcName;
    request->data = jsonData;
    request->callback = std::move(callback);
    request->requestId = requestId;
    return SendRequest(request, allowMultiple);
}

bool RPCManager::SendRequest(const std::shared_ptr<RPCRequest>& request, bool allowMultiple) {
    auto& queue = Pending().requests[request->rpc];
    if (!queue.empty() && !allowMultiple) {
        const std::shared_ptr<RPCRequest> pending = queue.front();
        Pending().onWait(*pending);
        return false;
    }
    request->RequestTime = TrackedRequest::RealTime();
    request->trace = TrackedRequest::TrackRequest(request->rpc);
    queue.push_back(request);
    if (SendJsonRPC(request->rpc, request->data)) return true;
    request->Cancel();
    std::erase(queue, request);
    return false;
}

bool RPCManager::IsPending(std::string_view rpcName) {
    const auto queue = Pending().requests.find(rpcName);
    return queue != Pending().requests.end() && !queue->second.empty();
}

bool RPCManager::IsAnyAwaited() {
    return std::ranges::any_of(Pending().requests, [](const auto& queue) {
        return std::ranges::any_of(queue.second, &RPCRequest::isAwaited);
    });
}

bool RPCManager::SendRPC(const std::string& rpcName, const Params& data, Callback callback, bool allowMultiple,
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
    WriteJsonText(text, input);
    return text.substr(1, text.size() - 2);
}

void RPCManager::ClearQueueForRPC(const std::string& rpcName) {
    const auto queue = Pending().requests.find(rpcName);
    if (queue != Pending().requests.end()) CancelAll(std::exchange(queue->second, {}));
}

void RPCManager::ClearAllQueues() {
    for (const auto& [name, queue] : std::exchange(Pending().requests, {})) CancelAll(queue);
    Pending().untoldRefusal.reset();
}

Signal<const RPCRequest&>& RPCManager::onRPCWait() {
    return Pending().onWait;
}

Signal<const std::string&>& RPCManager::onNotFoundRpcResult() {
    return Pending().onNotFound;
}

Signal<const RefusedRequest&>& RPCManager::onRefused() {
    return Pending().onRefused;
}

void RPCManager::ReportRefusal(const RefusedRequest& refused) {
    Pending().untoldRefusal = refused;
    onRefused()(refused);
}

std::optional<RefusedRequest> RPCManager::TakeRefusal() {
    return std::exchange(Pending().untoldRefusal, {});
}

void RPCManager::Init() {
    Pending();
}

bool RPCManager::OnReciveJsonRPC(const std::string& rpcName, const std::string& jsonData) {
    if (const std::string_view answered = RequestOf(rpcName); !answered.empty()) {
        const auto queue = Pending().requests.find(answered);
        if (queue == Pending().requests.end()) return false;
        if (queue->second.empty()) return true;
        const std::shared_ptr<RPCRequest> request = queue->second.front();
        queue->second.pop_front();
        request->Complete();
        request->callback(jsonData);
        return true;
    }
    if (TryCallRPCResultFunction(rpcName, jsonData)) return true;
    Pending().onNotFound(rpcName);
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
