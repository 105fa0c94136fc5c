#include "Tovrenn.Runtime/ui/popups/NetworkInfoPresenter.h"

#include <algorithm>

#include "Engine/Drawing/Theme.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Contract/requests/WarPass.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

constexpr int aboveAllViews = 1000;          // sorting order
constexpr std::uint64_t slowLatency = 1000;  // milliseconds
constexpr float slowAnswer = 1;              // seconds without a response

// The screens that send these stay as they are until the answer has come.
constexpr std::string_view awaited[] = {
    Requests::ShopBuyFixed.name,       Requests::ShopBuyOffer.name,       Requests::ConvertGemsToResource.name,
    Requests::ConsumeDailyReward.name, Requests::RedeemCode.name,         Requests::BuyWarPass.name,
    Requests::SkipWarPassStep.name,    Requests::ConsumeWarPassStep.name, Requests::ConsumeWarPassChest.name,
    Requests::ConsumeQuest.name,       Requests::SkipQuest.name,          Requests::ConsumeEventReward.name,
    Requests::ConsumeEventChest.name,  Requests::IncMasteryLevel.name,    Requests::ConsumeSeason.name,
    Requests::SetPlayerName.name,      Requests::EditProfile.name,        Requests::RequestTraining.name,
    Requests::CreateClan.name,         Requests::EditClan.name,           Requests::JoinClan.name,
    Requests::LeaveClan.name};

}  // namespace

void NetworkInfo::OnCreated() {
    allowBackButton = false;
}

void NetworkInfo::SetLatency(std::uint64_t milliseconds) {
    ping->SetText(std::to_string(milliseconds));
    const std::string_view color = milliseconds < 200 ? "success" : milliseconds < 500 ? "warning" : "danger";
    pingIndicator->SetColor(Theme::FindColor(color));
}

NetworkInfoPresenter::NetworkInfoPresenter(IViewManager& viewManager, std::uint64_t shownFrom)
    : Presenter(viewManager), shownFrom_(shownFrom) {
    shouldStack = false;
}

void NetworkInfoPresenter::OnViewOpened() {
    view->SetSortingOrder(aboveAllViews);
    view->SetLatency(lastLatency_);
    view->loading->SetActive(false);
    view->StartRoutine(Watch());
    untilClosed += RPCManager::onRPCWait().Connect([this](const RPCRequest& request) { OnRPCWaitResult(request); });
    untilClosed += RPCManager::onRefused().Connect([](const RefusedRequest& refused) {
        LOG("Refused: " + refused.request + ", " + refused.result);
        FloatingAlert::ShowRefusal(refused.result);
    });
}

// Runs on the view, so it ends when the view closes.
Routine NetworkInfoPresenter::Watch() {
    while (true) {
        OnLatencyChanged(PluginManager::Stats().latency);
        UpdateWaiting();
        co_await NextFrame();
    }
}

void NetworkInfoPresenter::OnLatencyChanged(std::uint64_t latency) {
    if (latency != lastLatency_) view->SetLatency(lastLatency_ = latency);
    view->warning->SetActive(latency >= slowLatency || TrackedRequest::GetTrackedRequestDelay() > slowAnswer);
    view->chip->SetActive(latency >= shownFrom_ || view->warning->IsActiveSelf());
}

void NetworkInfoPresenter::UpdateWaiting() {
    view->loading->SetActive(blocking_.Running() || std::ranges::any_of(awaited, RPCManager::IsPending));
}

void NetworkInfoPresenter::OnRPCWaitResult(const RPCRequest& request) {
    if (!blocking_.Running()) blocking_ = view->StartRoutine(Block(request.shared_from_this()));
}

Routine NetworkInfoPresenter::Block(std::shared_ptr<const RPCRequest> request) {
    view->loading->SetActive(true);
    Views().BlockStacked(view, *this);
    Views().AddToStack(view, *this);
    while (!request->IsCompleted) co_await NextFrame();
    Views().UnblockStacked(*this);
    Views().RemoveFromStack(*this);
}

}  // namespace Korrund
