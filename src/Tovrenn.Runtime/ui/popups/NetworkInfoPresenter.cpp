#include "Tovrenn.Runtime/ui/popups/NetworkInfoPresenter.h"

#include "Engine/Drawing/Theme.h"
#include "Tovrenn.Contract/Rpc.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

constexpr int aboveAllViews = 1000;          // sorting order
constexpr std::uint64_t slowLatency = 1000;  // milliseconds
constexpr float slowAnswer = 1;              // seconds without a response

void TellRefusal() {
    const std::optional<RefusedRequest> refused = RPCManager::TakeRefusal();
    if (!refused) return;
    LOG("Refused: " + refused->request + ", " + refused->result);
    FloatingAlert::ShowRefusal(refused->result);
}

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
    untilClosed += RPCManager::onRefused().Connect([](const RefusedRequest&) { TellRefusal(); });
    TellRefusal();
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
    view->loading->SetActive(blocking_.Running() || RPCManager::IsAnyAwaited());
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
