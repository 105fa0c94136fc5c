#include "Tovrenn.Runtime/core/LoadingOperations.h"

#include "Corvane.Runtime/ui/IPresenter.h"
#include "base/DebugLogger.h"

namespace Korrund {

void LoadUIOperation::Update() {
    if (!std::exchange(hasBegun_, true)) {
        presenters_ = presenterCall_();
        for (const auto& presenter : presenters_) AddDependantOperation(presenter);
    }
    if (UpdateDependantOperations()) return;
    if (autoPresent_ && !std::exchange(hasPresented_, true))
        for (const auto& one : presenters_)
            if (auto* presenter = dynamic_cast<IPresenter*>(one.get())) presenter->Present({});
    SetProgress(1);
    if (waitFrames_-- <= 0) SetDone();
}

std::string LoadUIOperation::ToString() const {
    return std::string("LoadUIOperation Auto:") + (autoPresent_ ? "True " : "False ") + LoadingOperation::ToString();
}

void LoadSceneOperation::Update() {
    SetProgress(1);
    try {
        SetResult(&Scenes::Load(sceneName_, mode_));
    } catch (const std::exception& cause) {
        DebugLogger::LogException(cause);
        return Fail("Scene not loaded");
    }
    SetDone();
}

std::string LoadSceneOperation::ToString() const {
    const char* mode = mode_ == LoadMode::Add ? " Additive " : " Single ";
    return "LoadSceneOperation " + sceneName_ + mode + LoadingOperationOf::ToString();
}

void WebLoadingOperation::Update() {
    if (!std::exchange(isSent_, true)) request_.Send();
    SetProgress(request_.Progress());
    if (!request_.IsDone()) return;
    SetResult(request_.ErrorText().empty() ? request_.Text() : "");
    SetDone();
}

void WebLoadingOperation::OnDisposing() {
    request_.Abort();
    LoadingOperationOf::OnDisposing();
}

}  // namespace Korrund
