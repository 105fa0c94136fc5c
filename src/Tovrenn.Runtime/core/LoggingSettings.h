#pragma once

#include "Engine/Component.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"

namespace Korrund {

// Reports of errors tell whether the player was looking at the game.
class LoggingSettings : public Corvane::Component {
public:
    void Created() { AppPaused(false); }
    void AppPaused(bool paused) { Corvane::CrashReporter::SetCustomKey("appInBackground", paused ? "True" : "False"); }
};

}  // namespace Korrund
