#include "Tovrenn.Runtime/core/RequestedMatchType.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"

namespace Korrund {

ERequestedMatchType RequestedMatchType() {
    return KeptForTheRun<ERequestedMatchType>();
}

void SetRequestedMatchType(ERequestedMatchType type) {
    KeptForTheRun<ERequestedMatchType>() = type;
    RecorderManager::SetReplayEnabled(RemoteConfigManager::GetValue<bool>("feature_replay"));
}

}  // namespace Korrund
