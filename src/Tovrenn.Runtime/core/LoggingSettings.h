#pragma once

#include "Engine/Component.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"

namespace Korrund {

// Adds to error reports whether the game was in the foreground.
class LoggingSettings : public Component {
public:
    void Created() { AppPaused(false); }
    void AppPaused(bool paused) { CrashReporter::SetCustomKey("appInBackground", paused ? "True" : "False"); }
};

}  // namespace Korrund
