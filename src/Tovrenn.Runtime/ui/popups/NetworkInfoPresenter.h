#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Korrund {

struct RPCRequest;

// Shows the quality of the connection, above all other screens.
class NetworkInfo : public AnimatorView {
public:
    Ref<SceneObject> chip;
    Ref<Image> pingIndicator;
    Ref<Label> ping;
    Ref<SceneObject> warning;  // visible when something is slow
    Ref<SceneObject> loading;  // covers the screen while the player has to wait
    PARTS(chip, pingIndicator, ping, warning, loading)

    void SetLatency(std::uint64_t milliseconds);
    void Hide() override {}  // does nothing: it is always visible

protected:
    void OnCreated() override;
};
VIEW(NetworkInfo);

// Watches the connection while it is presented, and shows an alert for each refused request. If a request can't be sent
// because an earlier one of the same name is pending, it covers the screen until that is answered. The same sign shows
// that a purchase, a reward or the like is on its way.
class NetworkInfoPresenter : public Presenter<NetworkInfo> {
public:
    // `shownFrom`: latency in milliseconds from which the display is visible. It is also shown when a response is slow.
    explicit NetworkInfoPresenter(IViewManager& viewManager, std::uint64_t shownFrom = 0);

protected:
    void OnViewOpened() override;

private:
    Routine Watch();
    void OnLatencyChanged(std::uint64_t latency);
    void UpdateWaiting();
    void OnRPCWaitResult(const RPCRequest& request);
    Routine Block(std::shared_ptr<const RPCRequest> request);

    const std::uint64_t shownFrom_;
    std::uint64_t lastLatency_ = 0;  // milliseconds
    RoutineHandle blocking_;
};

}  // namespace Korrund
