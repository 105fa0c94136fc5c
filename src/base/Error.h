#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

// An error for a caller or for the exception sink (base/DebugLogger.h).
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The work was cancelled because its result is no longer wanted.
class Cancelled : public Error {
public:
    Cancelled() : Error("Cancelled") {}
};

// An error of the sign-in service. It has the service's number, and some numbers have a text.
class SignInError : public Error {
public:
    SignInError(int code, const std::string& message) : Error(message), code(code) {}
    const int code;
};

// Several errors at once.
class AggregateError : public Error {
public:
    explicit AggregateError(std::vector<std::shared_ptr<const Error>> inner)
        : Error("One or more errors occurred."), inner(std::move(inner)) {}
    const std::vector<std::shared_ptr<const Error>> inner;
};

}  // namespace Corvane
