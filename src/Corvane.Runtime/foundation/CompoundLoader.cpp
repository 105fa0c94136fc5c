/*
 * Steps the operations of the current stage in each Update and moves on when none of them is still
 * running. The constructor registers the operations of all stages as dependants and picks out the
 * downloads whose sizes the two totals add up. The time limit spans all stages together.
 */
#include "Corvane.Runtime/foundation/CompoundLoader.h"

#include <sstream>

#include "Engine/Engine.h"
#include "base/DebugLogger.h"

namespace Corvane {

CompoundLoader::CompoundLoader(Stages stages, float timeout) : stages_(std::move(stages)), timeout_(timeout) {
    for (const auto& stage : stages_)
        for (const auto& operation : stage) AddDependantOperation(operation);
    // Downloads that are already complete are left out, so the totals cover only what was missing
    // at construction.
    for (const auto& operation : GetDependantOperations())
        if (auto download = std::dynamic_pointer_cast<IDownload>(operation); download && !download->DownloadDone())
            downloads_.push_back(std::move(download));
}

std::uint64_t CompoundLoader::TotalToDownload() const {
    std::uint64_t sum = 0;
    for (const auto& download : downloads_) sum += download->TotalSize();
    return sum;
}

std::uint64_t CompoundLoader::TotalDownloaded() const {
    std::uint64_t sum = 0;
    for (const auto& download : downloads_) sum += download->TotalDownloaded();
    return sum;
}

void CompoundLoader::Update() {
    // The clock starts with the first Update, so time spent waiting before it doesn't count
    // towards the timeout.
    if (startTime_ <= 0) startTime_ = Clock::RealTime();
    if (timeout_ > 0 && Clock::RealTime() - startTime_ > timeout_) return FailLate();
    if (stage_ == stages_.size()) {
        SetProgress(1);
        return SetDone();
    }
    bool running = false;
    // Unlike ||, |= steps every operation even when an earlier one is still running.
    for (const auto& operation : stages_[stage_]) running |= operation->Step();
    if (Done()) return;  // a handler has cancelled the loader
    if (onProgress) onProgress();
    // The end is noticed one Update later: two stages that each need one step are done in the
    // third.
    if (!running) stage_++;
}

void CompoundLoader::FailLate() {
    std::ostringstream text;
    text << "Coumpound Loader Timeout after " << timeout_ << " : " << ToString();
    Fail(std::move(text).str());
    DebugLogger::LogException(Error(ErrorText()));
}

}  // namespace Corvane
