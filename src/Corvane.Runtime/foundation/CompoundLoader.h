#pragma once

#include <cstdint>

#include "Corvane.Runtime/foundation/LoadingOperation.h"

namespace Corvane {

// What a downloading operation reports to a loading screen.
class IDownload {
public:
    virtual ~IDownload() = default;
    virtual std::uint64_t TotalSize() const = 0;  // bytes
    virtual std::uint64_t TotalDownloaded() const = 0;
    virtual bool DownloadDone() const = 0;
};

// Stages of work, one after the other; the operations of a stage run side by side.
class CompoundLoader : public LoadingOperation {
public:
    using Stages = std::vector<std::vector<std::shared_ptr<LoadingOperation>>>;

    // Fails after `timeout` real seconds; 0: never.
    explicit CompoundLoader(Stages stages, float timeout = 0);

    // index of the running stage; the number of stages when all are finished
    std::size_t CurrentState() const { return stage_; }
    std::uint64_t TotalToDownload() const;  // bytes
    std::uint64_t TotalDownloaded() const;

    std::function<void()> onProgress;  // after each step of a stage

protected:
    void Update() override;

private:
    void FailLate();

    const Stages stages_;
    std::vector<std::shared_ptr<IDownload>> downloads_;
    std::size_t stage_ = 0;
    const float timeout_;
    double startTime_ = 0;
};

}  // namespace Corvane
