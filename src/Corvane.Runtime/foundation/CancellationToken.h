#pragma once

namespace Corvane {

// For somebody who waits for an answer and may give up. Owned<CancellationToken> gives up with its owner.
class CancellationToken {
public:
    void Cancel() { isCancelled_ = true; }
    void Dispose() { Cancel(); }
    bool IsCancellationRequested() const { return isCancelled_; }

private:
    bool isCancelled_ = false;
};

}  // namespace Corvane
