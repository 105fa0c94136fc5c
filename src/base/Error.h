#pragma once

#include <stdexcept>
#include <string>

namespace Corvane {

// What goes wrong and is told to a caller or to the exception sink (base/DebugLogger.h).
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The work was cancelled by somebody who no longer wants it.
class Cancelled : public Error {
public:
    Cancelled() : Error("Cancelled") {}
};

}  // namespace Corvane
