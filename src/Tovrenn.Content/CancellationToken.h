#pragma once

namespace Korrund {

// For somebody who waits for an object and may give up: his callback then gets null instead. Owned<CancellationToken>
// gives up with its owner.
class CancellationToken {
public:
    void Cancel() { isCancelled_ = true; }
    void Dispose() { Cancel(); }
    bool IsCancellationRequested() const { return isCancelled_; }

private:
    bool isCancelled_ = false;
};

}  // namespace Korrund
