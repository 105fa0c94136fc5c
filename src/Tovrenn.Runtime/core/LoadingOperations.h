#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Scenes.h"
#include "Engine/WebRequest.h"

// Loading steps for loading screens.

namespace Korrund {

// Creates the presenters of one part of the game, and shows them once their content is loaded.
class LoadUIOperation : public LoadingOperation {
public:
    using Presenters = std::vector<std::shared_ptr<LoadingOperation>>;

    // Creates the presenters in the first step. The operation ends `waitFrames` steps after they were ready.
    LoadUIOperation(std::function<Presenters()> presenterCall, bool autoPresent, int waitFrames)
        : presenterCall_(std::move(presenterCall)), autoPresent_(autoPresent), waitFrames_(waitFrames) {}
    std::string ToString() const override;

protected:
    void Update() override;

private:
    const std::function<Presenters()> presenterCall_;
    const bool autoPresent_;
    int waitFrames_;
    bool hasBegun_ = false, hasPresented_ = false;
    Presenters presenters_;
};

class LoadSceneOperation : public LoadingOperationOf<Ref<Scene>> {
public:
    LoadSceneOperation(std::string sceneName, LoadMode mode) : sceneName_(std::move(sceneName)), mode_(mode) {}
    std::string ToString() const override;

protected:
    void Update() override;

private:
    const std::string sceneName_;
    const LoadMode mode_;
};

// Loads a text from a web server. A failed request gives an empty text, so that the screen can go on without it.
class WebLoadingOperation : public LoadingOperationOf<std::string> {
public:
    explicit WebLoadingOperation(std::string url) : request_(std::move(url)) {}

protected:
    void Update() override;
    void OnDisposing() override;

private:
    WebRequest request_;
    bool isSent_ = false;
};

}  // namespace Korrund
