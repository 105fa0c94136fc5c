/*
 * Lets callers start, stop and query a presentation without knowing the class behind it.
 */
#pragma once

#include <functional>

#include "base/Namespaces.h"

namespace Corvane {

class IPresenter {
public:
    virtual ~IPresenter() = default;
    virtual bool IsPresenting() const = 0;
    virtual void Present(std::function<void()> onFinished) = 0;
    virtual void Stop() = 0;
};

}  // namespace Corvane
