#pragma once

#include "Engine/Task.h"

namespace Korrund {

// The player's wallet.
class IWeb3Manager {
public:
    virtual ~IWeb3Manager() = default;
    virtual Corvane::Task<> PassportLogin() = 0;  // ends when the player has signed in or given up
    virtual bool IsPassportConnected() const = 0;
};

}  // namespace Korrund
