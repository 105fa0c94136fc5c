#pragma once

#include "base/Namespaces.h"

namespace Corvane {

// Tells a running request that its caller has given up. Owned<CancellationToken> cancels when its owner is destroyed.
class CancellationToken {
public:
    void Cancel() { isCancelled_ = true; }
    void Dispose() { Cancel(); }
    bool IsCancellationRequested() const { return isCancelled_; }

private:
    bool isCancelled_ = false;
};

}  // namespace Corvane
