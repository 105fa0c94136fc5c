#pragma once

#include <functional>
#include <stop_token>
#include <string>

#include "Corvane.Runtime/foundation/ICancellable.h"

namespace Corvane {
class IViewManager;
}

namespace Korrund {

// Something that takes the player over several popups and requests, and ends well or with an error text. Its steps look
// at the token that OnStart got, and stop where the run was cancelled.
class UIFlow : public Corvane::ICancellable {
public:
    explicit UIFlow(Corvane::IViewManager& viewManager) : viewManager(viewManager) {}
    UIFlow(const UIFlow&) = delete;
    UIFlow& operator=(const UIFlow&) = delete;

    // One of the two is called, unless the flow is cancelled. Does nothing while it runs, and after its disposal.
    void Execute(std::function<void()> onComplete, std::function<void(const std::string& error)> onError);
    bool Cancel() final;  // answers whether it was running
    bool IsCancelled() const final { return !isRunning_; }
    bool IsRunning() const { return isRunning_; }
    void Dispose();  // for good; Owned<T> calls it

protected:
    virtual void OnStart(std::stop_token token) = 0;
    virtual void OnDisposing() {}  // lets go of its presenters
    void FlowComplete();
    void FlowFailed(const std::string& error);

    Corvane::IViewManager& viewManager;

private:
    std::function<void()> onComplete_;
    std::function<void(const std::string&)> onError_;
    std::stop_source run_;
    bool isRunning_ = false, disposed_ = false;
};

}  // namespace Korrund
