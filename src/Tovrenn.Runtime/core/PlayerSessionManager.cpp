#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

#include "Engine/SceneObject.h"

namespace Korrund {

void PlayerSessionManager::Created() {
    playerSession = Object().Get<ISession>();
}

}  // namespace Korrund
