#include "Tovrenn.Runtime/core/RequestedMatchType.h"

#include "Tovrenn.Runtime/core/KeptForTheRun.h"

namespace Korrund {

ERequestedMatchType RequestedMatchType() {
    return KeptForTheRun<ERequestedMatchType>();
}

void SetRequestedMatchType(ERequestedMatchType type) {
    KeptForTheRun<ERequestedMatchType>() = type;
}

}  // namespace Korrund
