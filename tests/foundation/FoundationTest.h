#pragma once

#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Engine.h"
#include "base/DebugLogger.h"
#include "base/Owned.h"

namespace Corvane {

class FoundationTest : public testing::Test {
protected:
    FoundationTest() {
        DebugLogger::AddExceptionHandler([this](const std::exception& exception) { logged += exception.what(); });
    }
    ~FoundationTest() override {
        Engine::Reset();
        DebugLogger::Reset();
    }
    void Frames(int count) {
        while (count-- > 0) Engine::Frame(1);
    }
    std::function<void()> Says(std::string text) {
        return [this, text] { calls += text; };
    }
    std::function<void(const Error&)> SaysError() {
        return [this](const Error& error) { calls += std::string("[") + error.what() + "]"; };
    }
    std::string calls, logged;
};

// An operation that takes some steps, and then succeeds or fails with the given error.
class Work : public LoadingOperation {
public:
    explicit Work(int steps, std::string lastWord = {}) : steps_(steps), lastWord_(std::move(lastWord)) {}
    int steps = 0, disposals = 0;
    std::string* priorities = nullptr;

    using LoadingOperation::AddDependantOperation;
    using LoadingOperation::StartRoutine;

protected:
    void Update() override {
        if (++steps < steps_) return SetProgress(static_cast<float>(steps) / static_cast<float>(steps_));
        SetProgress(1);
        SetError(lastWord_);
        SetDone();
    }
    void OnDisposing() override {
        disposals++;
        LoadingOperation::OnDisposing();
    }

private:
    const int steps_;
    const std::string lastWord_;
};

using Operations = std::vector<std::shared_ptr<LoadingOperation>>;

// An operation that waits for others.
class Group : public LoadingOperation {
public:
    explicit Group(Operations members) {
        for (auto& member : members) AddDependantOperation(std::move(member));
    }
};

}  // namespace Corvane
