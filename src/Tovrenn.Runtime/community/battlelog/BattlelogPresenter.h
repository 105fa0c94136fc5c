#pragma once

#include "Tovrenn.Runtime/community/battlelog/PopupBattlelog.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// The log as it is when it opens, the newest match first.
class BattlelogPresenter : public PopupPresenter<PopupBattlelog> {
public:
    // With `onPlayerProfil`, asking for a profile closes the log and leaves that to the caller.
    explicit BattlelogPresenter(const ScreenContext& context,
                                std::function<void(const std::string&)> onPlayerProfil = {})
        : PopupPresenter(context), onPlayerProfil_(std::move(onPlayerProfil)) {}

private:
    void OnViewOpened() override;

    void ShowLog(std::span<const Battlelog> records, std::vector<ExtendedPlayerProfil> profiles);
    std::string ReplayOf(const std::string& matchId) const;  // its file; empty when the device has none
    void OnReplay(const std::string& matchId);
    void OnPlayerProfile(std::string playerId);

    const std::function<void(const std::string&)> onPlayerProfil_;
    Corvane::PopupSlot popup_{*this}, tooltip_{*this};
};

}  // namespace Korrund
