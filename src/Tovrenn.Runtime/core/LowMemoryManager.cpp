#include "Tovrenn.Runtime/core/LowMemoryManager.h"

#include "Engine/Drawing/Pictures.h"
#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"

namespace Korrund {

void LowMemoryManager::Created() {
    notice_ = Platform::OnLowMemory().Connect([this] { OnLowMemory(); });
}

void LowMemoryManager::OnLowMemory() const {
    if (isPaused_) return;
    if (AppManager::Initialized()) CrashReporter::Log("Low memory Warning");
    Pictures::DropPrepared();
}

}  // namespace Korrund
