#pragma once

#include "Tovrenn.Runtime/community/battlelog/PopupBattlelog.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Shows the matches that the log has when it opens, the newest first.
class BattlelogPresenter : public PopupPresenter<PopupBattlelog> {
public:
    // With `onPlayerProfil`, choosing a profile closes the log and calls that instead.
    explicit BattlelogPresenter(const ScreenContext& context,
                                std::function<void(const std::string&)> onPlayerProfil = {})
        : PopupPresenter(context), onPlayerProfil_(std::move(onPlayerProfil)) {}

private:
    void OnViewOpened() override;

    void ShowLog(std::span<const Battlelog> records, std::vector<ExtendedPlayerProfil> profiles);
    std::string ReplayOf(const std::string& matchId) const;  // path of the replay; empty when there is none
    void OnReplay(const std::string& matchId);
    void OnPlayerProfile(std::string playerId);

    const std::function<void(const std::string&)> onPlayerProfil_;
    PopupSlot popup_{*this}, tooltip_{*this};
};

}  // namespace Korrund
