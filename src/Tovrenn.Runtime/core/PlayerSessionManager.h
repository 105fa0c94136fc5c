#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/ISession.h"

namespace Korrund {

// Base of the managers that live on the session's object. A manager with a Created() of its own calls this one first.
class PlayerSessionManager : public Corvane::Component {
public:
    void Created();

protected:
    // While a manager is created, the session has only those that came before.
    ISession* playerSession = nullptr;
};

}  // namespace Korrund
