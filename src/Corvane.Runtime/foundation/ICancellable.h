#pragma once

namespace Corvane {

class ICancellable {
public:
    virtual ~ICancellable() = default;
    virtual bool Cancel() = 0;  // answers whether it is cancelled now
    virtual bool IsCancelled() const = 0;
};

}  // namespace Corvane
