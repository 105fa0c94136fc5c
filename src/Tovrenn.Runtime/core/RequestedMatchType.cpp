/*
 * Keeps one record of the last match request for the run and derives both the requested and the
 * awaited type from it.
 */
#include "Tovrenn.Runtime/core/RequestedMatchType.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"

namespace Korrund {
namespace {

struct LastMatchRequest {
    ERequestedMatchType type = ERequestedMatchType::Ranking;
    bool hasLinkFollowed = false;
};

}  // namespace

ERequestedMatchType RequestedMatchType() {
    return KeptForTheRun<LastMatchRequest>().type;
}

ERequestedMatchType AwaitedMatchType() {
    return KeptForTheRun<LastMatchRequest>().hasLinkFollowed ? ERequestedMatchType::Spectate : RequestedMatchType();
}

void AwaitLinkedMatch() {
    KeptForTheRun<LastMatchRequest>().hasLinkFollowed = true;
}

void SetRequestedMatchType(ERequestedMatchType type) {
    // Assigning a whole new record also clears hasLinkFollowed: after AwaitLinkedMatch, a request
    // for Event makes AwaitedMatchType return Event instead of Spectate.
    KeptForTheRun<LastMatchRequest>() = {type};
    RecorderManager::SetReplayEnabled(RemoteConfigManager::GetValue<bool>("feature_replay"));
}

}  // namespace Korrund
