#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {

// Passes the system's notices on to code that is no component.
class ApplicationFocusDelegate : public Component {
public:
    Signal<bool> onApplicationFocus;  // true: gained
    Signal<bool> onApplicationPause;  // true: paused
    Signal<> onApplicationQuit;
    Signal<> onDestroy;  // this object is being destroyed

    void AppFocused(bool focused) { onApplicationFocus(focused); }
    void AppPaused(bool paused) { onApplicationPause(paused); }
    void AppQuits() { onApplicationQuit(); }
    void Destroyed() { onDestroy(); }
};

}  // namespace Corvane
