#pragma once

#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

namespace Korrund {

// Synchronises two teammates. It shows the other player's hand, energy and placers, and sends him the player's own, at
// most once a second. A placer is only sent while it isn't moving.
class TeammateLink {
public:
    TeammateLink(Ref<MatchWindow> window, std::uint64_t owner);

private:
    struct Placement {
        double movedAt = 0;  // real time of the last movement
        bool isHeld = false;
    };

    void OnTick();
    void UpdateTeammateDeck();
    void OnPlacerChanged(int slot);
    void CheckHoldPlacement();
    void ForwardInputData();
    void OnTeamMessage(const std::vector<std::uint8_t>& data);

    const Ref<MatchWindow> window_;
    const std::uint64_t owner_;
    MatchTeammateWidget::Cards deck_;
    std::array<Placement, MatchWindow::HandSize> placements_;
    double nextSyncTime_ = 0;
    bool shouldSyncInput_ = false;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
