#pragma once

#include "base/Error.h"

namespace Korrund {

// Thrown when the rules forbid a request: too little gold, no such slot. Its changes are undone and its sender gets a
// refusal. Unlike other errors it isn't logged.
class Refusal : public Error {
public:
    using Error::Error;
    Refusal(const std::string& why, std::string identifier) : Error(why), identifier(std::move(identifier)) {}

    std::string identifier;  // error identifier for the sender; empty: the general one
};

// Require(!IsFull(clan), "IsFull");
inline void Require(bool condition, const std::string& identifier = {}) {
    if (!condition) throw Refusal("refused " + identifier, identifier);
}

}  // namespace Korrund
