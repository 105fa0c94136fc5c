#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"

namespace Corvane {

// An operation whose result is there from the start; it is handed over at the first step.
template <class T>
class InstantOperation : public LoadingOperationOf<T> {
public:
    explicit InstantOperation(T result) { this->SetResult(std::move(result)); }
};

}  // namespace Corvane
