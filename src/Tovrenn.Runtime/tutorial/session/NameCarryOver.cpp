/*
 * Reads the tutorial's stored document after a login and, for an account without a name, passes
 * the saved profile and name to the player manager.
 */
#include "Tovrenn.Runtime/tutorial/session/NameCarryOver.h"

#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"

namespace Korrund {

void NameCarryOver::Begin(IPlayerManager& player) {
    KeptFile file(LocalSession::PlayerDocPath());
    const PlayerDoc taken = player.GetPlayerName().empty() ? LoadPlayerDoc(file) : PlayerDoc();
    isUnderWay_ = !taken.name.empty();
    if (!isUnderWay_) return;
    if (taken.profile) player.EditProfil(taken.profile->country, taken.profile->avatar, {});
    player.SetPlayerName(taken.name, [this](const std::string&) {
        isUnderWay_ = false;
        // The callback is moved out before it runs, so a second answer finds it empty.
        if (const auto answered = std::exchange(onAnswered, {})) answered();
    });
}

}  // namespace Korrund
