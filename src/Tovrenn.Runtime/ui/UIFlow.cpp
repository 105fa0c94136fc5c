#include "Tovrenn.Runtime/ui/UIFlow.h"

#include <utility>

namespace Korrund {

void UIFlow::Execute(std::function<void()> onComplete, std::function<void(const std::string&)> onError) {
    if (isRunning_ || disposed_) return;
    onComplete_ = std::move(onComplete);
    onError_ = std::move(onError);
    isRunning_ = true;
    run_ = std::stop_source();
    OnStart(run_.get_token());
}

void UIFlow::FlowComplete() {
    isRunning_ = false;
    if (const auto onComplete = onComplete_) onComplete();  // a copy, because the callback may start the flow again
}

void UIFlow::FlowFailed(const std::string& error) {
    isRunning_ = false;
    if (const auto onError = onError_) onError(error);
}

bool UIFlow::Cancel() {
    if (!std::exchange(isRunning_, false)) return false;
    run_.request_stop();
    return true;
}

void UIFlow::Dispose() {
    if (disposed_) return;
    Cancel();
    disposed_ = true;
    OnDisposing();
}

}  // namespace Korrund
