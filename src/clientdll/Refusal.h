#pragma once

#include "base/Error.h"

namespace Korrund {

// The rules say no: too little gold, no such slot. Nothing of the request stays and its sender gets its failure
// answer; unlike other errors it is nobody's fault, and no warning.
class Refusal : public Corvane::Error {
public:
    using Error::Error;
    Refusal(const std::string& why, std::string identifier) : Error(why), identifier(std::move(identifier)) {}

    std::string identifier;  // that the sender is answered; empty: the general one
};

// Require(!IsFull(clan), "IsFull");
inline void Require(bool condition, const std::string& identifier = {}) {
    if (!condition) throw Refusal("refused " + identifier, identifier);
}

}  // namespace Korrund
