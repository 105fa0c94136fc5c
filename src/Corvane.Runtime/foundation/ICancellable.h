#pragma once

#include "base/Namespaces.h"

namespace Corvane {

class ICancellable {
public:
    virtual ~ICancellable() = default;
    virtual bool Cancel() = 0;  // returns whether it is cancelled afterwards
    virtual bool IsCancelled() const = 0;
};

}  // namespace Corvane
