#include "Tovrenn.Runtime/tutorial/session/NameCarryOver.h"

#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"

namespace Korrund {

void NameCarryOver::Begin(IPlayerManager& player) {
    Corvane::KeptFile file(LocalSession::PlayerDocPath());
    const std::string name = player.GetPlayerName().empty() ? LoadPlayerDoc(file).name : "";
    isUnderWay_ = !name.empty();
    if (!isUnderWay_) return;
    player.SetPlayerName(name, [this](const std::string&) {
        isUnderWay_ = false;
        if (const auto answered = std::exchange(onAnswered, {})) answered();
    });
}

}  // namespace Korrund
