#pragma once

#include <functional>
#include <stop_token>
#include <string>

#include "Corvane.Runtime/foundation/ICancellable.h"

namespace Corvane {
class IViewManager;
}

namespace Korrund {

// A process with several popups and requests, which succeeds or fails with an error text. Its routines must check the
// token from OnStart, and stop when the flow was cancelled.
class UIFlow : public ICancellable {
public:
    explicit UIFlow(IViewManager& viewManager) : viewManager(viewManager) {}
    UIFlow(const UIFlow&) = delete;
    UIFlow& operator=(const UIFlow&) = delete;

    // Calls one of the callbacks, unless the flow is cancelled. Does nothing while the flow is running or after it was
    // disposed.
    void Execute(std::function<void()> onComplete, std::function<void(const std::string& error)> onError);
    bool Cancel() final;  // returns whether the flow was running
    bool IsCancelled() const final { return !isRunning_; }
    bool IsRunning() const { return isRunning_; }
    void Dispose();  // ends the flow for good; called by Owned<T>

protected:
    virtual void OnStart(std::stop_token token) = 0;
    virtual void OnDisposing() {}  // must release the flow's presenters
    void FlowComplete();
    void FlowFailed(const std::string& error);

    IViewManager& viewManager;

private:
    std::function<void()> onComplete_;
    std::function<void(const std::string&)> onError_;
    std::stop_source run_;
    bool isRunning_ = false, disposed_ = false;
};

}  // namespace Korrund
