#pragma once

#include "clientdll/clientdll.h"

namespace Korrund {

// What the front end has registered, for the whole run. Null where it has not.
struct Callbacks {
    DllTextCallback error = nullptr, warning = nullptr, debugLog = nullptr, consoleLog = nullptr;
    DllStateCallback startState = nullptr, proxyState = nullptr, errorState = nullptr, loginState = nullptr;
    DllRpcCallback receive = nullptr;
    DllConsoleCommandCallback addCommand = nullptr;
    DllWriteValueCallback writeValue = nullptr;
    DllReadValueCallback readValue = nullptr;
    DllPointsCallback debugPoints = nullptr;
    DllLinesCallback debugLines = nullptr;
    DllSpheresCallback debugSpheres = nullptr;
};

Callbacks& TheCallbacks();

}  // namespace Korrund
