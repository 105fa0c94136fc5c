#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/ISession.h"

namespace Korrund {

// Base of the managers on the session's object. An override of Created() must call this one first.
class PlayerSessionManager : public Component {
public:
    void Created();

protected:
    // While a manager is being created, the session has only the managers created before it.
    ISession* playerSession = nullptr;
};

}  // namespace Korrund
