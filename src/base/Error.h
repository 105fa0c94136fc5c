#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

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

// Of the service that players sign in with. It has a number for each of its errors, and the texts explain some.
class SignInError : public Error {
public:
    SignInError(int code, const std::string& message) : Error(message), code(code) {}
    const int code;
};

// What went wrong in several places at once.
class AggregateError : public Error {
public:
    explicit AggregateError(std::vector<std::shared_ptr<const Error>> inner)
        : Error("One or more errors occurred."), inner(std::move(inner)) {}
    const std::vector<std::shared_ptr<const Error>> inner;
};

}  // namespace Corvane
